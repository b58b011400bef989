#include "events/EventManager.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/FileAccessState.h"

REGISTER_TYPE(Vel::EventManager)

namespace Vel
{

#define EVENT(name, Handler) engine::Event<EventManager::Handler> EventManager::name;
#include "events/EventTable.inc"
#undef EVENT

void EventManager::OnEnabled()
{
    if (const SettingsManager* settings = KickStarter::settingsManager()) EventBase::ListenAll(settings->events, true);
}

void EventManager::OnDisabled()
{
    if (const SettingsManager* settings = KickStarter::settingsManager()) EventBase::ListenAll(settings->events, false);
}

// --- Game ---

void EventManager::Call_OnChangeGameState(GameState oldGameState, GameState newGameState)
{
    OnExitGameState(oldGameState);
    OnEnterGameState(newGameState);
}

// --- Triggers, variables, timers and text tokens ---

void EventManager::Call_OnRunTrigger(Vel_Trigger* trigger, engine::SceneObject* collidingObject)
{
    if (!IsThere(trigger)) return;

    OnRunTrigger(trigger, collidingObject);
}

void EventManager::Call_OnTeleport(engine::SceneObject* object)
{
    if (!IsThere(object)) return;

    OnTeleport(object);
}

void EventManager::Call_OnVariableChange(GVar* variable)
{
    OnVariableChange(variable);
}

void EventManager::Call_OnDownloadVariable(GVar* variable, Variables* variables)
{
    OnDownloadVariable(variable, variables);
}

void EventManager::Call_OnUploadVariable(GVar* variable, Variables* variables)
{
    OnUploadVariable(variable, variables);
}

void EventManager::Call_OnTimerStart(Timer* timer)
{
    OnTimerStart(timer);
}

void EventManager::Call_OnTimerUpdate(Timer* timer)
{
    OnTimerUpdate(timer);
}

void EventManager::Call_OnTimerComplete(Timer* timer)
{
    OnTimerComplete(timer);
}

std::string EventManager::Call_OnRequestTextTokenReplacement(const std::string& tokenKey, const std::string& tokenValue)
{
    return OnRequestTextTokenReplacement(tokenKey, tokenValue);
}

// --- Scenes and the kernel ---

void EventManager::Call_OnInitialiseScene()
{
    OnInitialiseScene();
}

void EventManager::Call_OnBeginGame()
{
    OnBeginGame();
}

void EventManager::Call_OnStartScene()
{
    OnStartScene();
}

void EventManager::Call_OnAfterChangeScene(LoadingGame loadingGame)
{
    OnAfterChangeScene(loadingGame);
}

void EventManager::Call_OnBeforeChangeScene(const std::string& nextSceneName)
{
    OnBeforeChangeScene(nextSceneName);
}

void EventManager::Call_OnDelayChangeScene(SceneInfo* sceneInfo, const std::function<void()>& callback)
{
    // With handlers the change waits until one of them calls back.
    if (OnDelayChangeScene.HasHandlers()) OnDelayChangeScene(sceneInfo, callback);
    else callback();
}

void EventManager::Call_OnAwaitSceneActivation(const std::string& nextSceneName)
{
    OnAwaitSceneActivation(nextSceneName);
}

void EventManager::Call_OnCompleteScenePreload(const std::string& preloadedSceneName)
{
    OnCompleteScenePreload(preloadedSceneName);
}

void EventManager::Call_OnAddSubScene(SubScene* subScene)
{
    OnAddSubScene(subScene);
}

void EventManager::Call_OnManuallySwitchVel(bool turnOn)
{
    (turnOn ? OnManuallyTurnVelOn : OnManuallyTurnVelOff)();
}

void EventManager::Call_OnRestartGame()
{
    OnRestartGame();
}

void EventManager::Call_OnSetPlayer(Player* player)
{
    if (!IsThere(player)) return;

    OnSetPlayer(player);
}

std::string EventManager::Call_OnDebugLog(std::string message, DebugLogType debugLogType, const engine::Object* context,
                                          bool isDisplayed)
{
    if (!OnDebugLog.HasHandlers()) return message;

    return OnDebugLog(message, debugLogType, context, isDisplayed);
}

// --- Action lists, quick-time events and active inputs ---

void EventManager::Call_OnBeginActionList(ActionList* actionList, ActionListAsset* actionListAsset, int startingIndex,
                                          bool isSkipping)
{
    OnBeginActionList(actionList, actionListAsset, startingIndex, isSkipping);
}

void EventManager::Call_OnEndActionList(ActionList* actionList, ActionListAsset* actionListAsset, bool isSkipping)
{
    OnEndActionList(actionList, actionListAsset, isSkipping);
}

void EventManager::Call_OnPauseActionList(ActionList* actionList)
{
    OnPauseActionList(actionList);
}

void EventManager::Call_OnResumeActionList(ActionList* actionList)
{
    OnResumeActionList(actionList);
}

void EventManager::Call_OnSkipCutscene()
{
    OnSkipCutscene();
}

void EventManager::Call_OnQTEBegin(QTEType qteType, const std::string& inputName, float duration)
{
    OnQTEBegin(qteType, inputName, duration);
}

void EventManager::Call_OnQTEEnd(QTEType qteType, bool wasWon)
{
    (wasWon ? OnQTEWin : OnQTELose)(qteType);
}

void EventManager::Call_OnActiveInputFire(ActiveInput* activeInput)
{
    OnActiveInputFire(activeInput);
}

// --- Saving, loading and profiles ---

void EventManager::Call_OnSave(FileAccessState fileAccessState, int saveID, SaveFile* saveFile)
{
    switch (fileAccessState)
    {
    case FileAccessState::Before: OnBeforeSaving(saveID); break;
    case FileAccessState::After: OnFinishSaving(saveFile); break;
    case FileAccessState::Fail: OnFailSaving(saveID); break;
    }
}

void EventManager::Call_OnLoad(FileAccessState fileAccessState, int saveID, SaveFile* saveFile)
{
    switch (fileAccessState)
    {
    case FileAccessState::Before: OnBeforeLoading(saveFile); break;
    case FileAccessState::After: OnFinishLoading(saveID); break;
    case FileAccessState::Fail: OnFailLoading(saveID); break;
    }
}

void EventManager::Call_OnImport(FileAccessState fileAccessState)
{
    switch (fileAccessState)
    {
    case FileAccessState::Before: OnBeforeImporting(); break;
    case FileAccessState::After: OnFinishImporting(); break;
    case FileAccessState::Fail: OnFailImporting(); break;
    }
}

void EventManager::Call_OnSwitchProfile(int profileID)
{
    OnSwitchProfile(profileID);
}

void EventManager::Call_OnPrepareSaveThread(SaveFile* saveFile)
{
    OnPrepareSaveThread(saveFile);
}

} // namespace Vel
