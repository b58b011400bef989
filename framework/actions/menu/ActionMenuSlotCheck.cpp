/*
 * Answers whether the number of slots of a menu element meets a condition. AssignValues first
 * writes the parameters' values into the names and the number, and CheckCondition then looks the
 * element up anew on each call, so it sees the current count.
 */
#include "actions/menu/ActionMenuSlotCheck.h"
#include "engine/reflect/Register.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionMenuSlotCheck)

namespace Vel
{

std::shared_ptr<ActionMenuSlotCheck> ActionMenuSlotCheck::CreateNew(const std::string& menuName,
                                                                    const std::string& elementName, int numSlots,
                                                                    IntCondition condition)
{
    const auto step = Action::CreateNew<ActionMenuSlotCheck>();
    step->menuToCheck = menuName;
    step->elementToCheck = elementName;
    step->numToCheck = numSlots;
    step->intCondition = condition;
    return step;
}

void ActionMenuSlotCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuToCheck, menuToCheckParameterID);
    bind(elementToCheck, elementToCheckParameterID);
    bind(numToCheck, numToCheckParameterID);
}

bool ActionMenuSlotCheck::CheckCondition()
{
    const MenuElement* element = PlayerMenus::GetElementWithName(menuToCheck, elementToCheck);
    // A missing element gives false whatever the condition, even NotEqualTo. The element's count
    // is the left operand and numToCheck the right one, which matters for conditions that depend
    // on the order.
    return element && Holds(intCondition, element->numSlots, numToCheck);
}

} // namespace Vel
