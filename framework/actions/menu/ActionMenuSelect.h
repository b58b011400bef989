#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Selects a part of a menu for keys and controllers, and may click it.
class ActionMenuSelect : public Action
{
    REFLECT(ActionMenuSelect, Action, menuName, menuNameParameterID, elementName, elementNameParameterID, slotIndex,
            slotIndexParameterID, selectFirstVisible, simulateClick)
    STEP(Menu, "Select element", "Selects an element within an enabled menu.")

public:
    std::string menuName; ///< both names may hold text tokens
    int menuNameParameterID = -1;
    std::string elementName;
    int elementNameParameterID = -1;
    int slotIndex = 0;
    int slotIndexParameterID = -1;
    bool selectFirstVisible = false; ///< rather than the element with that name
    bool simulateClick = false;

    /// Without an element, the first one that shows.
    static std::shared_ptr<ActionMenuSelect> CreateNew(const std::string& menuName, const std::string& elementName = {},
                                                       int slotIndex = 0);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
};

} // namespace Vel
