/*
 * Starts one list, of the scene or of an asset, when its scene opens. OnEnabled listens to three
 * events, for a scene that starts, a sub-scene that is added, and a game that goes on after
 * loading or a switch of player. Each handler checks the options that concern it and ends in
 * RunActionLists, which sets parameters first and then runs or skips the list. The handlers divide
 * the cases between them, so a change to one condition can make a list run twice or not at all.
 */
#include "scripting/ActionListStarter.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::ActionListStarter)

namespace Vel
{

// --- When ---

void ActionListStarter::OnEnabled()
{
    Listen(EventManager::OnStartScene, &ActionListStarter::OnStartScene);
    Listen(EventManager::OnAfterChangeScene, &ActionListStarter::OnAfterChangeScene);
    Listen(EventManager::OnAddSubScene, &ActionListStarter::OnAddSubScene);
}

void ActionListStarter::OnStartScene()
{
    // A sub-scene has started when it was added.
    if (runOnStart && EngineVersionHandler::ObjectIsInActiveScene(&Owner(), true)) RunActionLists();
}

void ActionListStarter::OnAfterChangeScene(LoadingGame loadingGame)
{
    // A scene that opens anew is left to runOnStart, in the other two handlers.
    if (loadingGame == LoadingGame::No || !runOnLoad) return;

    const SettingsManager* settings = KickStarter::settingsManager();
    // Where players can't be switched, sceneLoadCondition is ignored and every load counts.
    if (settings->playerSwitching == PlayerSwitching::Allow)
    {
        const bool isSwitching = loadingGame == LoadingGame::JustSwitchingPlayer;
        if (sceneLoadCondition == SceneLoadCondition::DueToSwitchingPlayer && !isSwitching) return;
        if (sceneLoadCondition == SceneLoadCondition::DueToLoadingSave && isSwitching) return;
    }
    RunActionLists();
}

void ActionListStarter::OnAddSubScene(SubScene* subScene)
{
    // The event tells of any sub-scene, and only the one that holds this object matters.
    if (subScene->GetScene() != GetScene()) return;

    // One that comes back with a saved game or another player hears OnAfterChangeScene, once all is restored.
    const SaveSystem* saves = KickStarter::saveSystem();
    const bool comesBack = saves->IsLoadUnderWay() && !saves->HasSceneBegun();
    if (runOnStart && !comesBack) RunActionLists();
}

// --- What ---

void ActionListStarter::RunActionLists()
{
    if (actionListSource == ActionListSource::InScene)
    {
        if (!actionList) return;

        if (setParameters) AssignParameterValues(*actionList);
        // A list that can't be skipped runs as usual, even with runInstantly.
        if (runInstantly && actionList->IsSkippable()) actionList->Skip();
        else actionList->Interact();
        return;
    }
    if (!actionListAsset) return;

    if (!setParameters || !runMultipleTimes)
    {
        if (setParameters) AssignParameterValues(*actionListAsset);
        return RunAsset();
    }
    // The runs below start one after the other without waiting, so the asset must allow several at
    // a time.
    if (!actionListAsset->canRunMultipleInstances)
    {
        VelDebug::LogWarning("Cannot set run multiple parameter configurations because the ActionList asset '" +
                                 actionListAsset->name + "' has 'Can run multiple instances?' unchecked.",
                             this);
        return;
    }
    // The bound is inclusive, so there is one run more than there are entries: two entries give
    // the runs 0, 1 and 2, and none gives run 0 alone.
    for (int runIndex = 0; runIndex <= std::ssize(successiveGUIData); ++runIndex)
    {
        // The values go into the asset itself and the next turn overwrites them, so each run must
        // start before that.
        AssignParameterValues(*actionListAsset, runIndex);
        RunAsset();
    }
}

void ActionListStarter::RunAsset()
{
    if (runInstantly && actionListAsset->IsSkippable()) AdvGame::SkipActionListAsset(actionListAsset);
    else actionListAsset->Interact();
}

std::vector<ActionListAsset*> ActionListStarter::GetReferencedActionListAssets() const
{
    std::vector<ActionListAsset*> assets = SetParametersBase::GetReferencedActionListAssets();
    if (actionListSource == ActionListSource::AssetFile && actionListAsset) assets.push_back(actionListAsset);
    return assets;
}

} // namespace Vel
