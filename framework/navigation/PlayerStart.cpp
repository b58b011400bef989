/*
 * Judges whether a start suits a player by the scene that player was in before, and sets up the
 * player and the camera there. MatchesPreviousScene first applies the limits of IsForPlayer, then
 * compares scenes by name or by index, as the settings say. PlacePlayerAt makes no such check
 * itself, so the choice of a start has to come before it. It moves the player first, then settles
 * the camera, and reports the event at the end.
 */
#include "navigation/PlayerStart.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"
#include <algorithm>

REGISTER_TYPE(Vel::PlayerStart)

namespace Vel
{

// --- Whom it is for ---

bool PlayerStart::IsForPlayer(int playerID) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // The limits by player and by activity count only while players can be switched.
    if (settings->playerSwitching != PlayerSwitching::Allow) return true;
    // With this limit on and an empty list, the start is for nobody.
    if (limitByPlayer && !std::ranges::count(playerIDs, playerID)) return false;

    const SaveSystem* saves = KickStarter::saveSystem();
    const bool isActive = saves->CurrentPlayerID() == playerID;
    // For inactive players only, the comparison in brackets is false, so the result is true just
    // when isActive is false too.
    return limitByActive == PlayerStartActiveOption::NoLimit ||
           isActive == (limitByActive == PlayerStartActiveOption::ActivePlayerOnly);
}

bool PlayerStart::MatchesPreviousScene(int playerID, bool canAcceptEmpty) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const SceneChanger* scenes = KickStarter::sceneChanger();
    if (!IsForPlayer(playerID)) return false;

    const bool isChosenByName = chooseSceneBy == ChooseSceneBy::Name;
    // An empty name takes part only if the caller accepts it. If not, the returns below give
    // false, because the start is still chosen by name.
    const bool hasName = isChosenByName && (!previousSceneName.empty() || canAcceptEmpty);
    if (settings->referenceScenesInSave == ChooseSceneBy::Name)
    {
        const std::string name = GetPlayerPreviousSceneName(playerID);
        if (hasName) return name == previousSceneName;
        // The player's scene is known by name here, so the start's index is turned into a name
        // first; a negative index matches nothing.
        return !isChosenByName && previousScene >= 0 && scenes->IndexToName(previousScene) == name;
    }
    const int index = GetPlayerPreviousSceneIndex(playerID);
    // Here it is the other way round, and the start's name is turned into an index.
    if (hasName) return index == scenes->NameToIndex(previousSceneName);
    return !isChosenByName && index == previousScene;
}

std::string PlayerStart::GetPlayerPreviousSceneName(int playerID)
{
    // With a single player the scene changer knows the previous scene. Otherwise each player has
    // one in their own data, and a player without data gets an empty name.
    if (KickStarter::settingsManager()->playerSwitching == PlayerSwitching::DoNotAllow)
        return KickStarter::sceneChanger()->PreviousSceneName();

    SaveSystem* saves = KickStarter::saveSystem();
    const PlayerData* data = saves->GetPlayerData(playerID);
    return data ? data->previousSceneName : std::string();
}

int PlayerStart::GetPlayerPreviousSceneIndex(int playerID)
{
    if (KickStarter::settingsManager()->playerSwitching == PlayerSwitching::DoNotAllow)
        return KickStarter::sceneChanger()->PreviousSceneIndex();

    SaveSystem* saves = KickStarter::saveSystem();
    const PlayerData* data = saves->GetPlayerData(playerID);
    // -1 stands for a player without data. A start chosen by number whose previousScene is also -1
    // would match it.
    return data ? data->previousScene : -1;
}

// --- The start ---

void PlayerStart::PlacePlayerAt()
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    // Without a main camera the player isn't moved either, and no event is sent.
    if (!mainCamera) return;

    if (fadeInOnStart) mainCamera->FadeIn(fadeSpeed);
    const SettingsManager* settings = KickStarter::settingsManager();

    // A scene without a player still gets its camera, and the event then carries null.
    if (Player* player = KickStarter::player())
    {
        player->SetLookDirection(ForwardDirection(), true);
        SceneChanger* scenes = KickStarter::sceneChanger();
        player->Teleport(scenes->GetStartPosition(Position()));
        // Reads the position after the teleport, so it is the new place that is moved onto the
        // navigation mesh.
        if (SceneSettings::ActInScreenSpace())
            player->GetTransform().SetPosition(AdvGame::GetScreenNavMesh(player->GetTransform().GetPosition()));
    }
    // First-person movement comes before a camera set on this start. The warning and the scene's
    // default start are left for when neither applies and the view isn't first-person.
    if (settings->movementMethod == MovementMethod::FirstPerson) mainCamera->SetFirstPerson();
    else if (cameraOnStart) SetCameraOnStart();
    else if (!settings->IsInFirstPerson())
    {
        VelDebug::LogWarning("PlayerStart '" + GetName() + "' has no Camera On Start", this);
        const SceneSettings* scene = KickStarter::sceneSettings();
        PlayerStart* defaultStart = scene ? scene->defaultPlayerStart : nullptr;
        // Only the camera is borrowed from the default start; the player stays here. If that start
        // has no camera either, the call does nothing.
        if (defaultStart && defaultStart != this) defaultStart->SetCameraOnStart();
    }
    // Sent last, so listeners find the player already placed and the camera chosen.
    EventManager::Call_OnOccupyPlayerStart(KickStarter::player(), this);
}

void PlayerStart::SetCameraOnStart()
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    // Tested here too, since another start may call this without knowing whether a camera is set.
    if (!cameraOnStart || !mainCamera) return;

    mainCamera->SetGameCamera(cameraOnStart);
    mainCamera->UpdateLastGameplayCamera();
}

} // namespace Vel
