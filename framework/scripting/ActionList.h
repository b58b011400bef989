#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "scripting/ActionListSource.h"
#include "scripting/ActionListType.h"
#include "scripting/ActionParameter.h"
#include "scripting/ScriptBranch.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vel
{

class Action;
class ActionEnd;
class ActionListAsset;
class ActiveList;
class Conversation;

/// A script in a scene: steps that run one after another, side by side where one has several outputs at once.
/// Steps that don't wait are done when the call that started them returns. A step may start, stop or skip any list,
/// its own too. What has begun goes on when the list's object is deactivated.
class ActionList : public engine::Component
{
    REFLECT(ActionList, engine::Component, actions, isSkippable, triggerTime, autosaveAfter, actionListType,
            conversation, assetFile, source, unfreezePauseMenus, useParameters, parameters, tagID, syncParamValues)

public:
    static constexpr std::string_view parameterSeparator = "{PARAM_SEP}";

    std::vector<std::shared_ptr<Action>> actions; ///< some may be none
    bool isSkippable = true;
    float triggerTime = 0; ///< seconds before it starts, unless it starts in the middle
    bool autosaveAfter = false;
    ActionListType actionListType = ActionListType::PauseGameplay;
    engine::Ref<Conversation> conversation; ///< opens when the list ends
    engine::Ref<ActionListAsset> assetFile; ///< whose steps it runs, with the source AssetFile
    ActionListSource source = ActionListSource::InScene;
    bool unfreezePauseMenus = true;
    bool useParameters = false;
    ActionParameters parameters; ///< unless they are the asset's; see `GetParameters`
    int tagID = 0;
    bool syncParamValues = true; ///< the parameters are those of the asset, rather than a copy

    // --- Running ---

    /// Starts over when it runs already.
    virtual void Interact();
    void Interact(int index, bool addToSkipQueue);
    void RunFromIndex(int index) { Interact(index, true); }
    /// After something else: also while its object is hidden.
    void GoOnFrom(int index);
    /// Brings about at once what the list would have done: from where it stands, when it runs already.
    void Skip() { Skip(0); }
    void Skip(int index);
    /// For a skip that goes on with `ActionListManager::RunSkip`. Nothing while the list doesn't run.
    void SkipRest();
    virtual void Kill();

    /// Ends the run once the steps that run have finished; the list manager keeps the place.
    void Pause();
    /// From those steps, or from what follows them. Without any it starts over.
    void Resume(int startIndex, const std::vector<int>& resumeIndices, const std::string& parameterData,
                bool rerunPreviousAction);

    /// Stops everything and returns the steps to their initial state.
    void ResetList();
    /// Forgets which outputs the steps took.
    void ResetSkips();

    bool IsSkippable() const { return isSkippable && actionListType == ActionListType::PauseGameplay; }
    bool IsSkipping() const { return isSkipping; }
    bool AreActionsRunning() const;
    /// During the delay before the first step.
    bool IsWaitingToStart() const { return isDelayed && IsActiveAndEnabled(); }
    bool Contains(const Action* action) const;

    /// The index of the step that an output jumps to.
    int GetTarget(const ActionEnd& end) const;
    /// Those of the asset, when it has one.
    std::vector<std::shared_ptr<Action>> GetActions() const;

    // --- Parameters ---

    /// Those that the steps see: the asset's own when they are shared. Empty when the list uses none.
    const ActionParameters& GetParameters() const;
    ActionParameter* GetParameter(int ID) const { return GetParameter(ID, GetParameters()); }
    ActionParameter* GetParameter(const std::string& label) const { return GetParameter(label, GetParameters()); }
    static ActionParameter* GetParameter(int ID, const ActionParameters& parameters);
    static ActionParameter* GetParameter(const std::string& label, const ActionParameters& parameters);
    int NumParameters() const { return static_cast<int>(GetParameters().size()); }
    /// Their values as one text.
    std::string GetParameterData() const;
    void SetParameterData(const std::string& data);

    // --- Layers: those of hotspots that are on and off ---

    void TurnOn();
    void TurnOff();

    /// What designers can call by name.
    template <class Visitor>
    static void VisitOperations(Visitor&& visit)
    {
        visit("Interact", static_cast<void (ActionList::*)()>(&ActionList::Interact));
        visit("Kill", &ActionList::Kill);
        visit("TurnOn", &ActionList::TurnOn);
        visit("TurnOff", &ActionList::TurnOff);
    }

    /// A single step, of the catalogue's default class.
    void Initialise();
    static std::shared_ptr<Action> GetDefaultAction();

protected:
    bool isSkipping = false;
    bool isChangingScene = false; ///< steps wait until the next scene is there
    std::vector<int> resumeIndices;

    void OnCreated() override;

    /// Makes the run known, and starts it.
    virtual void BeginActionList(int index, bool addToSkipQueue);
    /// Tells where the list comes from which output a step took.
    virtual void ReturnLastResultToSource(int /*output*/, int /*index*/) {}
    /// Keeps the steps from which it can go on.
    virtual void FinishPause();
    virtual void PrintActionComment(const Action& action) const;
    /// False when the run can't be resumed.
    virtual bool AddResumeToManager(int startIndex);
    /// Of the run; none when there is none.
    virtual std::shared_ptr<ActiveList> FindRecord() const;
    /// Whether the waits of steps go on while the game is paused.
    virtual bool RunsWhilePaused() const { return false; }

    void AnnounceBegin(ActionListAsset* asset, int index);
    void WarnOfMissing(const std::string& manager) const;
    static bool ShouldPrintComment(const Action& action);
    /// Ends every branch.
    void StopBranches();

private:
    friend class ScriptRunner;

    /// Why a branch doesn't go on.
    enum class Progress
    {
        Over,
        Waits,
        Interrupted ///< what it has started goes first
    };

    std::vector<std::weak_ptr<ScriptBranch>> branches; ///< those that wait, or have waited
    bool pauseWhenActionFinishes = false;
    bool waitedAnyFrame = false;
    bool isDelayed = false;  ///< before it starts
    int delayedBranches = 0; ///< between two steps
    int runNumber = 0;       ///< tells a branch that its list has started over in the meantime

    void DownloadParameters();
    bool CanRun() const;
    void SetLayer(const std::string& layerName);

    void Start(int index, bool addToSkipQueue);
    void StartAfterDelay(bool addToSkipQueue);
    ScriptBranch NewBranch(int index);
    void Play(ScriptBranch branch);
    static engine::Routine PlayBranch(std::shared_ptr<ScriptBranch> branch);
    /// Not once the list has started over, or is destroyed, as when a step opens another scene.
    bool IsCurrent(const ScriptBranch& branch) const { return branch.list && branch.runNumber == runNumber; }
    bool IsRunning() const;

    // From place to place
    Progress GoOn(ScriptBranch& branch);
    void Delay(ScriptBranch& branch);
    Progress Hold(ScriptBranch& branch, const std::string& message);
    void FindStep(ScriptBranch& branch) const;
    void PrepareStep(Action& action);
    void RunStep(ScriptBranch& branch);
    void SkipStep(ScriptBranch& branch);
    void CallStepAgain(ScriptBranch& branch);
    void EndInVain(ScriptBranch& branch);
    void FollowOutputs(ScriptBranch& branch);
    void Follow(const ActionEnd& end, ScriptBranch& branch);
    void RunLinkedList(const ActionEnd& end, ScriptBranch& branch);
    ActionEnd ChooseEnd(Action& action, int index);
    bool HasOtherBranches() const;
    Progress CheckEnd(ScriptBranch& branch);
    void EndForItsLength(const Action& action);
};

} // namespace Vel
