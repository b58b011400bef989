/*
 * Takes the game from one scene to another. ChangeScene, called with a number or a name, refuses
 * while isLoading is set, then hands a SceneInfo to the overload that drops an unfit preload,
 * announces the change, has PrepareSceneForExit save and clean up, and calls LoadLevel. What the
 * next scene needs, such as the cursor position, the relative position and the transition texture,
 * waits in members until it is picked up. OnInitialiseScene and OnAfterChangeScene close the
 * change; StayInScene does so when it failed.
 */
#include "kernel/SceneChanger.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "navigation/Marker.h"
#include "persistence/LevelStorage.h"
#include "persistence/MainData.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListManager.h"
#include "scripting/AdvGame.h"
#include "scripting/RuntimeActionList.h"
#include "sound/Sound.h"
#include "speech/Dialog.h"
#include <algorithm>

REGISTER_TYPE(Vel::SceneChanger)

namespace Vel
{

void SceneChanger::OnEnabled()
{
    Listen(EventManager::OnAfterChangeScene, &SceneChanger::OnAfterChangeScene);
    Listen(engine::scenes.activeChanged, &SceneChanger::OnActiveSceneChanged);
}

void SceneChanger::OnInitPersistentEngine()
{
    DropPreload();
    previousGlobalSceneIndex = -1;
    previousGlobalSceneName.clear();
    // PopulateBuildSceneData only appends, so without this a second call would list each scene
    // twice.
    buildScenes.clear();
    PopulateBuildSceneData();
}

void SceneChanger::OnInitialiseScene()
{
    loadingProgress = 0;
    // The exchange empties hiddenPlayer as it reads it, so the player is put back in place once
    // and not at every scene start.
    if (Player* player = std::exchange(hiddenPlayer, nullptr)) player->Teleport(placeOfHiddenPlayer, false);

    const SettingsManager* settings = KickStarter::settingsManager();
    PlayerInput* input = KickStarter::playerInput();
    const bool hasSimulatedCursor = settings->inputMethod == InputMethod::KeyboardOrController;
    if (hasSimulatedCursor && cursorPositionOnExit && input) input->SetSimulatedCursorPosition(*cursorPositionOnExit);

    if (!preloadRoutine.IsRunning()) DropPreload();
}

void SceneChanger::OnAfterChangeScene(LoadingGame /*loadingGame*/)
{
    isLoading = false;
    loadingProgress = 0;
    KickStarter::stateHandler()->IgnoreNavMeshCollisions();
}

// --- Which scenes there are ---

void SceneChanger::PopulateBuildSceneData()
{
    const std::vector<std::string>& names = engine::scenes.GetBuildScenes();
    for (std::size_t index = 0; index < names.size(); ++index)
    {
        // Empty entries are skipped but still counted, so numbers stay positions in the list: 'A',
        // '', 'C' gives A the index 0 and C the index 2.
        if (!names[index].empty()) buildScenes.emplace_back(static_cast<int>(index), names[index]);
    }
    if (names.empty()) buildScenes.emplace_back(0, "");
}

int SceneChanger::CurrentSceneIndex()
{
    const engine::Scene* scene = CurrentScene();
    return scene ? scene->GetBuildIndex() : -1;
}

std::string SceneChanger::CurrentSceneName()
{
    const engine::Scene* scene = CurrentScene();
    return scene ? scene->name : "";
}

// The pointer leads into buildScenes and holds only until that vector is changed.
const SceneInfo* SceneChanger::FindBuildScene(int sceneIndex) const
{
    const auto found = std::ranges::find(buildScenes, sceneIndex, &SceneInfo::BuildIndex);
    return found == buildScenes.end() ? nullptr : &*found;
}

std::optional<SceneInfo> SceneChanger::GetSceneInfo(int sceneIndex) const
{
    if (const SceneInfo* scene = FindBuildScene(sceneIndex)) return *scene;

    VelDebug::LogWarning("The scene with build index " + std::to_string(sceneIndex) +
                         " was not found in the Build settings.");
    return std::nullopt;
}

int SceneChanger::NameToIndex(const std::string& sceneName) const
{
    const std::string name = AdvGame::ConvertTokens(sceneName);
    const auto found = std::ranges::find(buildScenes, name, &SceneInfo::Filename);
    if (found != buildScenes.end()) return found->BuildIndex();

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool mayBeElsewhere = settings->loadScenesFromAddressable && SceneInfo::ScenesGoByName();
    if (!mayBeElsewhere) VelDebug::LogWarning("The scene named '" + name + "' was not found in the Build settings.");
    // 0 is also the index of the first build scene, so the result alone doesn't show that the name
    // was found.
    return 0;
}

std::string SceneChanger::IndexToName(int sceneIndex) const
{
    const SceneInfo* scene = FindBuildScene(sceneIndex);
    return scene ? scene->Filename() : "";
}

int SceneChanger::GetPreviousSceneIndex(bool forPlayer) const
{
    // There are two histories: one for the game as a whole and one in the current player's data,
    // where missing data gives -1.
    if (!forPlayer) return previousGlobalSceneIndex;

    const PlayerData* playerData = KickStarter::saveSystem()->GetCurrentPlayerData();
    return playerData ? playerData->previousScene : -1;
}

std::string SceneChanger::GetPreviousSceneName(bool forPlayer) const
{
    if (!forPlayer) return previousGlobalSceneName;

    const PlayerData* playerData = KickStarter::saveSystem()->GetCurrentPlayerData();
    return playerData ? playerData->previousSceneName : "";
}

// --- Leaving a scene ---

bool SceneChanger::ChangeScene(int nextSceneIndex, bool saveRoomData, bool forceReload, bool doOverlay)
{
    if (nextSceneIndex < 0 || !CanChangeScene()) return false;
    // Without forceReload, a change into the scene already open is refused quietly, whereas being
    // busy logs a warning.
    if (!forceReload && nextSceneIndex == CurrentSceneIndex()) return false;

    const std::optional<SceneInfo> next = GetSceneInfo(nextSceneIndex);
    return next && ChangeScene(*next, saveRoomData, forceReload, doOverlay);
}

bool SceneChanger::ChangeScene(const std::string& nextSceneName, bool saveRoomData, bool forceReload, bool doOverlay)
{
    if (nextSceneName.empty() || !CanChangeScene()) return false;
    if (!forceReload && nextSceneName == CurrentSceneName()) return false;

    return ChangeScene(GetSceneInfo(nextSceneName), saveRoomData, forceReload, doOverlay);
}

bool SceneChanger::CanChangeScene() const
{
    if (isLoading) VelDebug::LogWarning("Cannot switch scene while another scene-loading operation is underway.");
    return !isLoading;
}

namespace
{

/// By its number when it goes by that.
std::string Label(const SceneInfo& scene, const SceneInfo& next)
{
    // A number is used only when both scenes have one. If the preloaded scene has 4 and the next
    // has -1, the preloaded one is given by its name.
    const bool goesByNumber = scene.BuildIndex() >= 0 && next.BuildIndex() >= 0;
    return goesByNumber ? std::to_string(scene.BuildIndex()) : scene.Filename();
}

} // namespace

bool SceneChanger::ChangeScene(const SceneInfo& next, bool saveRoomData, bool forceReload, bool doOverlay)
{
    if (preloadScene && !IsPreloaded(next))
    {
        VelDebug::LogWarning("Opening scene " + Label(next, next) + ", but have preloaded scene " +
                             Label(*preloadScene, next) + ".  Preloaded data will be scrapped.");
        DropPreload();
    }
    // Listeners are told before the scene is stored or torn down, so they still find it as it was.
    EventManager::Call_OnBeforeChangeScene(next.Filename());

    const SettingsManager* settings = KickStarter::settingsManager();
    // With asynchronous loading the camera isn't blacked out and the player isn't halted here.
    PrepareSceneForExit(!settings->useAsyncLoading, saveRoomData, doOverlay);
    return LoadLevel(next, forceReload, doOverlay);
}

void SceneChanger::PrepareSceneForExit(bool isInstant, bool saveRoomData, bool doOverlay)
{
    if (isInstant)
    {
        MainCamera* camera = KickStarter::mainCamera();
        if (camera && !doOverlay) camera->FadeOut(0);

        if (Player* player = KickStarter::player())
        {
            player->EndPath();
            player->Halt(false);
        }
    }

    if (Dialog* dialog = KickStarter::dialog()) dialog->KillDialog(true, true);
    for (Sound* sound : engine::scenes.FindAll<Sound>())
        sound->TryDestroy();
    KickStarter::playerMenus()->ClearParents();

    if (saveRoomData)
    {
        // Level data is stored only if the scene has begun, while the player's and the general
        // data are saved either way. This has to come before CloseSubScenes, as the data of the
        // open sub-scenes is to be stored too.
        if (KickStarter::saveSystem()->HasSceneBegun()) KickStarter::levelStorage()->StoreAllOpenLevelData();
        KickStarter::saveSystem()->SaveNonPlayerData(true);
        KickStarter::saveSystem()->SaveCurrentPlayerData();
    }
    CloseSubScenes();

    if (const PlayerInput* input = KickStarter::playerInput()) cursorPositionOnExit = input->GetMousePosition();
}

/// After a scene could not be opened: the game goes on where it is.
void SceneChanger::StayInScene()
{
    // Lifts the block in CanChangeScene, so another change can be tried.
    isLoading = false;
    loadingProgress = 0;
    // Undoes the FadeOut(0) of an instant exit.
    if (MainCamera* camera = KickStarter::mainCamera()) camera->FadeIn(0);
    for (RuntimeActionList* list : engine::scenes.FindAll<RuntimeActionList>())
        list->OnAfterChangeScene();
    KickStarter::saveSystem()->StayInScene();
}

void SceneChanger::ResetCurrentScene()
{
    KickStarter::runtimeInventory()->SetNull();
    KickStarter::runtimeInventory()->RemoveRecipes();

    const SettingsManager* settings = KickStarter::settingsManager();
    MainCamera* camera = KickStarter::mainCamera();
    if (camera && settings->blackOutWhenInitialising) camera->ForceOverlayForFrames(6);

    // The player is destroyed at once, not at the end of the frame, so it is gone before the
    // reload starts.
    if (Player* player = KickStarter::player()) engine::DestroyNow(&player->Owner());
    // Together with the false for saveRoomData below, this keeps the reloaded scene from taking up
    // its old state. The true for forceReload is needed because the target is the current scene.
    KickStarter::levelStorage()->ClearCurrentLevelData();

    if (SceneInfo::ScenesGoByName()) ChangeScene(CurrentSceneName(), false, true);
    else ChangeScene(CurrentSceneIndex(), false, true);
}

// --- What is carried from one scene into the next ---

void SceneChanger::SetRelativePosition(const Marker* marker)
{
    relativePosition = {};
    const Player* player = KickStarter::player();
    if (!player || !marker) return;

    // The offset from marker to player: a player at (5, 0, 3) by a marker at (4, 0, 1) gives (1,
    // 0, 2), which GetStartPosition adds to a start at (10, 0, 10) for (11, 0, 12).
    relativePosition = player->GetTransform().GetPosition() - marker->Position();
    // The axis of depth or height isn't carried over, so the start position alone decides it.
    if (SceneSettings::IsEngine2D()) relativePosition.z = 0;
    else if (SceneSettings::IsTopDown()) relativePosition.y = 0;
}

// Using the offset clears it, so a later start without a marker isn't shifted.
engine::Vector3 SceneChanger::GetStartPosition(const engine::Vector3& playerStartPosition)
{
    return playerStartPosition + std::exchange(relativePosition, {});
}

void SceneChanger::SetTransitionTexture(engine::Texture* texture)
{
    textureOnTransition = texture;
}

// Can be taken once; the next call gets null until another texture is set.
engine::Texture* SceneChanger::GetAndResetTransitionTexture()
{
    return std::exchange(textureOnTransition, nullptr);
}

void SceneChanger::SaveMainData(MainData& mainData) const
{
    mainData.previousSceneIndex = previousGlobalSceneIndex;
    mainData.previousSceneName = previousGlobalSceneName;
}

void SceneChanger::LoadMainData(const MainData& mainData)
{
    previousGlobalSceneIndex = mainData.previousSceneIndex;
    previousGlobalSceneName = mainData.previousSceneName;
}

// --- Removing objects ---

void SceneChanger::ScheduleForDeletion(engine::SceneObject* object)
{
    if (!object) return;

    ActionList* list = object->GetComponent<ActionList>();
    const ActionListManager* lists = KickStarter::actionListManager();
    if (list && lists && lists->IsListRunning(list))
    {
        list->Kill();
        VelDebug::LogWarning("The ActionList '" + list->GetName() +
                             "' is being removed from the scene while running!  Killing it now to prevent hanging.");
    }
    // Deferred, so code that still uses the object in this frame finds it there.
    StartRoutine(DestroyAtEndOfFrame(object));
}

// The Ref is taken by value because the coroutine's frame then keeps its own copy over the wait,
// where a reference could dangle.
engine::Routine SceneChanger::DestroyAtEndOfFrame(engine::Ref<engine::SceneObject> object)
{
    co_await engine::EndOfFrame();
    engine::DestroyNow(object);
}

} // namespace Vel
