/*
 * Attaches an object to a parent or detaches it. AssignValues resolves both references, taking the
 * object from the player when isPlayer is set, and Run passes control to SetParent or ClearParent.
 * Run does nothing without an object to affect, so the two methods can use it unchecked.
 */
#include "actions/object/ActionParent.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneObjectExtensions.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionParent)

namespace Vel
{

std::shared_ptr<ActionParent> ActionParent::CreateNew_SetParent(engine::SceneObject* objectToParent,
                                                                engine::Transform* newParent)
{
    const auto step = Action::CreateNew<ActionParent>();
    step->obToAffect = objectToParent;
    step->parentTransform = newParent;
    return step;
}

std::shared_ptr<ActionParent> ActionParent::CreateNew_ClearParent(engine::SceneObject* objectToClear)
{
    const auto step = Action::CreateNew<ActionParent>();
    step->parentAction = ParentAction::ClearParent;
    step->obToAffect = objectToClear;
    return step;
}

void ActionParent::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeParentTransform, parentTransform, parentTransformID, parentTransformParameterID);
    if (isPlayer)
    {
        const Player* player = AssignPlayer(playerID, parameters, playerParameterID);
        // A player that can't be found gives null, and obToAffect isn't used as a fallback.
        runtimeObToAffect = player ? &player->Owner() : nullptr;
    }
    else bind(runtimeObToAffect, obToAffect, obToAffectID, obToAffectParameterID);
}

float ActionParent::Run()
{
    if (!runtimeObToAffect) return 0;

    if (parentAction == ParentAction::SetParent) SetParent();
    else ClearParent();
    return 0;
}

void ActionParent::SetParent() const
{
    // Without a new parent the object keeps the one it has, and the position and rotation below
    // are still applied. Parenting comes first because both are local values, which count from the
    // parent.
    if (runtimeParentTransform) runtimeObToAffect->SetParent(&runtimeParentTransform->Owner());

    engine::Transform& transform = runtimeObToAffect->transform;
    if (setPosition) transform.SetLocalPosition(newPosition);
    if (setRotation) transform.SetLocalRotation(engine::Quaternion::LookRotation(newRotation));
}

void ActionParent::ClearParent() const
{
    // Fetched before detaching, since the object has no parent to ask about afterwards. One that
    // has none already is left alone.
    const engine::SceneObject* parent = runtimeObToAffect->GetParent();
    if (!parent) return;

    const bool wasKept = SceneObjectExtensions::IsPersistent(parent);
    runtimeObToAffect->SetParent(nullptr);

    // Without its parent, nothing of it belongs to the next scene.
    const KickStarter* kickStarter = KickStarter::kickStarter();
    // Moved only when the former parent was persistent; the KickStarter's scene is the
    // destination. Under an ordinary parent, the object is just detached.
    if (wasKept && kickStarter) engine::scenes.Move(*runtimeObToAffect, *kickStarter->GetScene());
}

} // namespace Vel
