/*
 * Opens or closes an additional scene and holds the list up until the engine reports that this is
 * done. The first call of Run hooks the engine's notices and sends the request; later calls only
 * poll awaitingCallback, which the handlers clear. The hooks must be in place before the request,
 * or an early notice would be missed. The wait is limited, so a notice that fails to come can't
 * block the list for good.
 */
#include "actions/scene/ActionSceneAdd.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/SubScene.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionSceneAdd)

namespace Vel
{

// --- Making steps ---

std::shared_ptr<ActionSceneAdd> ActionSceneAdd::CreateNew_Add(int newSceneIndex, bool runCutsceneOnStart)
{
    const auto step = Action::CreateNew<ActionSceneAdd>();
    step->sceneNumber = newSceneIndex;
    step->runCutsceneOnStart = runCutsceneOnStart;
    return step;
}

std::shared_ptr<ActionSceneAdd> ActionSceneAdd::CreateNew_Add(const std::string& newSceneName, bool runCutsceneOnStart)
{
    // The number -1 only fills the place, as the choice by name makes Run ignore it.
    const auto step = CreateNew_Add(-1, runCutsceneOnStart);
    step->chooseSceneBy = ChooseSceneBy::Name;
    step->sceneName = newSceneName;
    return step;
}

std::shared_ptr<ActionSceneAdd> ActionSceneAdd::CreateNew_Remove(int removeSceneIndex)
{
    // Shares the setup of an added scene; the cutscene flag is off because closing plays none.
    const auto step = CreateNew_Add(removeSceneIndex, false);
    step->sceneAddRemove = SceneAddRemove::Remove;
    return step;
}

std::shared_ptr<ActionSceneAdd> ActionSceneAdd::CreateNew_Remove(const std::string& removeSceneName)
{
    const auto step = CreateNew_Add(removeSceneName, false);
    step->sceneAddRemove = SceneAddRemove::Remove;
    return step;
}

// --- Running ---

void ActionSceneAdd::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(sceneNumber, sceneNumberParameterID);
    bind(sceneName, sceneNameParameterID);
}

float ActionSceneAdd::Run()
{
    // A step that is already running has sent its request, so it only waits here and must not send
    // it again.
    if (isRunning)
    {
        // The count starts at 0 and rises before the test, so polls 1 to 49 wait and the 50th
        // gives up. With the pause from the first call that makes at most 50 pauses.
        if (awaitingCallback && ++numIterations <= maxIterations) return defaultPauseTime;

        // After a notice the handler has already unhooked the step; when time runs out, this is
        // what does it.
        RemoveEventHooks();
        isRunning = false;
        return 0;
    }

    const SceneSettings* settings = KickStarter::sceneSettings();
    if (settings && settings->OverridesCameraPerspective())
    {
        // Only reports the conflict. The scene is still added or removed.
        LogError("The current scene overrides the default camera perspective - this feature should not be used in "
                 "conjunction with multiple-open scenes.");
    }

    const SceneChanger* changer = KickStarter::sceneChanger();
    numIterations = 0;
    // Also resets awaitingCallback, so it must come before UpdateScene, which sets it.
    AddEventHooks();
    const bool isByName = chooseSceneBy == ChooseSceneBy::Name;
    if (SceneInfo::ScenesGoByName())
    {
        const std::string name = isByName ? sceneName : changer->IndexToName(sceneNumber);
        if (!name.empty()) UpdateScene(name);
    }
    else
    {
        // A scene that isn't found gives a negative index here, or an empty name above. No request
        // is sent then, and the step ends at once.
        const int index = isByName ? changer->NameToIndex(sceneName) : sceneNumber;
        if (index >= 0) UpdateScene(index);
    }

    // False if nothing was requested, the scene was already open, or the notice came during the
    // request itself.
    isRunning = awaitingCallback;
    if (isRunning) return defaultPauseTime;
    RemoveEventHooks();
    return 0;
}

// Sends the request if that hasn't happened yet, then has the engine finish its additive
// operations now instead of polling for them.
void ActionSceneAdd::Skip()
{
    if (!isRunning) Run();
    if (awaitingCallback) engine::scenes.FinishAdditiveOperations();
}

template <class Scene>
void ActionSceneAdd::UpdateScene(const Scene& scene)
{
    SceneChanger& changer = *KickStarter::sceneChanger();
    // Set before the request, since a notice may arrive within the call. Set afterwards, it would
    // undo what the handler cleared.
    awaitingCallback = true;
    if (sceneAddRemove == SceneAddRemove::Remove)
    {
        changer.RemoveScene(scene);
        return;
    }
    if (changer.AddSubScene(scene)) return;

    // No load was started, so no notice is to be expected. If the scene is already open, its
    // cutscene can only be started from here, and both flags are needed for that.
    awaitingCallback = false;
    const SubScene* open = changer.GetSubScene(scene);
    if (open && runCutsceneIfAlreadyOpen && runCutsceneOnStart) PlayStartCutscene(open->SceneSettings());
}

void ActionSceneAdd::PlayStartCutscene(SceneSettings* sceneSettings)
{
    // A scene without settings has no start list to play.
    if (sceneSettings) sceneSettings->PlayStartList();
}

// --- The engine's notices ---

void ActionSceneAdd::AddEventHooks()
{
    // Unhooking first keeps a step that runs again from being hooked twice.
    RemoveEventHooks();
    awaitingCallback = false;
    engine::scenes.loaded.Add(this, &ActionSceneAdd::OnSceneLoaded);
    engine::scenes.unloaded.Add(this, &ActionSceneAdd::OnSceneUnloaded);
}

void ActionSceneAdd::RemoveEventHooks()
{
    engine::scenes.loaded.Remove(this, &ActionSceneAdd::OnSceneLoaded);
    engine::scenes.unloaded.Remove(this, &ActionSceneAdd::OnSceneUnloaded);
}

void ActionSceneAdd::OnSceneLoaded(engine::Scene& scene)
{
    // Both handlers are hooked whatever the step does, so each one ignores notices that don't fit
    // its action.
    if (sceneAddRemove != SceneAddRemove::Add) return;

    // Also when the list was skipped, and the step isn't asked again.
    RemoveEventHooks();
    awaitingCallback = false;
    for (const SubScene* subScene : KickStarter::sceneChanger()->SubScenes())
    {
        // Compares addresses, so the match is the very scene that was loaded, not another one with
        // the same name.
        if (subScene->GetScene() != &scene) continue;
        if (runCutsceneOnStart) PlayStartCutscene(subScene->SceneSettings());
        return;
    }
    LogWarning("No SubScene component was found for the scene " +
               (SceneInfo::ScenesGoByName() ? "'" + scene.name + "'" : std::to_string(scene.GetBuildIndex())) +
               ". A scene without an engine object needs one that is set to initialise itself.");
}

void ActionSceneAdd::OnSceneUnloaded(const std::string& /*name*/, int /*buildIndex*/)
{
    if (sceneAddRemove != SceneAddRemove::Remove) return;

    RemoveEventHooks();
    awaitingCallback = false;
}

} // namespace Vel
