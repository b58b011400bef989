/*
 * Declares a step that acts on a scene list or on an asset; listSource decides whether actionList
 * or actionListAsset counts. The fields named in REFLECT are its settings, while
 * _runtimeActionList and runtimeActionLists are working state that AssignValues and Pause fill
 * while the step is in use.
 */
#pragma once
#include "actions/ListSource.h"
#include "scripting/Action.h"

namespace Vel
{

class RuntimeActionList;

/// Pauses another list once its current steps have finished, or lets it go on.
class ActionPauseActionList : public Action
{
public:
    enum class PauseResume
    {
        Pause,
        Resume
    };

private:
    REFLECT(ActionPauseActionList, Action, pauseResume, listSource, actionList, constantID, parameterID,
            actionListAsset, rerunPausedActions)
    STEP(ActionList, "Pause or resume", "Pauses and resumes lists.")

public:
    PauseResume pauseResume = PauseResume::Pause;
    ListSource listSource = ListSource::InScene;
    engine::Ref<ActionList> actionList;
    int constantID = 0;
    // Serves both sources: AssignValues binds either the scene list or the asset with it.
    int parameterID = -1;
    engine::Ref<ActionListAsset> actionListAsset;
    bool rerunPausedActions = false; ///< runs the last steps again

    static std::shared_ptr<ActionPauseActionList> CreateNew_Pause(ActionList* actionList, bool waitUntilFinish = false);
    static std::shared_ptr<ActionPauseActionList> CreateNew_Pause(ActionListAsset* actionListAsset,
                                                                  bool waitUntilFinish = false);
    static std::shared_ptr<ActionPauseActionList> CreateNew_Resume(ActionList* actionList,
                                                                   bool rerunLastAction = false);
    static std::shared_ptr<ActionPauseActionList> CreateNew_Resume(ActionListAsset* actionListAsset,
                                                                   bool rerunLastAction = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    // True so that a skip still leaves the other list paused or resumed.
    bool RunNormallyWhenSkip() const override { return true; }

private:
    // The scene list that AssignValues resolved. Pause, Resume and IsStillRunning read this one
    // and not actionList, so a change to actionList has no effect on them until the values are
    // assigned again.
    engine::Ref<ActionList> _runtimeActionList;
    std::vector<engine::Ref<RuntimeActionList>> runtimeActionLists; ///< the asset's runs that this step pauses

    /// True when there is something to wait for.
    bool Pause();
    void Resume();
    bool IsStillRunning() const;
};
ENUM_NAMES(ActionPauseActionList::PauseResume, Pause, Resume)

} // namespace Vel
