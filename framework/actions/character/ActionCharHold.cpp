/*
 * Puts an object into a character's hand, makes a hand reach for one by inverse kinematics, or
 * drops what is held. Running and skipping both go through `Act`, and its flag matters only for a
 * reaching hand, as the other two ways don't take it.
 */
#include "actions/character/ActionCharHold.h"
#include "characters/IKLimbController.h"
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharHold)

namespace Vel
{

void ActionCharHold::Upgrade()
{
    // A negative ID marks data that has only `hand`: right becomes 1 and left 0. An ID already set
    // is kept, so upgrading twice changes nothing.
    if (attachmentPointID < 0) attachmentPointID = hand == Hand::Right ? 1 : 0;
    Action::Upgrade();
}

void ActionCharHold::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer) runtimeChar = AssignPlayer(playerID, parameters, playerParameterID);
    else runtimeChar = AssignFile(_charID, _char);
    bind(runtimeObjectToHold, objectToHold, objectToHoldID, objectToHoldParameterID);
    bind(localEulerAngles, localEulerAnglesParameterID);
    bind(attachmentPointID, attachmentPointParameterID);
    bind.Output(droppedObjectParameter, droppedObjectParameterID, ParameterType::SceneObject);
}

float ActionCharHold::Run()
{
    Act(false);
    return 0;
}

void ActionCharHold::Act(bool isAtOnce)
{
    if (!runtimeChar) return LogWarning("No character assigned!");

    switch (charHoldMethod)
    {
    case CharHoldMethod::ParentObjectToHand: return Hold();
    case CharHoldMethod::MoveHandWithIK: return MoveHand(isAtOnce);
    case CharHoldMethod::DropObject: return Drop();
    }
}

void ActionCharHold::Hold()
{
    engine::Ref<engine::SceneObject> object = runtimeObjectToHold;
    // What belongs to no scene is a template; a copy goes into the hand and the template is left
    // alone.
    const bool isTemplate = object && !object->GetScene();
    if (isTemplate)
    {
        // Kept for later runs, so that repeating or skipping the step doesn't make a second copy.
        if (!loadedObject) loadedObject = &engine::scenes.Instantiate(*object);
        object = loadedObject;
    }
    if (runtimeChar->HoldObject(object, attachmentPointID)) object->transform.SetLocalEuler(localEulerAngles);
}

void ActionCharHold::MoveHand(bool isAtOnce)
{
    const AnimEngine* engine = runtimeChar->GetAnimEngine();
    if (!engine || !engine->IKEnabled()) return;

    IKLimbController& limb =
        hand == Hand::Left ? *runtimeChar->LeftHandIKController() : *runtimeChar->RightHandIKController();
    // Skipping also turns a gradual `Release` into an instant one.
    if (ikHoldMethod != IKHoldMethod::SetTarget) limb.Clear(isAtOnce || ikHoldMethod == IKHoldMethod::ReleaseInstantly);
    else if (runtimeObjectToHold) limb.AddTarget(&runtimeObjectToHold->transform, ikTransitionCurve, isAtOnce);
}

void ActionCharHold::Drop()
{
    engine::SceneObject* dropped = runtimeChar->ReleaseHeldObject(attachmentPointID, deleteDroppedObject);
    // An object to be deleted is not passed on, so later steps find null instead.
    if (droppedObjectParameter) droppedObjectParameter->SetValue(deleteDroppedObject ? nullptr : dropped);
}

} // namespace Vel
