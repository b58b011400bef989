#pragma once
#include "engine/core/Ref.h"
#include <string>
#include <vector>

namespace Vel
{

class ActionList;
class ActionListAsset;
class Conversation;
class RuntimeActionList;
class SubScene;

/// The record of one run of a list: while it runs, and while it is paused.
class ActiveList
{
public:
    engine::Ref<ActionList> actionList; ///< for an asset, the copy that runs
    engine::Ref<ActionListAsset> actionListAsset;
    int startIndex = 0;
    bool inSkipQueue = false; ///< belongs to the cutscene that runs
    bool isRunning = false;
    std::vector<int> resumeIndices; ///< the steps at which a paused run stopped
    engine::Ref<Conversation> conversationOnEnd;
    std::string parameterData; ///< when it was paused
    bool gamePausedWhenStarted = false;

    ActiveList();
    ActiveList(ActionList* list, bool inSkipQueue, int startIndex);

    bool IsRunning() const { return actionList && isRunning; }
    /// It runs, and the player waits for it.
    bool PausesGameplay() const;
    bool IsNecessary() const { return IsRunning() || !resumeIndices.empty(); }
    void ClearNecessity() { resumeIndices.clear(); }
    bool IsFor(const ActionList* list) const { return list && actionList == list; }
    bool IsFor(const ActionListAsset* asset) const { return asset && actionListAsset == asset; }
    /// Whether the list may go on while a pause menu is open.
    bool CanUnfreezePauseMenus() const;
    Conversation* GetConversationOnEnd() const { return conversationOnEnd; }

    /// Ends the run.
    void Reset(bool removeFromSkipQueue);
    /// And opens the conversation that is to follow, unless the run is only paused.
    void End();
    /// An asset goes on in a new copy.
    void Resume(RuntimeActionList* runtimeActionList, bool rerunPausedActions);
    void SetResumeIndices(const std::vector<int>& indices) { resumeIndices = indices; }
    void UpdateParameterData();

    /// A line in the status window, for a list that runs.
    void ShowGUI() const;

    /// Empty for a run that can't be saved: one that still runs, or belongs to another scene.
    std::string GetSaveData(const SubScene* subScene) const;
    /// Makes the record anew and hands it to its manager; nothing when its list isn't there.
    static void LoadData(const std::string& data, const SubScene* subScene);

private:
    bool IsIn(const SubScene* subScene) const;
};

} // namespace Vel
