/*
 * Describes a step that selects an inventory item, alone or in a given amount, or drops the
 * current selection. selectType picks between the two, and the item fields matter just for
 * selecting. Run hands over to SelectAmount or SelectOne, and SelectAmount uses GetValidInstance
 * to find a stack among those carried.
 */
#pragma once
#include "interaction/hotspots/SelectItemMode.h"
#include "scripting/Action.h"

namespace Vel
{

class InvInstance;
class InvItem;

/// Selects an item as if the player had clicked it, or deselects.
class ActionInventorySelect : public Action
{
public:
    enum class InventorySelectType
    {
        SelectItem,
        DeselectActive
    };
    // Decides what happens when the item is missing or, for an amount, when no carried stack is
    // large enough.
    enum class CarryCondition
    {
        OnlyIfCarrying,
        AddIfNotCarrying,
        IgnoreCurrentInventory
    };

private:
    REFLECT(ActionInventorySelect, Action, selectType, selectItemMode, carryCondition, invID, parameterID, invNumber,
            setAmount, amount, amountParameterID, giveToPlayer)
    STEP(Inventory, "Select",
         "Selects a chosen inventory item, as though the player clicked on it in the Inventory menu. Will optionally "
         "add the specified item to the inventory if it is not currently held.")

public:
    InventorySelectType selectType = InventorySelectType::SelectItem;
    SelectItemMode selectItemMode = SelectItemMode::Use;
    CarryCondition carryCondition = CarryCondition::OnlyIfCarrying;
    int invID = 0;
    int parameterID = -1;
    int invNumber = 0; ///< for the editor
    // While false, Run sets amount back to 1, whatever it held.
    bool setAmount = false;
    int amount = 1;
    int amountParameterID = -1;
    bool giveToPlayer = false; ///< of older data; see `Upgrade`

    static std::shared_ptr<ActionInventorySelect> CreateNew_Select(int itemID, bool addIfNotCarrying = false,
                                                                   SelectItemMode selectItemMode = SelectItemMode::Use);
    static std::shared_ptr<ActionInventorySelect> CreateNew_DeselectActive();

    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    float Run() override;

private:
    void SelectAmount(InvItem& item) const;
    void SelectOne() const;
    // Returns null when no stack fits and canCreate is false, or when the item isn't carried at
    // all. It can enlarge a stack but doesn't add one.
    static std::shared_ptr<InvInstance> GetValidInstance(int itemID, int count, bool canCreate);
};
ENUM_NAMES(ActionInventorySelect::InventorySelectType, SelectItem, DeselectActive)
ENUM_NAMES(ActionInventorySelect::CarryCondition, OnlyIfCarrying, AddIfNotCarrying, IgnoreCurrentInventory)

} // namespace Vel
