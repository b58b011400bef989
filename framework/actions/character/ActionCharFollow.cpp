/*
 * Starts or stops one character's following of another, within a single run. Binding settles who
 * is involved and refuses pairs that can't work by emptying `runtimeNpcToMove`, after which the
 * run does nothing. The walking itself is left to the character, which gets the distances and the
 * interval once, when it starts.
 */
#include "actions/character/ActionCharFollow.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharFollow)

namespace Vel
{

std::shared_ptr<ActionCharFollow> ActionCharFollow::CreateNew_Start(NPC* npcToMove, Char* characterToFollow,
                                                                    float minimumDistance, float maximumDistance,
                                                                    float updateFrequency, bool randomisePosition,
                                                                    bool faceCharacterWhenIdle)
{
    const auto step = Action::CreateNew<ActionCharFollow>();
    step->npcToMove = npcToMove;
    step->charToFollow = characterToFollow;
    step->followDistance = minimumDistance;
    step->followDistanceMax = maximumDistance;
    step->updateFrequency = updateFrequency;
    step->randomDirection = randomisePosition;
    step->faceWhenIdle = faceCharacterWhenIdle;
    return step;
}

std::shared_ptr<ActionCharFollow> ActionCharFollow::CreateNew_Stop(NPC* npcToMove)
{
    const auto step = Action::CreateNew<ActionCharFollow>();
    step->npcToMove = npcToMove;
    // The target stays empty, as stopping doesn't read it.
    step->followType = FollowType::StopFollowing;
    return step;
}

void ActionCharFollow::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    const SettingsManager* settings = KickStarter::settingsManager();
    // Without player switching, `movePlayer` is ignored and the NPC fields decide, even if the
    // flag is set.
    const bool canMovePlayer = settings->playerSwitching == PlayerSwitching::Allow;
    if (movePlayer && canMovePlayer) runtimeNpcToMove = AssignPlayer(movePlayerID, parameters, npcToMoveParameterID);
    else bind(runtimeNpcToMove, npcToMove, npcToMoveID, npcToMoveParameterID);

    // Stopping needs no one to follow, so the checks below don't hold it back: the active player
    // may still be told to stop.
    if (followType != FollowType::StartFollowing) return;

    if (followPlayer) runtimeCharToFollow = AssignPlayer(followPlayerID, parameters, charToFollowParameterID);
    else bind(runtimeCharToFollow, charToFollow, charToFollowID, charToFollowParameterID);
    // Both checks below may call on the character, so an empty one has to leave here.
    if (!runtimeNpcToMove) return;

    if (runtimeNpcToMove == runtimeCharToFollow)
    {
        LogWarning("The character " + runtimeNpcToMove->GetName() + " cannot follow themselves!", runtimeNpcToMove);
        runtimeNpcToMove = nullptr;
    }
    else if (runtimeNpcToMove->IsActivePlayer())
    {
        LogWarning("The active Player cannot follow another character.", runtimeNpcToMove);
        runtimeNpcToMove = nullptr;
    }
}

float ActionCharFollow::Run()
{
    if (!runtimeNpcToMove) return 0;

    if (followType == FollowType::StopFollowing) runtimeNpcToMove->StopFollowing();
    else if (runtimeCharToFollow)
    {
        // The second argument tells whether the target is the active player at the moment the step
        // runs, not when it was bound.
        runtimeNpcToMove->FollowAssign(runtimeCharToFollow, runtimeCharToFollow->IsActivePlayer(), updateFrequency,
                                       followDistance, followDistanceMax, faceWhenIdle, randomDirection,
                                       followAcrossScenes);
    }
    return 0;
}

} // namespace Vel
