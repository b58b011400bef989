/*
 * Declares a check on the player's inventory selection, with an optional parameter that receives
 * the item's ID. `selectedCheckMethod` picks the test, and the ID or category that it doesn't use
 * is ignored. AssignValues has to run before CheckCondition, which relies on the resolved item ID
 * and output reference.
 */
#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

class InvInstance;

/// Tests which item is selected.
class ActionInventoryCheckSelected : public ActionCheck
{
public:
    enum class SelectedCheckMethod
    {
        SpecificItem,
        InSpecificCategory,
        NoneSelected
    };

private:
    REFLECT(ActionInventoryCheckSelected, ActionCheck, selectedCheckMethod, invID, parameterID, binID, includeLast,
            selectedItemParameterID, checkNothing)
    STEP(Inventory, "Check selected", "Queries whether or not the chosen item, or no item, is currently selected.")

public:
    SelectedCheckMethod selectedCheckMethod = SelectedCheckMethod::SpecificItem;
    // Compared in the SpecificItem test; `binID` takes its place for a category.
    int invID = 0;
    int parameterID = -1;
    int binID = 0;            ///< the category
    bool includeLast = false; ///< tests the item that was selected last
    // Names the parameter that CheckCondition writes the item's ID to, or -1 when there is no
    // item.
    int selectedItemParameterID = -1;
    bool checkNothing = false; ///< of older data; see `Upgrade`

    static std::shared_ptr<ActionInventoryCheckSelected> CreateNew_SpecificItem(int itemID,
                                                                                bool includeLastSelected = false);
    static std::shared_ptr<ActionInventoryCheckSelected> CreateNew_InSpecificCategory(int categoryID,
                                                                                      bool includeLastSelected = false);
    // Needs no `includeLast` argument, as this test ignores it.
    static std::shared_ptr<ActionInventoryCheckSelected> CreateNew_NoneSelected();

    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    bool CheckCondition() override;

private:
    // Resolved by AssignValues and not saved. It may be empty, and then no ID is written.
    engine::Ref<ActionParameter> runtimeSelectedItemParameter;
};
ENUM_NAMES(ActionInventoryCheckSelected::SelectedCheckMethod, SpecificItem, InSpecificCategory, NoneSelected)

} // namespace Vel
