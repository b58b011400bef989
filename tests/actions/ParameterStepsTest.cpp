/*
 * Sets parameters with one kind of step and tests them with another, both run by hand without a
 * list. The fixture holds the parameters such a list would have, and passes them to a step through
 * AssignValues before running it or asking for its output. Set, Copy and Check work on the
 * parameter with the ID 0, so a test adds its target first. Many tests change the type of that one
 * parameter as they go, and the type decides which stored value is used.
 */
#include "actions/actionlist/ActionParamCheck.h"
#include "actions/actionlist/ActionParamSet.h"
#include "engine/animation/Animator.h"
#include "inventory/InvItem.h"
#include "persistence/ConstantID.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Cutscene.h"
#include "scripting/GVar.h"
#include "scripting/PopUpLabelData.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Variables.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;
using Method = ActionParamSet::SetParamMethod;

namespace
{

class ParameterStepsTest : public FrameworkTest
{
protected:
    ActionParameters parameters; ///< of the list that runs the steps

    // The ID is the current count, so it equals the index in the list. The list holds shared
    // pointers, so the returned reference outlives later additions, but not a clear of the list
    // unless something else shares the parameter.
    ActionParameter& AddParameter(ParameterType type)
    {
        const auto parameter = std::make_shared<ActionParameter>(static_cast<int>(parameters.size()));
        parameter->parameterType = type;
        parameters.push_back(parameter);
        return *parameter;
    }

    static GVar& AddVariable(GVars& variables, int id, VariableType type)
    {
        const auto variable = std::make_shared<GVar>();
        variable->id = id;
        variable->type = type;
        variables.push_back(variable);
        return *variable;
    }

    static engine::SceneObject& AddNumberedObject(int constantID)
    {
        auto& object = AddObject("Object " + std::to_string(constantID));
        object.AddComponent<ConstantID>().SetManualID(constantID);
        return object;
    }

    void Run(Action& step) const
    {
        step.AssignValues(parameters);
        step.Run();
    }

    /// Sets the parameter with the ID 0.
    void Set(const auto&... value) const { Run(*ActionParamSet::CreateNew(0, value...)); }

    // The value 0 given to CreateNew is just a start: the method set afterwards makes the step
    // read the variable instead.
    void Copy(Method method, int variableID) const
    {
        const auto step = ActionParamSet::CreateNew(0, 0);
        step->setParamMethod = method;
        step->globalVariableID = variableID;
        Run(*step);
    }

    // Returns 0 when the condition holds, 1 when it does not, and -1 when there is nothing to
    // compare, so that neither way is taken.
    int GetOutput(ActionParamCheck& step) const
    {
        step.AssignValues(parameters);
        return step.GetNextOutputIndex();
    }

    /// Whether the parameter with the ID 0 is what the arguments say.
    bool Check(const auto&... expected) const { return GetOutput(*ActionParamCheck::CreateNew(0, expected...)) == 0; }
};

} // namespace

TEST_F(ParameterStepsTest, SetsAndChecksEveryType)
{
    ActionParameter& parameter = AddParameter(ParameterType::Integer);
    Set(5);
    EXPECT_TRUE(Check(5) && Check(4, IntCondition::MoreThan) && Check(6, IntCondition::LessThan));
    EXPECT_FALSE(Check(5, IntCondition::NotEqualTo));

    parameter.parameterType = ParameterType::Float;
    Set(0.1f + 0.2f);
    EXPECT_TRUE(Check(0.3f));

    parameter.parameterType = ParameterType::Boolean;
    Set(true);
    EXPECT_TRUE(Check(true));
    EXPECT_FALSE(Check(false));

    parameter.parameterType = ParameterType::String;
    AddVariable(KickStarter::runtimeVariables()->globalVars, 3, VariableType::String).textVal = "open";
    Set("open");
    // Tokens in the expected text are replaced before the comparison, so this compares "open" with
    // "open". The next check shows that case matters.
    EXPECT_TRUE(Check("[var:3]"));
    EXPECT_FALSE(Check("Open"));

    parameter.parameterType = ParameterType::Vector3;
    Set(engine::Vector3(1, 2, 2));
    EXPECT_TRUE(Check(engine::Vector3(1, 2, 2.000001f)));
    // The length of (1, 2, 2) is the root of 1 + 4 + 4, which is 3. That is not greater than 3,
    // but it is greater than 2.9.
    EXPECT_FALSE(Check(engine::Vector3(0, 0, 3), VectorCondition::MagnitudeGreaterThan));
    EXPECT_TRUE(Check(engine::Vector3(0, 0, 2.9f), VectorCondition::MagnitudeGreaterThan));

    parameter.parameterType = ParameterType::EngineObject;
    auto& asset = engine::resources.Create<ActionListAsset>();
    EXPECT_TRUE(Check(static_cast<engine::Asset*>(nullptr)));
    Set(&asset);
    EXPECT_TRUE(Check(&asset));
    EXPECT_FALSE(Check(static_cast<engine::Asset*>(nullptr)));

    parameter.parameterType = ParameterType::ComponentVariable;
    auto& variables = Add<Variables>();
    AddVariable(variables.vars, 7, VariableType::Integer);
    Set(&variables, 7);
    EXPECT_TRUE(Check(&variables, 7));
    // The component counts as well as the number: variable 7 of other Variables is not the same
    // one.
    EXPECT_FALSE(Check(&Add<Variables>(), 7));
}

TEST_F(ParameterStepsTest, ChecksSceneObjects)
{
    ActionParameter& parameter = AddParameter(ParameterType::SceneObject);
    engine::SceneObject& first = AddObject("First");
    engine::SceneObject& second = AddObject("Second");
    EXPECT_TRUE(Check(static_cast<engine::SceneObject*>(nullptr)));
    Set(&first);
    EXPECT_TRUE(Check(&first));
    EXPECT_FALSE(Check(&second));
    EXPECT_FALSE(Check(static_cast<engine::SceneObject*>(nullptr)));

    // Two objects that scripts have set, without their numbers
    parameter.SetValue(&first);
    AddParameter(ParameterType::SceneObject).SetValue(&second);
    const auto compare = ActionParamCheck::CreateNew(0, 0);
    compare->compareParameterID = 1;
    EXPECT_EQ(GetOutput(*compare), 1);
    parameters[1]->SetValue(&first);
    EXPECT_EQ(GetOutput(*compare), 0);

    // The tested parameter is not compared with itself.
    compare->compareParameterID = 0;
    EXPECT_EQ(GetOutput(*compare), 1);

    compare->sceneObjectCompareType = ActionParamCheck::SceneObjectCompareType::ConstantID;
    // By number, the step's 12 is compared with the parameter's intValue. The object is left out
    // of it: the parameter still holds "First", and the step names none.
    compare->intValue = 12;
    parameter.intValue = 12;
    EXPECT_EQ(GetOutput(*compare), 0);
}

TEST_F(ParameterStepsTest, ChecksRecordsByTheirID)
{
    AddItem(4, "Key");

    AddParameter(ParameterType::InventoryItem).intValue = 4;
    const auto check = ActionParamCheck::CreateNew(0, 0);
    // With item 4 in the parameter, asking for 4 gives output 0 and asking for 5 gives 1. An ID of
    // -1 means that no item is chosen, which gives -1.
    for (const auto& [id, output] : {std::pair(4, 0), {5, 1}, {-1, -1}})
    {
        check->compareVariableID = id;
        EXPECT_EQ(GetOutput(*check), output);
    }
    // Both sides now say 5, but equal numbers are not enough: the item has to exist for the check
    // to hold.
    parameters[0]->intValue = 5; // there is no such item
    check->compareVariableID = 5;
    EXPECT_EQ(GetOutput(*check), 1);

    parameters.clear();
    EXPECT_EQ(GetOutput(*check), -1);
}

TEST_F(ParameterStepsTest, TakesTheValueFromAnotherParameter)
{
    ActionParameter& target = AddParameter(ParameterType::Integer);
    AddParameter(ParameterType::Integer).intValue = 8;

    const auto step = ActionParamSet::CreateNew(0, 1);
    // Names the parameter to copy from, which takes precedence over the value 1 in the step. The
    // target gets 8.
    step->ownParamID = 1;
    Run(*step);
    EXPECT_EQ(target.intValue, 8);

    // An object brings its own number.
    target.parameterType = parameters[1]->parameterType = ParameterType::SceneObject;
    engine::SceneObject& designed = AddNumberedObject(10);
    engine::SceneObject& other = AddNumberedObject(11);
    step->sceneObjectConstantID = 10;
    // With -1 no parameter is the source, so the step finds its designed object by the number 10.
    // With parameter 1 as the source, the target takes that object and its number 11, and nothing
    // of the 10 remains.
    step->ownParamID = -1;
    Run(*step);
    EXPECT_EQ(target.sceneObject, &designed);
    step->ownParamID = 1;
    parameters[1]->SetValue(&other);
    Run(*step);
    EXPECT_EQ(target.sceneObject, &other);
    EXPECT_EQ(target.intValue, 11);
}

TEST_F(ParameterStepsTest, CopiesVariables)
{
    GVars& globals = KickStarter::runtimeVariables()->globalVars;
    AddVariable(globals, 1, VariableType::Float).floatVal = 0.7f;
    AddVariable(globals, 2, VariableType::String).textVal = "Key";
    AddVariable(globals, 3, VariableType::Integer).val = 9;
    AddItem(4, "Key");

    struct Case
    {
        ParameterType type;
        int variable;
        std::string text;
    };
    AddParameter(ParameterType::Boolean);
    // Each case gives the target's type, the variable's ID and the expected text. 0.7 becomes 0
    // for a Boolean. An item is found by its name, "Key" giving 4, or takes an integer as its ID,
    // even 9, which no item has. Variable 99 does not exist, so the parameter stays as Reset left
    // it.
    for (const Case& one : {Case{ParameterType::Boolean, 1, "0"}, Case{ParameterType::Float, 1, "0.7"},
                            Case{ParameterType::Float, 3, "9"}, Case{ParameterType::InventoryItem, 2, "4"},
                            Case{ParameterType::InventoryItem, 3, "9"}, Case{ParameterType::String, 3, "9"},
                            Case{ParameterType::Document, 3, "9"}, Case{ParameterType::Integer, 99, "-1"}})
    {
        parameters[0]->Reset();
        parameters[0]->parameterType = one.type;
        Copy(Method::CopiedFromGlobalVariable, one.variable);
        EXPECT_EQ(parameters[0]->GetValueAsString(), one.text);
    }

    engine::LogCapture log;
    parameters[0]->parameterType = ParameterType::Objective;
    Copy(Method::CopiedFromGlobalVariable, 2);
    EXPECT_TRUE(log.Contains("Only variables of type Integer can update a Objective parameter"));
}

TEST_F(ParameterStepsTest, DrawsRandomValues)
{
    KickStarter::variablesManager()->popUpLabelData = {
        std::make_shared<PopUpLabelData>(std::vector<int>(), std::vector<std::string>{"Red", "Blue"}, -1)};
    ActionParameter& parameter = AddParameter(ParameterType::Integer);
    parameter.popUpID = 1;
    // Integers are drawn from 2 to 4 with both ends included. Boolean and PopUp parameters ignore
    // this range and draw 0 or 1, the latter because there are two labels.
    const auto step = ActionParamSet::CreateNew(0, 2);
    step->intValueMax = 4;
    step->setParamMethod = Method::Random;

    const auto draw = [&](ParameterType type)
    {
        parameter.parameterType = type;
        std::set<int> drawn;
        // Enough draws to see each value: if they are even, one of three is missing after 100 with
        // a chance of about 3 times (2/3)^100, far below one in a billion.
        for (int i = 0; i < 100; ++i)
        {
            Run(*step);
            drawn.insert(parameter.intValue);
        }
        return drawn;
    };
    EXPECT_EQ(draw(ParameterType::Integer), (std::set{2, 3, 4}));
    EXPECT_EQ(draw(ParameterType::Boolean), (std::set{0, 1}));
    EXPECT_EQ(draw(ParameterType::PopUp), (std::set{0, 1}));

    engine::LogCapture log;
    parameter.parameterType = ParameterType::String;
    Run(*step);
    EXPECT_TRUE(log.Contains("Parameters of type 'String' cannot be set randomly."));
}

TEST_F(ParameterStepsTest, ReadsAnimators)
{
    auto& animator = Add<engine::Animator>();
    auto& controller = engine::resources.Create<engine::AnimatorController>();
    controller.parameters = {{.name = "speed", .value = 2.5}};
    animator.SetController(&controller);
    ActionParameter& parameter = AddParameter(ParameterType::Float);
    const auto step = ActionParamSet::CreateNew(0, 0);
    step->setParamMethod = Method::CopiedFromAnimator;
    step->animatorParameterName = "speed";

    engine::LogCapture log;
    Run(*step);
    EXPECT_TRUE(log.Contains("because no Animator was found"));

    step->animator = &animator;
    Run(*step);
    EXPECT_EQ(parameter.floatValue, 2.5f);
    // As a Boolean, the animator's 2.5 becomes 1, not 2: what is not zero counts as true.
    parameter.parameterType = ParameterType::Boolean;
    Run(*step);
    EXPECT_EQ(parameter.intValue, 1);
}

TEST_F(ParameterStepsTest, ReachesOtherLists)
{
    auto& asset = engine::resources.Create<ActionListAsset>();
    asset.useParameters = true;
    // The ID 3 sits at index 0, so the steps below have to find the parameter by its ID and not by
    // its place.
    asset.parameters = {std::make_shared<ActionParameter>(3)};
    asset.parameters[0]->parameterType = ParameterType::Integer;
    Run(*ActionParamSet::CreateNew(&asset, 3, 6));
    EXPECT_EQ(asset.GetParameter(3)->intValue, 6);
    EXPECT_EQ(GetOutput(*ActionParamCheck::CreateNew(&asset, 3, 6)), 0);

    auto& list = Add<Cutscene>();
    list.useParameters = true;
    list.parameters = {std::make_shared<ActionParameter>(1)};
    list.parameters[0]->parameterType = ParameterType::String;
    // The cast selects the overload for a list in the scene, as the one above takes an asset.
    Run(*ActionParamSet::CreateNew(static_cast<ActionList*>(&list), 1, "hello"));
    EXPECT_EQ(list.parameters[0]->stringValue, "hello");

    // An asset knows an object of the scene by its number.
    asset.GetParameter(3)->parameterType = ParameterType::SceneObject;
    Run(*ActionParamSet::CreateNew(&asset, 3, &AddNumberedObject(20)));
    EXPECT_EQ(asset.GetParameter(3)->intValue, 20);

    // Has to exist before the steps run in order to catch their messages. An object without a
    // ConstantID component has no number to store, and no parameter has the ID 99, so both steps
    // report a problem.
    engine::LogCapture log;
    Run(*ActionParamSet::CreateNew(&asset, 3, &AddObject("Nameless")));
    Run(*ActionParamSet::CreateNew(&asset, 99, 0));
    EXPECT_TRUE(log.Contains("'Nameless' must have a Constant ID component"));
    EXPECT_TRUE(log.Contains("Cannot set parameter value since it cannot be found!"));
}
