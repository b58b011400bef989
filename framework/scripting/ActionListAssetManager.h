#pragma once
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
class RuntimeActionList;
enum class LoadingGame;

/// Knows every run of a list asset that goes on, is paused or may be skipped. Kept across scene loads.
class ActionListAssetManager : public engine::Component
{
    REFLECT(ActionListAssetManager, engine::Component)

public:
    const std::vector<std::shared_ptr<ActiveList>>& ActiveLists() const { return activeLists; }

    /// Ends the asset's other runs, unless it may run several times at once.
    void AddToList(RuntimeActionList* runtimeActionList, ActionListAsset* asset, bool addToSkipQueue, int startIndex,
                   bool removeMultipleInstances);
    void AddToList(std::shared_ptr<ActiveList> record);

    /// Of one run; none when it is forgotten.
    std::shared_ptr<ActiveList> GetActiveList(const ActionList* list) const;
    bool IsListRunning(const ActionListAsset* asset) const;
    int GetNumInstances(const ActionListAsset* asset) const;

    /// By a script that the player waits for.
    bool IsGameplayBlocked() const;

    /// Passes over the run that holds the given step. Returns how many records are gone.
    int EndAssetList(const ActionListAsset* asset, const Action* action = nullptr, bool forceEndAll = false);
    void EndAssetList(const RuntimeActionList* runtimeActionList);

    void AssignResumeIndices(const RuntimeActionList* runtimeActionList, const std::vector<int>& resumeIndices);
    /// Returns the runs that will pause.
    std::vector<RuntimeActionList*> Pause(const ActionListAsset* asset);
    void Resume(ActionListAsset* asset, bool rerunPausedActions);

    void PurgeLists();
    std::string GetSaveData();
    void LoadData(const std::string& data);

    void DrawStatus() const;

protected:
    void OnEnabled() override;

private:
    std::vector<std::shared_ptr<ActiveList>> activeLists;

    std::vector<RuntimeActionList*> GetRuns() const;
    void OnBeforeChangeScene(const std::string& nextSceneName);
    void OnAfterChangeScene(LoadingGame loadingGame);
};

} // namespace Vel
