/*
 * Carries a change of scene from the choice of its way to the moment the next scene may open. The
 * settings pick a loading scene, a load in the background or a direct one, and each runs as a
 * routine that awaits the listeners before it opens the next scene. Loads are held back, brought
 * to 0.9 of their progress and then released. Preloading starts such a load early and leaves it
 * held until a background change to the same scene releases it. The routines share `isLoading` and
 * `loadingProgress`, which `OnActiveSceneChanged` clears.
 */
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "events/EventManager.h"
#include "kernel/FindScene.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/LoadingMenuDisabler.h"

namespace Vel
{

// --- The ways into the next scene ---

bool SceneChanger::LoadLevel(const SceneInfo& next, bool forceReload, bool doOverlay)
{
    // Noted before a load begins, since later the current scene may be the loading scene or
    // already the next one.
    previousGlobalSceneIndex = CurrentSceneIndex();
    previousGlobalSceneName = CurrentSceneName();

    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->useLoadingScreen) return LoadByLoadingScene(next, doOverlay);

    // A forced reload goes the direct way even with asynchronous loading on, because only
    // `LoadDirectly` passes `forceReload` on.
    const bool inBackground = settings->useAsyncLoading && !forceReload;
    StartRoutine(inBackground ? LoadInBackground(next, doOverlay) : LoadDirectly(next, forceReload, doOverlay));
    return true;
}

// The scene comes by value, as in the other routines here: a routine goes on after its caller has
// returned, when a reference could point to nothing.
engine::Routine SceneChanger::LoadDirectly(SceneInfo next, bool forceReload, bool doOverlay)
{
    isLoading = true;
    co_await engine::EndOfFrame();
    co_await AwaitListeners(next);
    co_await OpenWithoutDelay(next, forceReload, doOverlay);
}

engine::Routine SceneChanger::LoadInBackground(SceneInfo next, bool doOverlay)
{
    isLoading = true;
    loadingProgress = 0;
    co_await AwaitListeners(next);

    // Without a matching preload the load starts only now, and with no added delay.
    if (!preloadAsync || !IsPreloaded(next))
    {
        co_await OpenWhenLoaded(next, doOverlay, 0);
        co_return;
    }
    // The copy keeps the operation alive while this routine is suspended, even if `DropPreload`
    // resets the member meanwhile.
    const std::shared_ptr<engine::SceneOperation> operation = preloadAsync;
    operation->allowActivation = true;
    while (!operation->IsDone())
    {
        loadingProgress = operation->GetProgress();
        co_await engine::NextFrame();
    }
}

bool SceneChanger::LoadByLoadingScene(const SceneInfo& next, bool doOverlay)
{
    if (preloadScene)
    {
        VelDebug::LogWarning("Cannot use preloaded scene " + preloadScene->Filename() +
                             " because the loading scene overrides it - discarding preloaded data.");
        DropPreload();
    }
    // An unknown scene must not leave the player in the loading scene.
    const std::optional<SceneInfo> loadingScene = GetLoadingScene(next);
    if (!loadingScene || !FindScene(next.Filename()))
    {
        StayInScene();
        return false;
    }
    isLoading = true;
    loadingProgress = 0;
    StartRoutine(LoadByLoadingScene(*loadingScene, next, doOverlay));
    return true;
}

std::optional<SceneInfo> SceneChanger::GetLoadingScene(const SceneInfo& next) const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool isNamed = settings.loadingSceneIs == ChooseSceneBy::Name;
    // A scene known only by its name gets a loading scene that is known by name too. Otherwise the
    // number is used, and a named loading scene is first turned into its number.
    if (next.BuildIndex() < 0)
        return GetSceneInfo(isNamed ? settings.loadingSceneName : IndexToName(settings.loadingScene));

    return GetSceneInfo(isNamed ? NameToIndex(settings.loadingSceneName) : settings.loadingScene);
}

engine::Routine SceneChanger::LoadByLoadingScene(SceneInfo loadingScene, SceneInfo next, bool doOverlay)
{
    // Forced, so that a loading scene that is already active is opened anew instead of being
    // refused.
    if (!loadingScene.Open(true))
    {
        StayInScene();
        co_return;
    }
    // The loading scene is there, but the change goes on.
    isLoading = true;
    co_await engine::NextFrame();

    // Out of sight, since the player may be kept across scenes.
    hiddenPlayer = KickStarter::player();
    // The place is kept before the player is moved 10000 units down, so that it can be put back
    // there.
    if (hiddenPlayer)
    {
        placeOfHiddenPlayer = hiddenPlayer->GetTransform().GetPosition();
        hiddenPlayer->Teleport(placeOfHiddenPlayer - 10000 * engine::Vector3::Up, false);
    }
    if (!engine::scenes.FindFirst<LoadingMenuDisabler>())
        engine::scenes.CreateObject("LoadingMenuDisabler").AddComponent<LoadingMenuDisabler>();

    co_await AwaitListeners(next);

    const SettingsManager* settings = KickStarter::settingsManager();
    // Only the asynchronous way uses the loading delay and the overlay.
    if (settings->useAsyncLoading) co_await OpenWhenLoaded(next, doOverlay, settings->loadingDelay);
    else co_await OpenWithoutDelay(next, false, false);
}

// --- What they share ---

engine::Routine SceneChanger::AwaitListeners(SceneInfo next)
{
    // Set before the event is sent, because a listener may call back at once. Set afterwards, it
    // would undo that answer and the wait below would not end.
    isAwaitingExternalCallback = true;
    // Listeners get a pointer to this routine's own copy of the scene, which is gone once the
    // routine has ended. The callback may come later than that, so it checks that the scene
    // changer still exists.
    EventManager::Call_OnDelayChangeScene(&next,
                                          [self = engine::Ref<SceneChanger>(this)]
                                          {
                                              if (self) self->ExternalCallback();
                                          });
    co_await engine::Until([this] { return !isAwaitingExternalCallback; });
}

/// At once, but for the pictures that must be read first: the game goes on until they are there.
engine::Routine SceneChanger::OpenWithoutDelay(SceneInfo next, bool forceReload, bool doOverlay)
{
    // None comes back when loading fails, but also when the scene is active already and needn't be
    // reloaded. Both end in `StayInScene`.
    const std::shared_ptr<engine::SceneOperation> operation = next.Prepare(forceReload);
    while (operation && operation->GetProgress() < 0.9f)
        co_await engine::NextFrame();

    MainCamera* camera = KickStarter::mainCamera();
    // Taken before the activation is allowed, while the old scene can still be seen.
    if (camera && doOverlay) camera->TakeOverlayScreenshot();
    if (operation) operation->allowActivation = true;
    else StayInScene();
}

/// Waits the delay, in real time, both before the scene loads and before it opens.
engine::Routine SceneChanger::OpenWhenLoaded(SceneInfo next, bool doOverlay, float delay)
{
    // The same delay follows again before the opening: 0.5 adds at least one second to the time
    // that loading takes.
    if (delay > 0) co_await engine::RealSeconds(delay);

    const std::shared_ptr<engine::SceneOperation> operation = next.OpenAsync(engine::LoadMode::Single);
    if (!operation)
    {
        StayInScene();
        co_return;
    }
    // Held back before the first wait, so that the scene can't open ahead of the screenshot, the
    // manual activation and the second delay.
    operation->allowActivation = false;
    co_await AwaitLoaded(operation);

    if (doOverlay)
    {
        co_await engine::EndOfFrame();
        if (MainCamera* camera = KickStarter::mainCamera()) camera->TakeOverlayScreenshot();
    }
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->manualSceneActivation) co_await AwaitActivation(next);

    if (delay > 0) co_await engine::RealSeconds(delay);
    co_await engine::EndOfFrame();
    operation->allowActivation = true;
}

engine::Routine SceneChanger::AwaitLoaded(std::shared_ptr<engine::SceneOperation> operation)
{
    // A load that is held back counts as complete from 0.9 on. The progress shown to others then
    // jumps to 1, for example from 0.85.
    while (operation->GetProgress() < 0.9f)
    {
        loadingProgress = operation->GetProgress();
        co_await engine::NextFrame();
    }
    loadingProgress = 1;
}

engine::Routine SceneChanger::AwaitActivation(SceneInfo next)
{
    // Cleared before the event, so that an earlier call of `ActivateLoadedScene` doesn't count,
    // while a listener may still make that call from within the event.
    completeSceneActivation = false;
    EventManager::Call_OnAwaitSceneActivation(next.Filename());
    co_await engine::Until([this] { return completeSceneActivation; });
    completeSceneActivation = false;
}

float SceneChanger::GetLoadingProgress() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->useAsyncLoading) return loadingProgress;

    VelDebug::LogWarning(
        "Cannot get the loading progress because asynchronous loading is not enabled in the Settings Manager.");
    return 0;
}

// --- Loading ahead ---

void SceneChanger::PreloadScene(int nextSceneIndex)
{
    if (nextSceneIndex < 0) return;

    if (const std::optional<SceneInfo> scene = GetSceneInfo(nextSceneIndex)) StartPreload(*scene);
}

void SceneChanger::PreloadScene(const std::string& nextSceneName)
{
    if (!nextSceneName.empty()) StartPreload(GetSceneInfo(nextSceneName));
}

void SceneChanger::StartPreload(const SceneInfo& scene)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->loadScenesFromAddressable && SceneInfo::ScenesGoByName())
    {
        VelDebug::LogWarning("Cannot preload scenes when they are loaded as addressable assets.");
        return;
    }
    if (IsPreloaded(scene))
    {
        const std::string label = scene.BuildIndex() < 0 ? scene.Filename() : std::to_string(scene.BuildIndex());
        VelDebug::Log("Skipping preload of scene '" + label + "' - already preloaded.");
        return;
    }
    // Only one preload runs at a time: a newer request ends the routine of the one before.
    preloadRoutine.Stop();
    preloadRoutine = StartRoutine(Preload(scene));
}

engine::Routine SceneChanger::Preload(SceneInfo scene)
{
    // A change that is under way comes first, as both would write to `loadingProgress`.
    co_await engine::Until([this] { return !isLoading; });

    loadingProgress = 0;
    preloadAsync = scene.OpenAsync(engine::LoadMode::Single);
    // If the load can't start, the scene noted by an earlier preload is forgotten too, so that
    // `IsPreloaded` doesn't match it without an operation.
    if (!preloadAsync)
    {
        preloadScene.reset();
        co_return;
    }
    preloadAsync->allowActivation = false;
    preloadScene = scene;
    co_await AwaitLoaded(preloadAsync);

    EventManager::Call_OnCompleteScenePreload(scene.Filename());
}

bool SceneChanger::IsPreloaded(const SceneInfo& scene) const
{
    // Compared by file name alone, so a scene preloaded by its number is also recognised when the
    // change asks for it by name.
    return preloadScene && preloadScene->Filename() == scene.Filename();
}

void SceneChanger::DropPreload()
{
    // Stopped first, so that the routine can't go on to announce a preload that has been dropped.
    preloadRoutine.Stop();
    preloadScene.reset();
    // A load that is held back and that nobody wants any more is given up.
    preloadAsync.reset();
}

} // namespace Vel
