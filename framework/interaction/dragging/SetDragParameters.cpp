/*
 * Hands parameter values to an action list asset as it begins, on behalf of the draggable or
 * pick-up on the same object. Enabling looks up both components and listens for starting lists if
 * at least one is there. Each start is then compared with the assets that those components run,
 * and for one of these, the designer's choice and the object named in the run's parameter decide
 * whether the values are assigned.
 */
#include "interaction/dragging/SetDragParameters.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/dragging/Moveable_PickUp.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"

REGISTER_TYPE(Vel::SetDragParameters)

namespace Vel
{

void SetDragParameters::OnEnabled()
{
    drag = GetComponent<Moveable_Drag>();
    pickUp = GetComponent<Moveable_PickUp>();
    if (drag || pickUp) Listen(EventManager::OnBeginActionList, &SetDragParameters::OnBeginActionList);
    else
        VelDebug::LogWarning(
            "The 'Set Drag parameters' component must be attached to either a Draggable or PickUp object to work.",
            this);
}

void SetDragParameters::OnBeginActionList(ActionList* actionList, ActionListAsset* actionListAsset,
                                          int /*startingIndex*/, bool /*isSkipping*/)
{
    if (!actionList || !actionListAsset || actionListAsset->NumParameters() == 0) return;

    struct Own
    {
        const ActionListAsset* asset;
        const ActionListAsset* other; ///< that the same object may run
        bool isChosen;                ///< when there are both
        int parameterID;
    };
    std::vector<Own> own;
    if (drag)
    {
        const ActionListAsset* move = drag->actionListAssetOnMove;
        const ActionListAsset* drop = drag->actionListAssetOnDrop;
        own.push_back({move, drop, dragAsset == DragAsset::OnMove, drag->moveParameterID});
        own.push_back({drop, move, dragAsset == DragAsset::OnDrop, drag->dropParameterID});
    }
    if (pickUp)
    {
        const ActionListAsset* grab = pickUp->actionListAssetOnGrab;
        const ActionListAsset* drop = pickUp->actionListAssetOnDrop;
        own.push_back({grab, drop, pickUpAsset == PickUpAsset::OnGrab, pickUp->moveParameterID});
        own.push_back({drop, grab, pickUpAsset == PickUpAsset::OnDrop, pickUp->dropParameterID});
    }
    // Unset assets sit in the table as null and can't match, since a null asset was turned away
    // above.
    const auto run = std::ranges::find(own, actionListAsset, &Own::asset);
    if (run != own.end())
    {
        // The choice matters only when both assets are set; with a single one, `other` is null and
        // the choice is ignored.
        if (run->other && !run->isChosen) return;

        // Several objects may run the same asset, so the parameter that carries the object tells
        // whose run this is. Without that parameter the run can't be tied to this object and gets
        // no values.
        const ActionParameter* parameter = actionList->GetParameter(run->parameterID);
        if (!parameter || parameter->sceneObject != &Owner()) return; // another object's run
    }
    AssignParameterValues(*actionList, 0);
}

} // namespace Vel
