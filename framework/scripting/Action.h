#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "engine/reflect/Type.h"
#include "scripting/ActionCategory.h"
#include "scripting/ActionEnd.h"
#include "scripting/ActionParameter.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Component;
}

namespace Vel
{

class ActionList;
class LocalVariables;
class Player;

/// What designers see of a step's class, as its second line:
///     STEP(Camera, "Fade", "Fades the camera in or out.")
#define STEP(stepCategory, stepTitle, stepDescription)                                                                 \
public:                                                                                                                \
    Vel::ActionCategory Category() const override                                                                      \
    {                                                                                                                  \
        return Vel::ActionCategory::stepCategory;                                                                      \
    }                                                                                                                  \
    std::string Title() const override                                                                                 \
    {                                                                                                                  \
        return stepTitle;                                                                                              \
    }                                                                                                                  \
    std::string Description() const override                                                                           \
    {                                                                                                                  \
        return stepDescription;                                                                                        \
    }                                                                                                                  \
                                                                                                                       \
private:

/// One step of a script. A list may run it many times, and several lists may share it.
class Action : public engine::Object
{
    REFLECT(Action, engine::Object, id, category, title, description, isDisplayed, showComment, comment, willWait,
            endAction, skipAction, skipActionActual, linkedCutscene, linkedAsset, endings, isEnabled, isAssetFile,
            isMarked, isBreakPoint)

public:
    /// What `Run` returns to be called again in the next frame.
    static constexpr float defaultPauseTime = -1;
    static constexpr int noOutputYet = -10;

    int id = 0;
    ActionCategory category = ActionCategory::Custom;
    std::string title = "Untitled";
    std::string description;
    bool isDisplayed = true;
    bool showComment = false;
    std::string comment;   ///< may hold text tokens
    bool willWait = false; ///< whether the script waits until the step's work is done, where that is a choice
    std::vector<ActionEnd> endings;
    bool isEnabled = true;    ///< the list passes over a disabled step
    bool isAssetFile = false; ///< the step belongs to a list asset
    bool isMarked = false;
    bool isBreakPoint = false;

    // The only output in older data; `Upgrade` turns it into `endings`
    ResultAction endAction = ResultAction::Continue;
    int skipAction = -1;
    engine::Ref<Action> skipActionActual;
    engine::Ref<Cutscene> linkedCutscene;
    engine::Ref<ActionListAsset> linkedAsset;

    bool isRunning = false;          ///< set in `Run` to be called again after the wait
    int lastRunOutput = noOutputYet; ///< its last choice

    // --- What the list calls, in this order ---

    /// The list that is about to run the step.
    virtual void AssignParentList(ActionList* actionList);
    /// Takes the values of the list's parameters into the fields that are bound to them; see `FieldBinder`.
    virtual void AssignValues(const ActionParameters& parameters);
    virtual void AssignValues();
    /// Turns older data into today's; may be called again and again.
    virtual void Upgrade();
    /// Returns the seconds to wait. 0 finishes the step, and so does any other result while `isRunning` is off.
    /// Otherwise it is called again after the wait; a negative wait is one frame.
    virtual float Run();
    /// In place of `Run` while the list is skipped: brings about the step's end state at once. When `isRunning` is on,
    /// the step has begun already.
    virtual void Skip();
    /// Seconds that `Run` would have kept the list waiting from its first call on; one frame when negative. By them
    /// lists that are skipped side by side keep their order.
    virtual float SkippedTime() const { return 0; }
    /// While `isRunning` is on: whether that can still come to an end by itself. A step that waits for somebody's work
    /// answers `IsDriven` of them. When it can't, the list skips what is left of the step, and goes on.
    virtual bool CanFinish() const { return true; }
    /// The index in `endings` that the list follows; any other stops this branch.
    virtual int GetNextOutputIndex();
    virtual void SetLastResult(int output);
    /// When its list starts over or is stopped.
    virtual void Reset(ActionList* actionList);

    // --- What kind of step it is ---

    virtual ActionCategory Category() const { return category; }
    virtual std::string Title() const { return title; }
    virtual std::string Description() const { return description; }
    virtual int NumSockets() const { return 1; }
    /// Waits even while its list is skipped.
    virtual bool RunNormallyWhenSkip() const { return false; }
    /// How many branches of the list have ended here, to go on together with others. A paused list keeps them.
    virtual int NumArrived() const { return 0; }
    /// All outputs go on side by side.
    virtual bool RunAllOutputs() const { return false; }

    /// Forgets what the step has changed in itself while running.
    virtual void ResetAssetValues() {}

    int LastRunOutput() const { return lastRunOutput; }
    void ResetLastResult() { lastRunOutput = noOutputYet; }

    void SetOutput(const ActionEnd& actionEnd) { SetOutputs({actionEnd}); }
    void SetOutputs(const std::vector<ActionEnd>& actionEnds);

    void PrintComment(const ActionList* actionList, const ActionListAsset* actionListAsset) const;

    // --- Making steps ---

    /// None when there is no such class of step.
    static std::shared_ptr<Action> CreateNew(const std::string& className);
    template <class T>
    static std::shared_ptr<T> CreateNew()
    {
        return std::make_shared<T>();
    }

    static ActionEnd GenerateActionEnd(ResultAction resultAction, ActionListAsset* linkedAsset,
                                       Cutscene* linkedCutscene, int skipAction, Action* skipActionActual,
                                       const std::vector<std::shared_ptr<Action>>& actions);
    static ActionEnd GenerateStopActionEnd() { return ActionEnd(true); }

    // --- Values from parameters ---
    // Each returns the field's own value unless a parameter with the ID exists and is of a kind that fits.

    /// None for a negative ID.
    static ActionParameter* GetParameterWithID(const ActionParameters& parameters, int id);

    static int AssignInteger(const ActionParameters& parameters, int parameterID, int field);
    static bool AssignBoolean(const ActionParameters& parameters, int parameterID, bool field);
    static float AssignFloat(const ActionParameters& parameters, int parameterID, float field);
    static std::string AssignString(const ActionParameters& parameters, int parameterID, const std::string& field);
    static engine::Vector3 AssignVector3(const ActionParameters& parameters, int parameterID,
                                         const engine::Vector3& field);
    static int AssignVariableID(const ActionParameters& parameters, int parameterID, int field);
    static GVar* AssignVariable(const ActionParameters& parameters, int parameterID, GVar* field);
    static Variables* AssignVariablesComponent(const ActionParameters& parameters, int parameterID, Variables* field);
    static int AssignInvItemID(const ActionParameters& parameters, int parameterID, int field);
    static int AssignDocumentID(const ActionParameters& parameters, int parameterID, int field);
    static int AssignObjectiveID(const ActionParameters& parameters, int parameterID, int field);
    /// The active player, unless players can be switched and the ID is one of theirs.
    static Player* AssignPlayer(int playerID, const ActionParameters& parameters, int playerParameterID);

    // Their callers include "scripting/FieldBinder.h".

    /// An asset, from an EngineObject parameter.
    template <class T>
    static T* AssignObject(const ActionParameters& parameters, int parameterID, const engine::Ref<T>& field);
    /// A scene object, a transform or a component: from the parameter, else by ConstantID, else the field itself.
    template <class T>
    static T* AssignFile(const ActionParameters& parameters, int parameterID, int constantID,
                         const engine::Ref<T>& field, bool doLog = true);
    template <class T>
    static T* AssignFile(int constantID, const engine::Ref<T>& field);

protected:
    /// Those of the scene that the list lies in; the current ones for a list that lies in none of its own.
    static LocalVariables* LocalVariablesOf(const ActionList* actionList);
    /// A name with its text tokens replaced.
    static std::string ExpandName(const std::string& name, const LocalVariables* localVariables,
                                  const ActionParameters& parameters);

    /// See `StateHandler::Drives`.
    static bool IsDriven(const engine::Component* component);

    static void Log(const std::string& message, const engine::Object* context = nullptr);
    static void LogWarning(const std::string& message, const engine::Object* context = nullptr);
    static void LogError(const std::string& message, const engine::Object* context = nullptr);

private:
    /// How to find one kind of component; the kind itself is only known to the templates.
    struct ComponentKind
    {
        const engine::Type& type;
        engine::Component* (*byConstantID)(int constantID);
    };

    static engine::Asset* AssignAsset(const ActionParameters& parameters, int parameterID, engine::Asset* field,
                                      const engine::Type& type);
    static engine::SceneObject* AssignSceneObject(const ActionParameters& parameters, int parameterID, int constantID,
                                                  engine::SceneObject* field);
    static engine::Component* AssignComponent(const ActionParameters& parameters, int parameterID, int constantID,
                                              engine::Component* field, const ComponentKind& kind, bool doLog);
};

} // namespace Vel
