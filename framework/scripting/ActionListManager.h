#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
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
class SubScene;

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

    const std::vector<std::shared_ptr<ActiveList>>& ActiveLists() const { return activeLists; }

    // --- Runs ---

    /// The record of a list, or of a copy of an asset; none when it neither runs nor is remembered.
    std::shared_ptr<ActiveList> GetActiveList(const ActionList* list) const;
    void AddToList(ActionList* list, bool addToSkipQueue, int startIndex);
    void AddToList(std::shared_ptr<ActiveList> record);
    bool IsListRunning(const ActionList* list) const;
    bool IsListRegistered(const ActionList* list) const;
    void EndList(const ActionList* list);
    void KillAllLists();
    static void KillAll();
    void KillAllFromScene(int sceneIndex);
    void KillAllFromScene(const std::string& sceneName);

    void AssignResumeIndices(const ActionList* list, const std::vector<int>& indices);
    void Resume(ActionList* list, bool rerunPausedActions);

    // --- Whether the player can act ---

    bool IsGameplayBlocked(const Action* actionToIgnore = nullptr, bool showSaveDebug = false) const;
    /// Also those that the player doesn't wait for.
    bool AreAnyListsRunning() const;
    /// By a list that may run while a pause menu is open.
    bool IsGameplayBlockedAndUnfrozen() const;
    void SetActionPendingState(const NestedAwaitingActiveList& entry, bool state);
    bool IsNestedAwaiting(const std::shared_ptr<ActiveList>& record) const;

    // --- Skipping ---

    bool IsInSkippableCutscene() const;
    /// The player skips the cutscene.
    void EndCutscene();
    /// What lists that are skipped have left to do. It takes more than a moment only where a step must.
    void RunSkip();
    bool AreAnyListsSkipping() const;

    /// The lists that one cutscene is made of.
    bool HasSkipQueue() const;
    bool CanAddToSkipQueue(const ActionList* list, bool originalValue) const;
    /// Once the player can act, or at once.
    void ResetSkipVars(bool ignoreBlockCheck);
    void ResetSkippableData() { ResetSkipVars(true); }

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
    engine::RoutineRun autosave; ///< while one waits for scripts
    engine::RoutineRun skip;

    /// Those of the scene first, then those of assets.
    std::vector<std::shared_ptr<ActiveList>> AllLists() const;
    bool IsPending(const std::shared_ptr<ActiveList>& record) const;
    engine::Routine SkipOverFrames();
    static void StopSounds();
    static void FinishMoves();
    static void Uncover();

    static bool LeadsOn();
    void OnEndActionList(ActionList* list, ActionListAsset* asset, bool isSkipping);
    void AutosaveAfterScripts();
    engine::Routine AutosaveWhenPlayerCanAct();
    bool IsAnyScriptLeft() const;
};

} // namespace Vel
