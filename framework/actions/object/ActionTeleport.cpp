/*
 * Moves an object at once to a marker or to a place relative to one. AssignValues resolves the
 * object, or the player's, and the marker; Run works out the target, turns and moves the object,
 * snaps the camera if wanted, and raises the teleport event last. Characters are moved through
 * their own methods, other objects through their transform.
 */
#include "actions/object/ActionTeleport.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "navigation/Marker.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::ActionTeleport)

namespace Vel
{

std::shared_ptr<ActionTeleport> ActionTeleport::CreateNew(engine::SceneObject* objectToMove, Marker* markerToTeleportTo,
                                                          bool copyRotation)
{
    const auto step = Action::CreateNew<ActionTeleport>();
    step->obToMove = objectToMove;
    step->teleporter = markerToTeleportTo;
    step->copyRotation = copyRotation;
    return step;
}

void ActionTeleport::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer)
    {
        const Player* player = AssignPlayer(playerID, parameters, playerParameterID);
        runtimeObToMove = player ? &player->Owner() : nullptr;
    }
    else bind(runtimeObToMove, obToMove, obToMoveID, obToMoveParameterID);
    bind(runtimeTeleporter, teleporter, markerID, markerParameterID);
    FindReference(parameters, isAssetFile);
}

float ActionTeleport::Run()
{
    if (!runtimeObToMove) return 0;

    engine::Transform& transform = runtimeObToMove->transform;
    // Without a marker, the object's present position and rotation are the base that Apply works
    // on.
    engine::Vector3 position = runtimeTeleporter ? runtimeTeleporter->Position() : transform.GetPosition();
    engine::Quaternion rotation = runtimeTeleporter ? runtimeTeleporter->Rotation() : transform.GetRotation();
    Apply(position, rotation, !isPlayer);

    Char* character = runtimeObToMove->GetComponent<Char>();
    if (copyRotation)
    {
        // A character takes its direction from the marker and is halted. Without a marker it is
        // turned through its transform, like other objects.
        if (character && runtimeTeleporter)
        {
            character->SetLookDirection(runtimeTeleporter->ForwardDirection(), true);
            character->Halt();
        }
        else transform.SetRotation(rotation);
    }
    if (character) character->Teleport(position, recalculateActivePathFind);
    else transform.SetPosition(position);

    if (isPlayer && snapCamera) SnapCamera();
    // Raised after the move, so listeners find the object at its new place.
    EventManager::Call_OnTeleport(runtimeObToMove);
    return 0;
}

void ActionTeleport::SnapCamera()
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    _Camera* camera = mainCamera ? mainCamera->attachedCamera() : nullptr;
    // Only a camera that targets the player is snapped; with no main camera or no attached one,
    // nothing happens.
    if (camera && camera->targetIsPlayer) camera->MoveCameraInstant();
}

} // namespace Vel
