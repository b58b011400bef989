/*
 * Raises the events about players, characters, footsteps and cameras. Calls about a player's
 * spawning, removal or start position, a character's timeline, a camera switch or a split screen
 * first ask IsThere and raise nothing if their main object is null or destroyed. The remaining
 * calls hand their arguments straight to the event, so there a null pointer reaches the handlers.
 * Nothing is stored between calls.
 */
#include "events/EventManager.h"

namespace Vel
{

// --- Players and characters ---

void EventManager::Call_OnPlayerSpawn(Player* player)
{
    if (!IsThere(player)) return;

    OnPlayerSpawn(player);
}

void EventManager::Call_OnPlayerRemove(Player* player)
{
    // Removal has to be announced while the player still exists. Once it is destroyed this returns
    // early, and handlers that keep lists of players never hear that it left.
    if (!IsThere(player)) return;

    OnPlayerRemove(player);
}

void EventManager::Call_OnPlayerJump(Player* player)
{
    // There is no check here as there is for spawning and removal, so a handler must test the
    // player itself.
    OnPlayerJump(player);
}

void EventManager::Call_OnOccupyPlayerStart(Player* player, PlayerStart* playerStart)
{
    // The player is the subject and must exist. The playerStart is not tested and may reach
    // handlers as null.
    if (!IsThere(player)) return;

    OnOccupyPlayerStart(player, playerStart);
}

void EventManager::Call_OnCharacterTimeline(Char* character, engine::TimelineDirector* director, int trackIndex,
                                            bool isEntering)
{
    // Only the character is checked; the director goes on as given. The conditional below names
    // one of two events, which works because both have the same type. With isEntering true and
    // trackIndex 2, handlers of OnCharacterEnterTimeline get the character, the director and 2.
    if (!IsThere(character)) return;

    (isEntering ? OnCharacterEnterTimeline : OnCharacterExitTimeline)(character, director, trackIndex);
}

void EventManager::Call_OnCharacterSetPath(Char* character, Paths* path)
{
    OnCharacterSetPath(character, path);
}

void EventManager::Call_OnCharacterReachNode(Char* character, Paths* path, int node)
{
    OnCharacterReachNode(character, path, node);
}

void EventManager::Call_OnCharacterEndPath(Char* character, Paths* path)
{
    OnCharacterEndPath(character, path);
}

void EventManager::Call_OnCharacterRecalculatePathfind(Char* character, engine::Vector3& destination)
{
    // The destination is passed by reference all the way, so the caller must read its variable
    // again after this returns and not rely on a copy taken before.
    OnCharacterRecalculatePathfind(character, destination);
}

void EventManager::Call_OnPointAndClick(const std::vector<engine::Vector3>& pointArray, bool run)
{
    OnPointAndClick(pointArray, run);
}

void EventManager::Call_OnSetLookDirection(Char* character, const engine::Vector3& direction, bool isInstant)
{
    OnSetLookDirection(character, direction, isInstant);
}

void EventManager::Call_OnSetHeadTurnTarget(Char* character, engine::Transform* headTurnTarget,
                                            const engine::Vector3& targetOffset, bool isInstant)
{
    OnSetHeadTurnTarget(character, headTurnTarget, targetOffset, isInstant);
}

void EventManager::Call_OnClearHeadTurnTarget(Char* character, bool isInstant)
{
    OnClearHeadTurnTarget(character, isInstant);
}

void EventManager::Call_OnCharacterSetExpression(Char* character, Expression* expression)
{
    OnCharacterSetExpression(character, expression);
}

void EventManager::Call_OnCharacterTeleport(Char* character, const engine::Vector3& position,
                                            const engine::Quaternion& rotation)
{
    OnCharacterTeleport(character, position, rotation);
}

void EventManager::Call_OnCharacterHoldObject(Char* character, engine::SceneObject* heldObject, int attachmentPointID)
{
    OnCharacterHoldObject(character, heldObject, attachmentPointID);
}

void EventManager::Call_OnCharacterDropObject(Char* character, engine::SceneObject* heldObject, int attachmentPointID)
{
    OnCharacterDropObject(character, heldObject, attachmentPointID);
}

void EventManager::Call_OnPlayFootstepSound(Char* character, FootstepSounds* footstepSounds, bool isWalkingSound,
                                            engine::AudioSource* audioSource, engine::AudioClip* audioClip)
{
    OnPlayFootstepSound(character, footstepSounds, isWalkingSound, audioSource, audioClip);
}

void EventManager::Call_OnRequestFootstepSounds(FootstepSounds* footstepSounds)
{
    OnRequestFootstepSounds(footstepSounds);
}

// --- Camera ---

void EventManager::Call_OnSwitchCamera(_Camera* fromCamera, _Camera* toCamera, float transitionTime)
{
    // Only the camera being switched to matters. The fromCamera may be null or destroyed, for
    // instance when no camera was active before, and handlers have to test it.
    if (!IsThere(toCamera)) return;

    OnSwitchCamera(fromCamera, toCamera, transitionTime);
}

void EventManager::Call_OnShakeCamera(float intensity, float duration)
{
    OnShakeCamera(intensity, duration);
}

void EventManager::Call_OnUpdatePlayableScreenArea()
{
    OnUpdatePlayableScreenArea();
}

void EventManager::Call_OnCameraSplitScreenStart(_Camera* camera, CameraSplitOrientation splitOrientation,
                                                 float splitAmountMain, float splitAmountOther, bool isTopLeftSplit)
{
    // The two split amounts are passed on as they are, with no clamping, so the caller is
    // responsible for their range.
    if (!IsThere(camera)) return;

    OnCameraSplitScreenStart(camera, splitOrientation, splitAmountMain, splitAmountOther, isTopLeftSplit);
}

void EventManager::Call_OnCameraSplitScreenStop(_Camera* splitCamera)
{
    // The end of a split is announced only while its camera exists. Stop the split before
    // destroying the camera, or handlers keep treating the screen as split.
    if (!IsThere(splitCamera)) return;

    OnCameraSplitScreenStop(splitCamera);
}

} // namespace Vel
