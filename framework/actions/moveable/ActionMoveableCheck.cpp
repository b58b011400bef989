/*
 * Tells whether the player is holding a certain object right now, by asking PlayerInput about the
 * object that AssignValues resolved.
 */
#include "actions/moveable/ActionMoveableCheck.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionMoveableCheck)

namespace Vel
{

std::shared_ptr<ActionMoveableCheck> ActionMoveableCheck::CreateNew(DragBase* dragObject)
{
    const auto step = Action::CreateNew<ActionMoveableCheck>();
    step->dragObject = dragObject;
    return step;
}

void ActionMoveableCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // The outcome goes into a field of its own, apart from the object set in dragObject.
    bind(runtimeDragObject, dragObject, constantID, parameterID);
}

bool ActionMoveableCheck::CheckCondition()
{
    const PlayerInput* input = KickStarter::playerInput();
    // Without an object or a PlayerInput the answer is false, the same as for an object that isn't
    // held.
    return runtimeDragObject && input && input->IsDragObjectHeld(runtimeDragObject);
}

} // namespace Vel
