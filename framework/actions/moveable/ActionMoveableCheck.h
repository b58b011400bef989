/*
 * Holds the object to ask about and the means to replace it by a parameter; AssignValues must
 * settle it before CheckCondition.
 */
#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

class DragBase;

class ActionMoveableCheck : public ActionCheck
{
    REFLECT(ActionMoveableCheck, ActionCheck, dragObject, constantID, parameterID)
    STEP(Moveable, "Check held by player",
         "Queries whether or not a Draggable of PickUp object is currently being manipulated.")

public:
    engine::Ref<DragBase> dragObject;
    int constantID = 0;
    int parameterID = -1;

    static std::shared_ptr<ActionMoveableCheck> CreateNew(DragBase* dragObject);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    // Null until AssignValues finds an object, and the check is false as long as it is.
    engine::Ref<DragBase> runtimeDragObject;
};

} // namespace Vel
