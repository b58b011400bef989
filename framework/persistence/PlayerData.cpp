/*
 * Keeps where a player is and moves them, even to a scene that isn't open. UpdatePosition notes
 * the change of scene; if the target is open, a PlayerStart is chosen and its position, angle and
 * camera are copied at once. Otherwise only the method and the start's ID are noted, and
 * UpdateFromTempPosition must be called when that scene is open to do the rest. The two stages
 * share tempPlayerStart, where 0 means that nothing is waiting.
 */
#include "persistence/PlayerData.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "engine/core/Text.h"
#include "engine/math/Quaternion.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneObjectExtensions.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"
#include "navigation/PlayerStart.h"
#include "persistence/ConstantID.h"

REGISTER_TYPE(Vel::PlayerData)

namespace Vel
{

namespace
{

PlayerStart* DefaultPlayerStart()
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    return settings ? settings->defaultPlayerStart.Get() : nullptr;
}

/// Where the player comes into the open scene; `entered` is the start that was named.
const PlayerStart* ChooseStart(TeleportPlayerStartMethod method, int playerID, const PlayerStart* entered)
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    switch (method)
    {
    case TeleportPlayerStartMethod::SceneDefault: return DefaultPlayerStart();
    case TeleportPlayerStartMethod::BasedOnPrevious:
        return settings ? settings->GetPlayerStart(playerID, false) : nullptr;
    case TeleportPlayerStartMethod::EnteredHere: return entered;
    }
    return nullptr;
}

} // namespace

void PlayerData::UpdateCurrentAndShiftPrevious(int newSceneIndex)
{
    // Without this, a second update to the same scene would make the previous scene equal to the
    // current one. From current 3 and previous 1, going to 3 changes nothing, while going to 5
    // leaves 3 as the previous one.
    if (newSceneIndex == currentScene) return;

    previousScene = currentScene;
    currentScene = newSceneIndex;
}

void PlayerData::UpdateCurrentAndShiftPrevious(const std::string& newSceneName)
{
    if (newSceneName == currentSceneName) return;

    previousSceneName = currentSceneName;
    currentSceneName = newSceneName;
}

// Shifts only the scene's index; the overload with a name shifts only the name, and the one for
// the open scene both.
void PlayerData::UpdatePosition(int newSceneIndex, TeleportPlayerStartMethod method, int playerStartID)
{
    UpdateCurrentAndShiftPrevious(newSceneIndex);
    OnUpdatePosition(newSceneIndex == SceneChanger::CurrentSceneIndex(), method, playerStartID);
}

void PlayerData::UpdatePosition(const std::string& newSceneName, TeleportPlayerStartMethod method, int playerStartID)
{
    UpdateCurrentAndShiftPrevious(newSceneName);
    OnUpdatePosition(newSceneName == SceneChanger::CurrentSceneName(), method, playerStartID);
}

void PlayerData::UpdatePosition(TeleportPlayerStartMethod method, const PlayerStart* playerStart)
{
    UpdateCurrentAndShiftPrevious(SceneChanger::CurrentSceneIndex());
    UpdateCurrentAndShiftPrevious(SceneChanger::CurrentSceneName());
    // A start still waiting for another scene would otherwise overwrite this position later.
    tempPlayerStart = 0;
    UpdatePositionFromPlayerStart(ChooseStart(method, playerID, playerStart));
}

void PlayerData::OnUpdatePosition(bool inScene, TeleportPlayerStartMethod method, int playerStartID)
{
    const bool isEntered = method == TeleportPlayerStartMethod::EnteredHere;
    tempPlayerStart = 0;
    if (!inScene)
    {
        // The start can only be found when that scene is open.
        tempTeleportPlayerStartMethod = method;
        // -1 marks a start as waiting when the method needs no ID, since 0 would read as nothing
        // to do. For the same reason, EnteredHere with ID 0 leaves nothing waiting.
        tempPlayerStart = isEntered ? playerStartID : -1;
        return;
    }

    const PlayerStart* entered = isEntered ? ConstantID::GetComponent<PlayerStart>(playerStartID) : nullptr;
    if (const PlayerStart* playerStart = ChooseStart(method, playerID, entered))
    {
        UpdatePositionFromPlayerStart(playerStart);
        return;
    }

    const std::string player = " for Player ID = " + engine::ToText(playerID) + " in the current scene";
    // With ID 0 no start was named, so the general warning fits better.
    if (isEntered && playerStartID != 0)
        VelDebug::LogWarning("Cannot find PlayerStart with Constant ID = " + engine::ToText(playerStartID) + player +
                             ".");
    else VelDebug::LogWarning("Cannot find suitable PlayerStart" + player);
}

void PlayerData::UpdatePositionFromPlayerStart(const PlayerStart* playerStart)
{
    if (!playerStart) return;

    // Cleared only once there is a start, so one that UpdateFromTempPosition couldn't find goes on
    // waiting.
    tempPlayerStart = 0;
    const engine::Vector3 position = playerStart->Position();
    playerLocX = position.x;
    playerLocY = position.y;
    playerLocZ = position.z;
    playerRotY = playerStart->ForwardAngle();
    // Reset before the search, so that the exits with a warning don't leave the camera of an
    // earlier place.
    gameCamera = 0;

    const std::string warning = "Cannot set Player ID = " + engine::ToText(playerID) + "'s active camera because ";
    const _Camera* camera = playerStart->cameraOnStart;
    const PlayerStart* defaultStart = DefaultPlayerStart();
    // A start without a camera borrows that of the scene's default start.
    if (!camera && defaultStart) camera = defaultStart->cameraOnStart;
    if (!camera)
    {
        VelDebug::LogWarning(warning + "PlayerStart " + playerStart->GetName() +
                                 " has no Camera On Start with a ConstantID component.",
                             playerStart);
        return;
    }

    // The camera is kept by its constant ID and not by a pointer, so without that component
    // gameCamera stays 0.
    if (const auto* id = camera->GetComponent<ConstantID>()) gameCamera = id->constantID;
    else VelDebug::LogWarning(warning + camera->GetName() + " has no ConstantID component.", camera);
}

void PlayerData::UpdateFromTempPosition(const Player* sceneInstance)
{
    if (tempPlayerStart == 0) return;

    const PlayerStart* entered = nullptr;
    // The other methods choose from the scene's settings and don't use the number, which is -1 for
    // them.
    if (tempTeleportPlayerStartMethod == TeleportPlayerStartMethod::EnteredHere)
    {
        // The start is sought in the scene of the player's own instance. Without an instance, or
        // with a persistent one, which isn't tied to a scene, the open scene is searched.
        const bool isInOwnScene = sceneInstance && !SceneObjectExtensions::IsPersistent(&sceneInstance->Owner());
        const engine::Scene* scene = isInOwnScene ? sceneInstance->GetScene() : SceneChanger::CurrentScene();
        entered = ConstantID::GetComponent<PlayerStart>(tempPlayerStart, scene, false);
    }
    UpdatePositionFromPlayerStart(ChooseStart(tempTeleportPlayerStartMethod, playerID, entered));
}

void PlayerData::CopyPosition(const PlayerData& other)
{
    // Shifts instead of copying both scenes, so the previous scene becomes the one this player
    // leaves and not the other player's previous one.
    UpdateCurrentAndShiftPrevious(other.currentScene);
    UpdateCurrentAndShiftPrevious(other.currentSceneName);
    playerLocX = other.playerLocX;
    playerLocY = other.playerLocY;
    playerLocZ = other.playerLocZ;
    playerRotY = other.playerRotY;
    // A waiting start would later replace the position just copied.
    tempPlayerStart = 0;
    gameCamera = 0;
}

void PlayerData::ClearPathData()
{
    playerPathData.clear();
    playerActivePath = 0;
    lastPlayerActivePath = 0;
}

engine::Vector3 PlayerData::PlayerPosition() const
{
    return {playerLocX, playerLocY, playerLocZ};
}

engine::Quaternion PlayerData::PlayerRotation() const
{
    // Only the angle about the up axis is stored, so any tilt of the start is not restored.
    return engine::Quaternion::AngleAxis(playerRotY, engine::Vector3::Up);
}

} // namespace Vel
