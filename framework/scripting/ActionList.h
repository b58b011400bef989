#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "scripting/ActionListSource.h"
#include "scripting/ActionListType.h"
#include "scripting/ActionParameter.h"
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vel
{

class Action;
class ActionEnd;
class ActionListAsset;
class Conversation;

/// A script in a scene: steps that run one after another, side by side where one has several outputs at once.
/// Steps that don't wait are done when the call that started them returns. A step may start, stop or skip any list,
/// its own too.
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
    /// Brings about at once what the list would have done.
    void Skip() { Skip(0); }
    void Skip(int index);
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
    bool IsWaitingToStart() const { return start.IsRunning(); }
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
    virtual void FinishPause();
    virtual void PrintActionComment(const Action& action) const;
    /// False when the run can't be resumed.
    virtual bool AddResumeToManager(int startIndex);
    /// Whether the waits of steps go on while the game is paused.
    virtual bool RunsWhilePaused() const { return false; }

    void AnnounceBegin(ActionListAsset* asset, int index);
    void WarnOfMissing(const std::string& manager) const;
    static bool ShouldPrintComment(const Action& action);
    void CheckEndCutscene();

private:
    struct NextStep
    {
        int index;
        bool isDelayed = false; ///< a step that leads to itself looks again after a moment
    };

    engine::RoutineRun start;
    bool pauseWhenActionFinishes = false;
    bool waitedAnyFrame = false;
    int skippedSteps = 0;
    int parallelSkipOutputs = 0; ///< still to be followed while skipping
    int runNumber = 0;           ///< tells a step that its list has started over in the meantime

    void DownloadParameters();
    bool CanRun() const;
    engine::Routine PauseUntilStart(bool addToSkipQueue);
    void SetLayer(const std::string& layerName);

    void StartBranch(NextStep next);
    engine::Routine RunBranch(NextStep next);
    std::shared_ptr<Action> FindStep(int& index) const;
    void PrepareStep(Action& action);
    void FinishStoppedStep(Action& action, int index);
    bool IsRunning() const;

    // Where the branch goes on; none when it ends there.
    std::optional<NextStep> EndAction(Action& action, int index);
    std::optional<NextStep> Follow(const ActionEnd& end, int index, bool isOnlyOutput);
    std::optional<NextStep> RunLinkedList(const ActionEnd& end);

    ActionEnd ChooseEnd(Action& action, int index);
    void FollowAll(Action& action, int index);
    engine::Routine EndNextFrame();
};

} // namespace Vel
