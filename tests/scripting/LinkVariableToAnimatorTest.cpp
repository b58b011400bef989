/*
 * Checks both directions of the link between a variable and the animator parameter of the same
 * name. A plain variable pushes its value to the animator, while one linked by CustomScript takes
 * its value from there when it is looked up and sends its own with Upload.
 */
#include "engine/animation/Animator.h"
#include "scripting/LinkVariableToAnimator.h"
#include "scripting/Variables.h"
#include "tests/scripting/VariablesTest.h"

using namespace Vel;

class LinkVariableToAnimatorTest : public VariablesTest
{
protected:
    // Members are initialised in this order, so the object must stay above the components that are
    // added to it.
    engine::SceneObject& object = AddObject("Lamp");
    engine::Animator& animator = object.AddComponent<engine::Animator>();
    Variables& variables = object.AddComponent<Variables>();
    std::shared_ptr<GVar> speed = Variable(1, VariableType::Integer, "speed");

    LinkVariableToAnimatorTest()
    {
        auto& controller = engine::resources.Create<engine::AnimatorController>();
        // The default of 2 differs from the variable's 0, which shows whose value won at the
        // start.
        controller.parameters = {{"speed", engine::AnimatorParameterType::Integer, 2}};
        animator.SetController(&controller);
        variables.vars = {speed};
    }

    void AddLink()
    {
        // The name must be set before the frames below run, as the link then looks for its
        // variable.
        object.AddComponent<LinkVariableToAnimator>().sharedVariableName = "speed";
        Run(0.1);
    }
};

TEST_F(LinkVariableToAnimatorTest, TheParameterFollowsTheVariable)
{
    AddLink();
    EXPECT_EQ(animator.GetInteger("speed"), 0);
    speed->SetIntegerValue(5);
    RunFrame();
    EXPECT_EQ(animator.GetInteger("speed"), 5);
}

TEST_F(LinkVariableToAnimatorTest, ALinkedVariableReadsTheParameter)
{
    speed->link = VarLink::CustomScript;
    speed->updateLinkOnStart = true;
    AddLink();
    EXPECT_EQ(speed->val, 2);

    animator.SetInteger("speed", 8);
    // No frame passes in between: the lookup itself fetches the 8.
    EXPECT_EQ(variables.GetVariable("speed")->val, 8);

    // While a save is written, the animator is left alone.
    EventManager::OnPrepareSaveThread(nullptr);
    animator.SetInteger("speed", 9);
    EXPECT_EQ(variables.GetVariable(1)->val, 8);
    EventManager::OnFinishSaving(nullptr);
    EXPECT_EQ(variables.GetVariable(1)->val, 9);

    speed->SetIntegerValue(3);
    speed->Upload(VariableLocation::Component, &variables);
    EXPECT_EQ(animator.GetInteger("speed"), 3);
}

TEST_F(LinkVariableToAnimatorTest, TellsWhatIsMissing)
{
    speed->label = "other";
    engine::LogCapture log;
    AddLink();
    EXPECT_TRUE(log.Contains("Variable 'speed' was not found for Link Variable To Animator on Lamp"));
}
