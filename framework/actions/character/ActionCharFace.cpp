/*
 * Turns a character's body or head towards an object, or ends a head turn. AssignValues resolves
 * who turns and what is faced; CanTurn then guards both Run and Skip, so the turning methods below
 * can use the references without checks. Turn chooses between body and head. Run makes that call
 * once and afterwards polls the character until the movement ends, while Skip makes the same turn
 * at once.
 */
#include "actions/character/ActionCharFace.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "navigation/Marker.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharFace)

namespace Vel
{

// --- Making steps ---

ActionCharFace::Pointer ActionCharFace::Create(Char* characterToTurn, CharFaceType faceType, bool isInstant)
{
    const auto step = Action::CreateNew<ActionCharFace>();
    step->charToMove = characterToTurn;
    step->faceType = faceType;
    step->isInstant = isInstant;
    return step;
}

ActionCharFace::Pointer ActionCharFace::CreateNew_BodyFace(Char* characterToTurn, engine::SceneObject* objectToFace,
                                                           bool useObjectRotation, bool isInstant, bool waitUntilFinish)
{
    const auto step = Create(characterToTurn, CharFaceType::Body, isInstant);
    step->faceObject = objectToFace;
    step->copyRotation = useObjectRotation;
    step->willWait = waitUntilFinish;
    return step;
}

ActionCharFace::Pointer ActionCharFace::CreateNew_HeadTurn(Char* characterToTurn, engine::SceneObject* objectToFace,
                                                           bool faceHeadIfCharacter, bool isInstant,
                                                           bool waitUntilFinish)
{
    const auto step = Create(characterToTurn, CharFaceType::Head, isInstant);
    step->faceObject = objectToFace;
    step->lookAtHead = faceHeadIfCharacter;
    step->willWait = waitUntilFinish;
    return step;
}

ActionCharFace::Pointer ActionCharFace::CreateNew_HeadStop(Char* characterToTurn, bool isInstant)
{
    const auto step = Create(characterToTurn, CharFaceType::Head, isInstant);
    // No object is set: CanTurn accepts a head step without one as long as this flag is on.
    step->stopLooking = true;
    return step;
}

// --- Its run ---

void ActionCharFace::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer) runtimeCharToMove = AssignPlayer(playerID, parameters, playerParameterID);
    else bind(runtimeCharToMove, charToMove, charToMoveID, charToMoveParameterID);

    if (!facePlayer) return bind(runtimeFaceObject, faceObject, faceObjectID, faceObjectParameterID);
    // When a player is to be faced, faceObjectParameterID is read as the parameter with the
    // player's ID. A player that is not found leaves the reference null, and CanTurn then stops
    // the step.
    const Player* player = AssignPlayer(facePlayerID, parameters, faceObjectParameterID);
    runtimeFaceObject = player ? &player->Owner() : nullptr;
}

bool ActionCharFace::CanTurn() const
{
    // The flag stopLooking excuses a missing object for the head alone; a body turn needs one even
    // if the flag is set.
    return runtimeCharToMove && (runtimeFaceObject || (faceType == CharFaceType::Head && stopLooking));
}

float ActionCharFace::Run()
{
    if (!isRunning)
    {
        if (!CanTurn()) return 0;
        Turn(isInstant);
        // An instant turn has nothing to poll, so it ends the step even if willWait is set.
        isRunning = !isInstant && willWait;
        return isRunning ? defaultPauseTime : 0;
    }
    isRunning = faceType == CharFaceType::Head ? runtimeCharToMove->IsMovingHead() : runtimeCharToMove->IsTurning();
    if (isRunning) return defaultPauseTime;

    PlayerInput* input = KickStarter::playerInput();
    // Reached only when a turn that was waited for has ended, and only if that turn also tilted
    // the view.
    if (input && TiltsView()) input->ClearFreeAimInput();
    return 0;
}

bool ActionCharFace::CanFinish() const
{
    return IsDriven(runtimeCharToMove);
}

void ActionCharFace::Skip()
{
    if (CanTurn()) Turn(true);
}

void ActionCharFace::Turn(bool isAtOnce)
{
    if (faceType == CharFaceType::Body) TurnBody(isAtOnce);
    else if (stopLooking) runtimeCharToMove->ClearHeadTurnTarget(isAtOnce, HeadFacing::Manual);
    else TurnHead(isAtOnce);
}

// --- The body ---

engine::Vector3 ActionCharFace::GetFacingPosition() const
{
    // A hotspot is faced at its centre point, unless that point is meant for its icon only; other
    // objects are faced at their own position.
    const auto* hotspot = runtimeFaceObject->GetComponent<Hotspot>();
    const bool hasCentre =
        hotspot && hotspot->centrePoint && hotspot->centrePointOverrides != CentrePointOverrides::IconPositionOnly;
    return hasCentre ? hotspot->centrePoint->GetPosition() : runtimeFaceObject->transform.GetPosition();
}

engine::Vector3 ActionCharFace::GetFacingOfObject() const
{
    // The order matters: a marker or a character gives its own idea of forward, and the plain
    // transform is the last resort.
    if (const auto* marker = runtimeFaceObject->GetComponent<Marker>()) return marker->ForwardDirection();
    if (const auto* character = runtimeFaceObject->GetComponent<Char>()) return character->TransformForward();
    return runtimeFaceObject->transform.GetForward();
}

bool ActionCharFace::TiltsView() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // The settings come last, so they are read only for the active player in a body turn with
    // lookUpDown on.
    return isPlayer && lookUpDown && faceType == CharFaceType::Body && runtimeCharToMove->IsActivePlayer() &&
           settings->IsInFirstPerson();
}

void ActionCharFace::TurnBody(bool isAtOnce)
{
    // Looks at the step's own setting and not at isAtOnce, so a gradual turn ends the path even
    // when it is skipped, whereas an instant step leaves the character on it.
    if (!isInstant && runtimeCharToMove->IsMovingAlongPath()) runtimeCharToMove->EndPath();
    // The cast relies on TiltsView, which demands isPlayer; with that flag AssignValues took the
    // character from AssignPlayer. The tilt aims at the object's position even if copyRotation
    // makes the body copy its direction.
    if (TiltsView()) static_cast<Player&>(*runtimeCharToMove).SetTilt(GetFacingPosition(), isAtOnce);
    runtimeCharToMove->SetLookDirection(
        copyRotation ? GetFacingOfObject() : runtimeCharToMove->GetLookVector(GetFacingPosition()), isAtOnce);
}

// --- The head ---

void ActionCharFace::TurnHead(bool isAtOnce)
{
    engine::Transform* target = &runtimeFaceObject->transform;
    engine::Vector3 offset;
    const auto* character = runtimeFaceObject->GetComponent<Char>();
    const auto* hotspot = runtimeFaceObject->GetComponent<Hotspot>();
    if (lookAtHead && character)
    {
        // The neck bone replaces the object as target, and the offset keeps its default. Without a
        // bone the head turns to the character's own transform after a log message, and a hotspot
        // on the same object is not considered.
        if (character->neckBone) target = character->neckBone;
        else
            Log("Cannot look at " + character->GetName() + "'s head as their 'Neck bone' has not been defined.",
                character);
    }
    else if (hotspot) offset = hotspot->GetFacingPosition(true);
    // Uses the same HeadFacing value as the call in Turn that clears the target, so a later step
    // with stopLooking addresses the kind of head turn set here.
    runtimeCharToMove->SetHeadTurnTarget(target, offset, isAtOnce, HeadFacing::Manual);
}

} // namespace Vel
