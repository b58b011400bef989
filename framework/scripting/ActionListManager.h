#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class Action;
class ActionList;
class ActionListAsset;
class ActiveList;
class Conversation;
class GVar;
class SubScene;
enum class GameState;

/// Knows every script of the scene that runs, is paused or may be skipped. With the records of the running assets it
/// tells whether the player can act, and it skips cutscenes.
class ActionListManager : public engine::Component
{
    REFLECT(ActionListManager, engine::Component)

public:
    /// A list that waits for another one, which waits for a conversation: meanwhile the player can act.
    struct NestedAwaitingActiveList
    {
        std::shared_ptr<ActiveList> activeList; ///< that of the list that waits
        engine::Ref<Conversation> conversation;
        engine::Ref<ActionList> actionList; ///< the list that the conversation returns to

        bool operator==(const NestedAwaitingActiveList& other) const;
    };

    bool ignoreNextConversationSkip = false; ///< for the step that opens conversations

    const std::vector<std::shared_ptr<ActiveList>>& ActiveLists() const { return activeLists; }

    // --- Runs ---

    /// The record of a list, or of a copy of an asset; none when it neither runs nor is remembered.
    std::shared_ptr<ActiveList> GetActiveList(const ActionList* list) const;
    void AddToList(ActionList* list, bool addToSkipQueue, int startIndex);
    void AddToList(std::shared_ptr<ActiveList> record);
    bool IsListRunning(const ActionList* list) const;
    bool IsListRegistered(const ActionList* list) const;
    void EndList(const ActionList* list);
    void EndList(std::shared_ptr<ActiveList> record);
    void KillAllLists();
    static void KillAll();
    void KillAllFromScene(int sceneIndex);
    void KillAllFromScene(const std::string& sceneName);

    void AssignResumeIndices(const ActionList* list, const std::vector<int>& indices);
    void Resume(ActionList* list, bool rerunPausedActions);

    // --- Whether the player can act ---

    bool IsGameplayBlocked(const Action* actionToIgnore = nullptr, bool showSaveDebug = false) const;
    /// By a list that may run while a pause menu is open.
    bool IsGameplayBlockedAndUnfrozen() const;
    void SetActionPendingState(const NestedAwaitingActiveList& entry, bool state);
    bool IsNestedAwaiting(const std::shared_ptr<ActiveList>& record) const;

    // --- Skipping ---

    bool IsInSkippableCutscene() const;
    /// The player skips the cutscene.
    void EndCutscene();
    bool CanAddToSkipQueue(const ActionList* list, bool originalValue);
    /// The record of a run that begins.
    std::shared_ptr<ActiveList> CreateRecord(ActionList* list, bool addToSkipQueue, int startIndex);
    bool CanResetSkipVars(const ActionList* list) const;
    bool HasSkipQueue() const;
    bool AreAnyListsSkipping() const;
    void ResetSkipVars(bool ignoreBlockCheck);
    void ResetSkippableData() { ResetSkipVars(true); }
    /// Skipping the cutscene removes the object.
    void RegisterCutsceneSpawnedObject(engine::SceneObject* object);
    /// A step of the list is about to change the variable. Skipping the cutscene begins with the value that it has now,
    /// so that nothing is added twice.
    void RegisterCutsceneVariable(GVar* variable, const ActionList* list);

    // --- Saving: the paused lists of the scene, or of a sub-scene ---

    std::string GetSaveData(const SubScene* subScene);
    void LoadData(const std::string& data, const SubScene* subScene);
    /// Forgets what has ended, and saves the game when a list asked for it.
    void PurgeLists();

    void DrawStatus() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<std::shared_ptr<ActiveList>> activeLists;
    std::vector<NestedAwaitingActiveList> nestedAwaitingActiveLists;
    std::deque<std::shared_ptr<ActiveList>> listsToSkip; ///< what is left of the cutscene that is being skipped
    std::vector<engine::Ref<engine::SceneObject>> skippableCutsceneSpawnedObjects;
    std::vector<engine::Ref<GVar>> skippableCutsceneVariables;
    bool saveAfterCutscene = false;
    int playerIDOnStartQueue = 0;
    bool noPlayerOnStartQueue = false;
    engine::RoutineRun endCutscene;

    /// Those of the scene first, then those of assets.
    std::vector<std::shared_ptr<ActiveList>> AllLists() const;
    bool IsSkipQueueOpen() const;
    const std::vector<std::shared_ptr<ActiveList>>& ListsWith(const ActionList* list) const;
    bool IsPending(const std::shared_ptr<ActiveList>& record) const;
    engine::Routine EndCutsceneCo();
    engine::Routine ReturnToQueuePlayer();
    void StopSounds() const;

    void OnEndActionList(ActionList* list, ActionListAsset* asset, bool isSkipping);
    void OnEnterGameState(GameState gameState);
};

} // namespace Vel
