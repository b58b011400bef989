/*
 * Turns a place given relative to something into one in the world. FindReference looks up the
 * object, vector and variable first; Apply then adds a vector or carries the place over into an
 * observer's view. A vector only shifts the position, while an observer also changes the rotation.
 */
#include "actions/object/RelativePlace.h"
#include "characters/Player.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

namespace Vel
{

void RelativePlace::FindReference(const ActionParameters& parameters, bool isAssetFile)
{
    const FieldBinder bind(parameters);
    bind(runtimeRelativeSceneObject, relativeSceneObject, relativeSceneObjectID, relativeSceneObjectParameterID);
    bind(relativeVector, relativeVectorParameterID);

    // Cleared first, so that no earlier variable remains when the setting is another one.
    runtimeVariable = nullptr;
    if (positionRelativeTo != PositionRelativeTo::VectorVariable) return;
    engine::Ref<Variables> holder;
    bind.Variable(runtimeVariable, holder, variableLocation, vectorVarID, vectorVarParameterID, variables,
                  variablesConstantID, isAssetFile ? nullptr : localVariables.Get());
}

// Null means that there is nobody to count from, and Apply then leaves the rotation alone. The
// player is ignored when canFollowPlayer is false.
const engine::Transform* RelativePlace::FindObserver(bool canFollowPlayer) const
{
    switch (positionRelativeTo)
    {
    case PositionRelativeTo::RelativeToActiveCamera: return KickStarter::CameraMainTransform();
    case PositionRelativeTo::RelativeToPlayer:
    {
        const Player* player = canFollowPlayer ? KickStarter::player() : nullptr;
        return player ? &player->GetTransform() : nullptr;
    }
    case PositionRelativeTo::RelativeToSceneObject:
        return runtimeRelativeSceneObject ? &runtimeRelativeSceneObject->transform : nullptr;
    default: return nullptr;
    }
}

void RelativePlace::Apply(engine::Vector3& position, engine::Quaternion& rotation, bool canFollowPlayer) const
{
    if (positionRelativeTo == PositionRelativeTo::EnteredValue) position += relativeVector;
    if (positionRelativeTo == PositionRelativeTo::VectorVariable && runtimeVariable)
        position += runtimeVariable->Vector3Value();

    const engine::Transform* observer = FindObserver(canFollowPlayer);
    if (!observer) return;

    // The offset is turned before it is added. For an observer at (10, 0, 0) turned by 90 degrees
    // about y, (0, 0, 2) becomes (2, 0, 0) and the place (12, 0, 0).
    position = observer->GetPosition() + observer->GetRotation() * position;
    // Adds angle by angle: 30 about y, with an observer at 90, gives 120.
    rotation = engine::Quaternion::FromEuler(rotation.ToEuler() + observer->GetEuler());
}

} // namespace Vel
