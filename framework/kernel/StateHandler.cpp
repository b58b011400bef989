/*
 * Starts the kept services, works out the state of the game, and keeps the switches, the
 * registries and the soundtracks. The state is never stored as such: gameState derives it from
 * script flags, menus, action lists and conversations, and AnnounceGameState raises an event when
 * it differs from the last one announced. OnEnterGameState, subscribed in OnEnabled, then stops or
 * restarts clock and audio. Saving copies the switches and soundtracks into MainData, and loading
 * puts them back.
 */
#include "kernel/StateHandler.h"
#include "camera/BackgroundCamera.h"
#include "camera/BackgroundImage.h"
#include "camera/MainCamera.h"
#include "camera/Parallax2D.h"
#include "camera/_Camera.h"
#include "characters/Char.h"
#include "characters/FollowSortingMap.h"
#include "characters/SortingMap.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/Collider3D.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/hotspots/Highlight.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/ActiveInput.h"
#include "interaction/input/ArrowPrompt.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "menus/PlayerMenus.h"
#include "navigation/NavMeshBase.h"
#include "persistence/ConstantID.h"
#include "persistence/LevelStorage.h"
#include "persistence/MainData.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListManager.h"
#include "scripting/AdvGame.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Timer.h"
#include "scripting/VariablesManager.h"
#include "scripting/Vel_Trigger.h"
#include "sound/Ambience.h"
#include "sound/Music.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::StateHandler)

namespace Vel
{

// --- Start ---

void StateHandler::Initialise(bool rebuildMenus)
{
    RegisterInitialConstantIDs();
    engine::scenes.KeepAcrossLoads(Owner());
    // A pause sets the scale to 0, and that would otherwise last into the new start.
    engine::clock.timeScale = 1;
    BeginSession();
    // Either soundtrack may not exist yet, as they are made on first request.
    if (music) music->Forget();
    if (ambience) ambience->Forget();

    KickStarter::playerMenus()->CreateEventSystem(false);
    KickStarter::sceneChanger()->OnInitPersistentEngine();
    KickStarter::runtimeInventory()->OnInitPersistentEngine();
    KickStarter::saveSystem()->SetInitialPlayerID();
    KickStarter::runtimeLanguages()->OnInitPersistentEngine();
    // The variables start in two steps: the transfer comes before options and level storage, their
    // own start after both. Keep that order when adding a service.
    KickStarter::runtimeVariables()->TransferFromManager();
    KickStarter::options()->OnInitPersistentEngine();
    KickStarter::levelStorage()->OnInitPersistentEngine();
    KickStarter::runtimeVariables()->OnInitPersistentEngine();
    KickStarter::runtimeDocuments()->OnInitPersistentEngine();
    KickStarter::runtimeObjectives()->OnInitPersistentEngine();
    // Without a rebuild the menus skip their start, but they are still recalculated below.
    if (rebuildMenus) KickStarter::playerMenus()->OnInitPersistentEngine();
    KickStarter::playerMenus()->RecalculateAll();
}

void StateHandler::BeginSession()
{
    // A fresh Switches has every flag false, which turns all nine systems on. isVelDisabled lies
    // outside the struct and keeps its value.
    switches = {};
    // Either flag left over would make gameState report a pause or a cutscene from the first
    // frame.
    inScriptedCutscene = inScriptedPause = false;
    KickStarter::playerMenus()->SetPreventSaving(false);

    SettingsManager& settings = *KickStarter::settingsManager();
    settings.ReturnToDesignedMovement();
    ActiveInput::Upgrade();
    for (const auto& activeInput : settings.activeInputs)
    {
        if (activeInput) activeInput->SetDefaultState();
    }
    for (const auto& timer : KickStarter::variablesManager()->timers)
    {
        if (timer) timer->SetDefaultState();
    }
}

void StateHandler::RegisterInitialConstantIDs()
{
    for (ConstantID* constantID : engine::scenes.FindAll<ConstantID>())
        Register(constantID);
}

void StateHandler::OnEnabled()
{
    Listen(EventManager::OnAddSubScene, &StateHandler::OnAddSubScene);
    Listen(EventManager::OnEnterGameState, &StateHandler::OnEnterGameState);
}

void StateHandler::OnInitialiseScene()
{
    // Announced before the flag is cleared, so a scene that begins under an enforced cutscene is
    // still announced as one, unless a pause overrides it. The change away from it is left to a
    // later announcement.
    AnnounceGameState();
    inScriptedCutscene = false;
}

bool StateHandler::PlayGlobalOnStart()
{
    if (runAtLeastOnce) return false;

    // Set before menus, events and scripts run, so a call made from one of them returns at once.
    // CanGlobalOnStart clears it again.
    runAtLeastOnce = true;
    KickStarter::playerMenus()->ShowEnabledOnStartMenus();

    // Has to follow the menus: if one of those just shown pauses the game, the audio stays paused.
    if (gameState() != GameState::Paused) engine::audio.isPaused = false;

    EventManager::Call_OnBeginGame();

    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->actionListOnStart) return false;
    AdvGame::RunActionListAsset(settings->actionListOnStart);
    return true;
}

// --- The state of the game ---

GameState StateHandler::gameState() const
{
    // The order of the tests is the order of priority: scripted pause, pause menus, cutscene,
    // conversation, normal play. With both script flags set, the result is Paused.
    if (inScriptedPause) return GameState::Paused;

    const ActionListManager* lists = KickStarter::actionListManager();
    // While a pause menu is on, only an unfrozen action list that blocks gameplay makes this a
    // cutscene. inScriptedCutscene is not looked at here, so that flag alone still gives Paused.
    if (KickStarter::playerMenus()->ArePauseMenusOn())
        return lists && lists->IsGameplayBlockedAndUnfrozen() ? GameState::Cutscene : GameState::Paused;

    // Camera, interaction, action lists and input may each be null, and then simply have no say.
    const MainCamera* camera = KickStarter::mainCamera();
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (inScriptedCutscene || (camera && camera->IsShowingForcedOverlay()) ||
        (interaction && interaction->inPreInteractionCutscene) || (lists && lists->IsGameplayBlocked()))
        return GameState::Cutscene;

    const PlayerInput* input = KickStarter::playerInput();
    return input && input->IsInConversation(true) ? GameState::DialogOptions : GameState::Normal;
}

bool StateHandler::IsInGameplay() const
{
    // With the framework disabled, this, IsPaused and IsInCutscene are all false. So "not paused"
    // does not mean that the player can act.
    if (isVelDisabled) return false;

    const GameState state = gameState();
    const SettingsManager* settings = KickStarter::settingsManager();
    return state == GameState::Normal ||
           (state == GameState::DialogOptions && settings->allowGameplayDuringConversations);
}

bool StateHandler::IsPaused() const
{
    return !isVelDisabled && gameState() == GameState::Paused;
}

bool StateHandler::IsInCutscene() const
{
    return !isVelDisabled && gameState() == GameState::Cutscene;
}

bool StateHandler::IsOnlyTalking() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return gameState() == GameState::DialogOptions && !settings->allowInventoryInteractionsDuringConversations &&
           !settings->allowGameplayDuringConversations;
}

void StateHandler::AnnounceGameState()
{
    const GameState state = gameState();
    if (state == previousUpdateState) return;

    // The event goes out before previousUpdateState changes, because OnEnterGameState reads it to
    // learn which state is being left. Swapped, it would find the new state there.
    EventManager::Call_OnChangeGameState(previousUpdateState, state);
    previousUpdateState = state;
}

void StateHandler::OnEnterGameState(GameState newState)
{
    // Drops a PauseNextFrame that still waits. Otherwise a pause that was left again within the
    // first frame would freeze the game one frame later.
    StopAllRoutines();
    if (newState == GameState::Paused)
    {
        // In the very first frame the game has not been drawn yet.
        if (engine::clock.GetTime() > 0)
        {
            engine::audio.isPaused = true;
            engine::clock.timeScale = 0;
        }
        else
        {
            StartRoutine(PauseNextFrame());
        }
        return;
    }
    // Read before the scale is changed below, as both steps depend on it. The second test for the
    // audio covers a pause left before PauseNextFrame ran: the scale is then still 1, but the
    // state left is Paused.
    const bool standsStill = engine::clock.timeScale <= 0;
    if (standsStill || previousUpdateState == GameState::Paused) engine::audio.isPaused = false;

    const PlayerInput* input = KickStarter::playerInput();
    // Only a stopped clock is set again; one running at 0.5 keeps that speed. The player's input
    // holds the scale to return to, and without it the speed is normal.
    if (standsStill) engine::clock.timeScale = input ? input->timeScale : 1;
}

engine::Routine StateHandler::PauseNextFrame()
{
    co_await engine::NextFrame();
    engine::audio.isPaused = true;
    engine::clock.timeScale = 0;
}

// --- Switches ---

void StateHandler::SetInteractionSystem(bool state)
{
    switches.interactionIsOff = !state;
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    // Switching off also drops the selected hotspot, which would otherwise stay selected while
    // nothing can be done with it.
    if (!state && interaction) interaction->DeselectHotspot(true);
}

void StateHandler::SetDraggableSystem(bool state)
{
    switches.draggablesIsOff = !state;
    PlayerInput* input = KickStarter::playerInput();
    // Whatever is being held is released, so that no drag outlives the switch.
    if (!state && input) input->LetGo();
}

// --- Registries ---

void StateHandler::Register(ArrowPrompt* object)
{
    arrowPrompts.Add(object);
}

void StateHandler::Register(DragBase* object)
{
    dragBases.Add(object);
}

void StateHandler::Register(Parallax2D* object)
{
    parallax2Ds.Add(object);
}

void StateHandler::Register(Highlight* object)
{
    highlights.Add(object);
}

void StateHandler::Register(Vel_Trigger* object)
{
    triggers.Add(object);
}

void StateHandler::Register(_Camera* object)
{
    cameras.Add(object);
}

void StateHandler::Register(Sound* object)
{
    sounds.Add(object);
}

void StateHandler::Register(Char* object)
{
    characters.Add(object);
}

void StateHandler::Register(SortingMap* object)
{
    sortingMaps.Add(object);
}

void StateHandler::Register(BackgroundImage* object)
{
    backgroundImages.Add(object);
}

void StateHandler::Register(Container* object)
{
    containers.Add(object);
}

void StateHandler::Register(Hotspot* object)
{
    // Objects register when enabled and again when started. Only an Add that succeeds sends the
    // event, so listeners hear of each hotspot once.
    if (!hotspots.Add(object)) return;

    EventManager::Call_OnRegisterHotspot(object, true);
}

void StateHandler::Unregister(Hotspot* object)
{
    // The counterpart: removing a hotspot that is not registered sends nothing.
    if (!hotspots.Remove(object)) return;

    EventManager::Call_OnRegisterHotspot(object, false);
}

void StateHandler::Register(FollowSortingMap* object)
{
    followSortingMaps.Add(object);
    // Runs on a repeated registration too, unlike the follow-up work for navigation areas and
    // background cameras.
    object->UpdateSortingMap();
}

void StateHandler::Register(NavMeshBase* object)
{
    // Searching all scenes for colliders is costly, so it is done only for an area that is new to
    // the registry.
    if (navMeshBases.Add(object)) object->IgnoreNavMeshCollisions(engine::scenes.FindAll<engine::Collider3D>());
}

void StateHandler::Register(BackgroundCamera* object)
{
    if (backgroundCameras.Add(object)) object->UpdateRect();
}

void StateHandler::Register(ConstantID* object)
{
    // The object is dereferenced here, so it must not be null.
    constantIDManager.Register(*object);
}

void StateHandler::Unregister(ConstantID* object)
{
    constantIDManager.Unregister(*object);
}

void StateHandler::Unregister(const KickStarter* object)
{
    // Only the registered locator can clear the entry. If the next scene's locator has registered
    // before the old one goes, the new one stays and CanRun remains true.
    if (activeKickStarter == object) activeKickStarter = nullptr;
}

void StateHandler::IgnoreNavMeshCollisions()
{
    // Gathered once and shared by all areas, instead of one search for each.
    const std::vector<engine::Collider3D*> colliders = engine::scenes.FindAll<engine::Collider3D>();
    for (NavMeshBase* navMesh : navMeshBases)
        navMesh->IgnoreNavMeshCollisions(colliders);
}

void StateHandler::OnAddSubScene(SubScene* /*subScene*/)
{
    // A sub-scene can bring colliders that the registered areas have not seen, so all areas go
    // through the full set again.
    IgnoreNavMeshCollisions();
}

// --- Sound ---

void StateHandler::UpdateAllMaxVolumes()
{
    for (Sound* sound : sounds)
        sound->SetMaxVolume();
}

namespace
{

// Makes a soundtrack from a copy of the template's whole scene object, or without a template from
// a new object under the given name. The template itself is left unchanged.
template <class T>
T* CreateSoundtrack(const T* original, const char* name)
{
    if (original)
    {
        T* soundtrack = engine::scenes.Instantiate(original->Owner()).template GetComponent<T>();
        // Keeps the copy's source from playing by itself, whatever the template says.
        if (engine::AudioSource* source = soundtrack->audioSource()) source->playOnStart = false;
        return soundtrack;
    }
    engine::SceneObject& object = engine::scenes.CreateObject(name);
    // The source goes on first, so it is already there when the soundtrack component is added.
    object.AddComponent<engine::AudioSource>();
    return &object.AddComponent<T>();
}

} // namespace

Music* StateHandler::GetMusicEngine()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Made on first request and then kept. The template is read only at that moment, so a later
    // change to the setting does not affect a soundtrack that exists.
    if (!music) music = CreateSoundtrack<Music>(settings->musicTemplateOverride.Get(), "_Music");
    return music;
}

Ambience* StateHandler::GetAmbienceEngine()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!ambience) ambience = CreateSoundtrack<Ambience>(settings->ambienceTemplateOverride.Get(), "_Ambience");
    return ambience;
}

// --- Saving ---

void StateHandler::SaveMainData(MainData& mainData) const
{
    mainData.cursorIsOff = switches.cursorIsOff;
    mainData.inputIsOff = switches.inputIsOff;
    mainData.interactionIsOff = switches.interactionIsOff;
    mainData.menuIsOff = switches.menuIsOff;
    mainData.movementIsOff = switches.movementIsOff;
    mainData.cameraIsOff = switches.cameraIsOff;
    mainData.triggerIsOff = switches.triggerIsOff;
    mainData.playerIsOff = switches.playerIsOff;

    // Saving makes no soundtrack: one that was never requested writes nothing into the record.
    if (music) music->SaveMainData(mainData);
    if (ambience) ambience->SaveMainData(mainData);
    KickStarter::runtimeObjectives()->SaveGlobalObjectives(mainData);
}

void StateHandler::LoadMainData(const MainData& mainData)
{
    // Written directly, without the side effects of the setters. draggablesIsOff is not in the
    // record and keeps its current value.
    switches.cursorIsOff = mainData.cursorIsOff;
    switches.inputIsOff = mainData.inputIsOff;
    switches.interactionIsOff = mainData.interactionIsOff;
    switches.menuIsOff = mainData.menuIsOff;
    switches.movementIsOff = mainData.movementIsOff;
    switches.cameraIsOff = mainData.cameraIsOff;
    switches.triggerIsOff = mainData.triggerIsOff;
    switches.playerIsOff = mainData.playerIsOff;

    // Goes through the getters, unlike saving, so that a soundtrack exists to take over the saved
    // data even if none was requested in this session.
    GetMusicEngine()->LoadMainData(mainData);
    GetAmbienceEngine()->LoadMainData(mainData);
    KickStarter::runtimeObjectives()->AssignGlobalObjectives(mainData);
}

} // namespace Vel
