/*
 * Holds the settings of a check that weighs an element's slot count against a number. AssignValues
 * may overwrite the names and the number, so it belongs before CheckCondition.
 */
#pragma once
#include "actions/Conditions.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Compares how many slots a part of a menu shows.
class ActionMenuSlotCheck : public ActionCheck
{
    REFLECT(ActionMenuSlotCheck, ActionCheck, menuToCheck, menuToCheckParameterID, elementToCheck,
            elementToCheckParameterID, numToCheck, numToCheckParameterID, intCondition)
    STEP(Menu, "Check num slots", "Queries the number of slots on a given menu element.")

public:
    std::string menuToCheck; ///< both names may hold text tokens
    int menuToCheckParameterID = -1;
    std::string elementToCheck;
    int elementToCheckParameterID = -1;
    // The right side of the comparison; the element's own count is the left side.
    int numToCheck = 0;
    int numToCheckParameterID = -1;
    // Has no say when the element can't be found, as the check then fails outright.
    IntCondition intCondition = IntCondition::EqualTo;

    static std::shared_ptr<ActionMenuSlotCheck> CreateNew(const std::string& menuName, const std::string& elementName,
                                                          int numSlots, IntCondition condition = IntCondition::EqualTo);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;
};

} // namespace Vel
