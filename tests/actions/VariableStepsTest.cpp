/*
 * Runs the steps that set, copy, compare, count through and draw values, and checks the variables
 * and outputs they leave. The fixture makes eight global variables whose IDs are their type
 * numbers, so a literal ID of 1 means the Integer, 2 the String, 3 the Float and 4 the PopUp.
 * Single steps go through RunStep, which answers the output taken: for a check, 0 if it holds, 1
 * if it fails and -1 if there is nothing to compare with. Whole cutscenes are played and skipped
 * at several moments, and must leave the same values either way.
 */
#include "actions/variable/ActionRandomCheck.h"
#include "actions/actionlist/ActionRunActionList.h"
#include "actions/variable/ActionTimerSet.h"
#include "actions/variable/ActionVarCheck.h"
#include "actions/variable/ActionVarCopy.h"
#include "actions/variable/ActionVarPopup.h"
#include "actions/variable/ActionVarPreset.h"
#include "actions/variable/ActionVarSequence.h"
#include "actions/variable/ActionVarSet.h"
#include "engine/animation/Animator.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuInput.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "scripting/Timer.h"
#include "speech/RuntimeLanguages.h"
#include "tests/support/TestStep.h"
#include "tests/scripting/VariablesTest.h"

using namespace Vel;

class VariableStepsTest : public VariablesTest
{
protected:
    using Steps = std::vector<std::shared_ptr<Action>>;

    /// One for each type, with the type's number as its ID.
    GVars variables;

    VariableStepsTest()
    {
        for (int type = 0; type < 8; ++type)
            variables.push_back(Variable(type, static_cast<VariableType>(type), "variable " + std::to_string(type)));
        // Three labels give the PopUp the values 0 to 2, which the tests on looping and on sockets
        // count with.
        variables[4]->popUps = {"a", "b", "c"};
        // What UseGlobals hands back replaces the list, so that Of reaches those variables.
        variables = UseGlobals(variables);
    }

    // Relies on a variable's place in the list being its type number, so the constructor has to
    // fill the list in that order.
    GVar& Of(VariableType type) { return *variables[static_cast<int>(type)]; }

    // Builds the list without starting it. The caller does that with Interact, and may do it again
    // for another run.
    static Cutscene& AddList(const Steps& steps)
    {
        auto& list = Add<Cutscene>();
        list.actions = steps;
        return list;
    }

    /// Runs the one step by itself, and answers the output that it takes.
    static int RunStep(Action& step, const ActionParameters& parameters = {})
    {
        // Parameters have to be in place before Run, and the output is read after it. No time
        // passes in between, so this suits steps that are done at once. A step keeps its own state
        // from one call to the next, which the tests on sequences and draws need.
        step.AssignParentList(nullptr);
        step.AssignValues(parameters);
        step.Run();
        return step.GetNextOutputIndex();
    }

    template <class Value>
    static std::shared_ptr<ActionVarSet> Increase(VariableType type, const Value& value)
    {
        const auto step = ActionVarSet::CreateNew_Global(static_cast<int>(type), value);
        // Numbers, texts and vectors go by separate method fields. Setting the three together lets
        // one helper serve the types used here.
        step->setVarMethod = ActionVarSet::SetVarMethod::IncreaseByValue;
        step->setVarMethodString = ActionVarSet::SetVarMethodString::CombinedWithOtherString;
        step->setVarMethodVector = ActionVarSet::SetVarMethodVector::IncreaseByValue;
        return step;
    }
};

TEST_F(VariableStepsTest, WhatBelongsToTheOptionsIsStoredAtOnce)
{
    Of(VariableType::Integer).link = VarLink::OptionsData;
    AddList({ActionVarSet::CreateNew_Global(static_cast<int>(VariableType::Integer), 7)}).Interact();
    // Nothing here saves by hand, so the step itself must have brought the value into the stored
    // options. They hold it as ID:value.
    const auto stored = Options::LoadPrefsFromID(Options::GetActiveProfileID(), false, false);
    EXPECT_EQ(stored->linkedVariables, "1:7");
}

TEST_F(VariableStepsTest, SkippingAddsNothingTwice)
{
    const auto wait = std::make_shared<TestStep>("wait", 5);
    const auto popUp = Increase(VariableType::PopUp, 2);
    popUp->doLoop = true;
    // The copy puts the Integer's 4 into the Float before anything is added to either. From there
    // the Integer goes to 5, 6 and, after the wait, 7, and the Float goes to 4.5.
    Cutscene& list = AddList({
        ActionVarCopy::CreateNew(VariableLocation::Global, nullptr, 1, VariableLocation::Global, nullptr, 3),
        Increase(VariableType::Integer, 1),
        Increase(VariableType::Integer, 1),
        Increase(VariableType::Float, 0.5f),
        Increase(VariableType::String, "x"),
        Increase(VariableType::Vector3, engine::Vector3(1, 0, 0)),
        popUp,
        wait,
        Increase(VariableType::Integer, 1),
    });
    const auto expectEnd = [&]
    {
        EXPECT_EQ(Of(VariableType::Integer).val, 7);
        EXPECT_EQ(Of(VariableType::Float).floatVal, 4.5f);
        EXPECT_EQ(Of(VariableType::String).textVal, "-x");
        EXPECT_EQ(Of(VariableType::Vector3).vector3Val, engine::Vector3(1, 0, 0));
        EXPECT_EQ(Of(VariableType::PopUp).val, 2);
    };
    for (const bool isSkipped : {false, true})
    {
        // The Float needs no start value, because the copy overwrites it.
        Of(VariableType::Integer).val = 4;
        Of(VariableType::String).textVal = "-";
        Of(VariableType::Vector3).vector3Val = {};
        Of(VariableType::PopUp).val = 0;
        // The start values have just been set by hand, so what was kept for skipping in the round
        // before must not be used again.
        KickStarter::actionListManager()->ResetSkippableData();

        list.Interact();
        // After 1 second the list stands in its wait of 5, with the steps before it done. Adding
        // them once more on the skip would give an Integer of 9 and the text "-xx".
        Run(isSkipped ? 1 : 6);
        if (isSkipped) KickStarter::actionListManager()->EndCutscene();
        Run(0.1);
        expectEnd();
    }
}

TEST_F(VariableStepsTest, JoinedTextsStayWholeInOtherLanguages)
{
    AddLine(5, "Key", {"Llave"}, Vel_TextType::Variable);
    const auto add = Increase(VariableType::String, "Key");
    add->lineID = 5;
    GVar& text = Of(VariableType::String);
    text.SetTextValue("");
    // Added to an empty text, the line is still whole, so its translation can be used.
    RunStep(*add);
    EXPECT_EQ(text.GetValue(1), "Llave");
    // The joined text is no line of its own. The other language then gets the text itself, not the
    // translation of one part.
    RunStep(*add);
    EXPECT_EQ(text.GetValue(1), "KeyKey");
}

TEST_F(VariableStepsTest, ASkippedCutsceneOfManyListsLeavesVariablesAsPlayed)
{
    const auto wait = [] { return std::make_shared<TestStep>("wait", 1.f); };
    const auto add = [](int amount) { return Increase(VariableType::Integer, amount); };
    const auto runNext = [](Cutscene& next)
    {
        const auto step = std::make_shared<TestStep>();
        // The next list is started by the output of this step, which is how one cutscene goes over
        // into another.
        step->SetOutput(ActionEnd(&next));
        return step;
    };

    // One list goes over to the next, and the second lets another run beside it.
    Cutscene& beside = AddList({add(1), wait(), add(10)});
    beside.actionListType = ActionListType::RunInBackground;
    Cutscene& third = AddList({add(100), wait(), add(1000)});
    Cutscene& second = AddList({ActionRunActionList::CreateNew(&beside), add(10'000),
                                Increase(VariableType::Float, 0.5f), wait(), runNext(third)});
    // The additions to the Integer have a decimal place each, so a wrong sum shows which one was
    // lost or done twice. The four lists give 111,111, and the two script runs add 1,000,000 and
    // 2,000,000.
    Cutscene& first = AddList({add(100'000), wait(), runNext(second)});

    // Two runs of a script that adds what it is given, and soon end.
    auto& asset = engine::resources.Create<ActionListAsset>();
    // Two runs overlap on an asset with one parameter that goes back to its default afterwards.
    // Each run must still add the number it was started with.
    asset.canRunMultipleInstances = asset.useParameters = asset.revertToDefaultParametersAfterRunning = true;
    asset.parameters = {std::make_shared<ActionParameter>(0)};
    asset.parameters[0]->parameterType = ParameterType::Integer;
    const auto addGiven = add(0);
    // The 0 that the step was made with gives way to the value of parameter 0.
    addGiven->setParameterID = 0;
    asset.actions = {std::make_shared<TestStep>("wait", 0.2f), addGiven};

    // The three chained lists wait about a second each, so the skips fall twice into the first
    // list, then into the second and the third, and at last after the end. At 0.1 the script runs
    // are still in their wait of 0.2 as well.
    for (const float skippedAt : {0.1f, 0.5f, 1.5f, 2.5f, 9.f})
    {
        Of(VariableType::Integer).val = 0;
        Of(VariableType::Float).floatVal = 0;
        first.Interact();
        asset.Interact(0, 1'000'000);
        asset.Interact(0, 2'000'000);
        Run(skippedAt);
        KickStarter::actionListManager()->EndCutscene();
        // Whatever the skip leaves running gets time to finish before the sum is checked.
        Run(9);
        EXPECT_EQ(Of(VariableType::Integer).val, 3'111'111) << skippedAt;
        EXPECT_EQ(Of(VariableType::Float).floatVal, 0.5f) << skippedAt;
    }
}

TEST_F(VariableStepsTest, SetsNumbersInManyWays)
{
    GVar& number = Of(VariableType::Integer);
    const auto step = ActionVarSet::CreateNew_Global(1, 3);
    for (int draw = 0; draw < 20; ++draw)
    {
        // The step's value of 3 is the upper bound and is not drawn itself: the results are 0, 1
        // or 2.
        step->setVarMethod = ActionVarSet::SetVarMethod::SetAsRandom;
        RunStep(*step);
        EXPECT_TRUE(number.val >= 0 && number.val < 3);
    }

    step->setVarMethod = ActionVarSet::SetVarMethod::Formula;
    number.val = 5;
    constexpr int highest = std::numeric_limits<int>::max();
    // A formula may read the variable that it sets: 5 * 2 + 0.9 is 10.9, and the fraction is cut
    // off to leave 10. Dividing by zero ends at the highest int, and an empty formula gives 0.
    for (const auto& [formula, result] : {std::pair{"[var:1] * 2 + 0.9", 10}, {"1/0", highest}, {"", 0}})
    {
        step->formula = formula;
        RunStep(*step);
        EXPECT_EQ(number.val, result) << formula;
    }

    auto& animator = Add<engine::Animator>();
    auto& controller = engine::resources.Create<engine::AnimatorController>();
    controller.parameters = {{.name = "speed", .value = 12}};
    animator.SetController(&controller);
    step->animator = &animator;
    step->parameterName = "speed";
    step->setVarMethodIntBool = ActionVarSet::SetVarMethodIntBool::SetAsStateMachineParameter;
    // The formula method is still set from above, with an empty formula that would give 0. The
    // state machine's parameter has to win over it.
    RunStep(*step);
    EXPECT_EQ(number.val, 12);

    // A pop-up goes around, in both directions.
    const auto turn = Increase(VariableType::PopUp, 2);
    turn->doLoop = true;
    Of(VariableType::PopUp).val = 2;
    // With three labels, 2 + 2 = 4 goes around to 1.
    RunStep(*turn);
    EXPECT_EQ(Of(VariableType::PopUp).val, 1);
    turn->intValue = -3;
    Of(VariableType::PopUp).val = 2;
    // Downwards, 2 - 3 = -1 goes around to 2, the last label.
    RunStep(*turn);
    EXPECT_EQ(Of(VariableType::PopUp).val, 2);
}

TEST_F(VariableStepsTest, TakesItsVariableAndValueFromParameters)
{
    const auto which = std::make_shared<ActionParameter>(0);
    which->parameterType = ParameterType::GlobalVariable;
    which->intValue = 1;
    const auto value = std::make_shared<ActionParameter>(1);
    value->parameterType = ParameterType::Integer;
    value->intValue = 8;

    // Variable 3 and value 2 are just what the step is made with; the two parameters turn them
    // into variable 1 and value 8.
    const auto step = ActionVarSet::CreateNew_Global(3, 2);
    step->parameterID = 0;
    step->setParameterID = 1;
    RunStep(*step, {which, value});
    EXPECT_EQ(Of(VariableType::Integer).val, 8);

    // A step in an asset knows no scene, and so does nothing.
    const auto local = Variable(1, VariableType::Integer);
    KickStarter::localVariables()->localVars = {local};
    const auto inScene = ActionVarSet::CreateNew_Local(1, 6);
    inScene->isAssetFile = true;
    RunStep(*inScene);
    EXPECT_EQ(local->val, 0);
    // The same step sets the variable once the flag is cleared, so the flag alone held it back.
    inScene->isAssetFile = false;
    RunStep(*inScene);
    EXPECT_EQ(local->val, 6);
}

TEST_F(VariableStepsTest, TakesWhatThePlayerHasTyped)
{
    const auto input = std::make_shared<MenuInput>();
    input->title = "Box";
    input->label = "Añil";
    auto& menu = engine::resources.Create<Menu>();
    menu.title = "Name";
    menu.elements = {input};
    KickStarter::menuManager()->menus = {&menu};
    KickStarter::playerMenus()->RebuildMenus();

    const auto step = ActionVarSet::CreateNew_Global(2, "");
    step->setVarMethodString = ActionVarSet::SetVarMethodString::SetAsMenuElementText;
    step->menuName = "Name";
    step->elementName = "Box";
    RunStep(*step);
    EXPECT_EQ(Of(VariableType::String).textVal, "Añil");

    engine::LogCapture log;
    step->elementName = "Other";
    // An element that is not found empties the variable instead of leaving the old text in it.
    RunStep(*step);
    EXPECT_EQ(Of(VariableType::String).textVal, "");
    EXPECT_TRUE(log.Contains("Could not find MenuInput 'Other' in Menu 'Name'"));
}

TEST_F(VariableStepsTest, ComparesWithValuesAndVariables)
{
    Of(VariableType::Float).floatVal = 0.1f + 0.2f;
    EXPECT_EQ(RunStep(*ActionVarCheck::CreateNew_Global(3, 0.3f)), 0);

    Of(VariableType::String).textVal = "Door 7";
    Of(VariableType::Integer).val = 7;
    // The token becomes the Integer's value, so the text to compare with is "door 7", which
    // differs from "Door 7" in case alone.
    const auto text = ActionVarCheck::CreateNew_Global(2, "door [var:1]");
    EXPECT_EQ(RunStep(*text), 1);
    text->checkCase = false;
    EXPECT_EQ(RunStep(*text), 0);
    text->stringValue = "door [param:0]";
    const auto parameter = std::make_shared<ActionParameter>();
    parameter->parameterType = ParameterType::Integer;
    for (const int value : {6, 7})
    {
        parameter->SetValue(value);
        EXPECT_EQ(RunStep(*text, {parameter}), value == 7 ? 0 : 1) << value;
    }

    const auto number = ActionVarCheck::CreateNew_Global(1, 7);
    EXPECT_EQ(RunStep(*number), 0);
    number->intCondition = IntCondition::LessThan;
    EXPECT_EQ(RunStep(*number), 1);

    engine::LogCapture log;
    number->getVarMethod = ActionVarCheck::GetVarMethod::GlobalVariable;
    number->compareVariableID = 0;
    // Variables of different types count as a comparison that fails, so output 1 is taken. A
    // variable that does not exist gives -1 below, which is neither branch.
    EXPECT_EQ(RunStep(*number), 1);
    EXPECT_TRUE(log.Contains("Cannot compare variable 1 and variable 0 as they are not the same type!"));
    number->compareVariableID = 99;
    EXPECT_EQ(RunStep(*number), -1);
    EXPECT_TRUE(log.Contains("cannot find the GlobalVariable to compare with."));
}

TEST_F(VariableStepsTest, GoesThroughASequence)
{
    const auto run = [&](ActionVarSequence& step)
    {
        std::vector<int> outputs;
        for (int time = 0; time < 5; ++time)
            outputs.push_back(RunStep(step));
        return outputs;
    };
    for (const bool isSaved : {false, true})
    {
        for (const auto& [doLoop, outputs] :
             {std::pair{false, std::vector{0, 1, 2, 2, 2}}, {true, std::vector{0, 1, 2, 0, 1}}})
        {
            const auto step = ActionVarSequence::CreateNew(3, doLoop);
            step->saveToVariable = isSaved;
            step->variableID = 1;
            // When saved, the variable holds the number of the next output, counted from 1, so
            // output 0 leaves a 2 behind. Without clearing it, a case would go on where the one
            // before it stopped. An unsaved place is kept in the step, which is new for each case.
            Of(VariableType::Integer).val = 0;
            EXPECT_EQ(run(*step), outputs);
        }
    }
    EXPECT_EQ(Of(VariableType::Integer).val, 3); // after 2, 3, 1 and 2
}

TEST_F(VariableStepsTest, DrawsOutputsThatDiffer)
{
    const auto step = ActionRandomCheck::CreateNew(2, true);
    step->saveToVariable = false;
    const int first = RunStep(*step);
    // With two outputs and no repeats the step has to alternate: after a first output of 1 come 0,
    // 1, 0 and so on. The last output is remembered in the step, so the same object is run
    // throughout.
    for (int time = 1; time < 9; ++time)
        EXPECT_EQ(RunStep(*step), time % 2 ? 1 - first : first);
}

TEST_F(VariableStepsTest, SwitchesByPopUpAndAssignsPresets)
{
    KickStarter::variablesManager()->varPresets = {VarPreset(variables, {})};
    // The preset was made from the variables in their order, so place 4 is the PopUp.
    KickStarter::variablesManager()->varPresets[0].presetValues[4].val = 2;
    RunStep(*ActionVarPreset::CreateNew_Global(0));

    const auto step = ActionVarPopup::CreateNew_Global(4);
    EXPECT_EQ(step->NumSockets(), 3);
    EXPECT_EQ(RunStep(*step), 2);
    engine::LogCapture log;
    // Variable 1 is the Integer, which has no labels to switch by, so no output is chosen.
    step->variableID = 1;
    EXPECT_EQ(RunStep(*step), -1);
    EXPECT_TRUE(log.Contains("is not a PopUp!"));
}

TEST_F(VariableStepsTest, StartsAndStopsTimers)
{
    const auto timer = std::make_shared<Timer>();
    KickStarter::variablesManager()->timers = {timer};
    RunStep(*ActionTimerSet::CreateNew(0, ActionTimerSet::TimerMethod::Start));
    EXPECT_TRUE(timer->IsRunning());
    RunStep(*ActionTimerSet::CreateNew(0, ActionTimerSet::TimerMethod::Stop));
    EXPECT_FALSE(timer->IsRunning());

    engine::LogCapture log;
    RunStep(*ActionTimerSet::CreateNew(5, ActionTimerSet::TimerMethod::Start));
    EXPECT_TRUE(log.Contains("Couldn't find the Timer with ID=5"));
}
