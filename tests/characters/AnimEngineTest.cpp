/*
 * Checks how characters and objects are animated by scripted steps and by their own movement,
 * under each animation engine. The constructor prepares an animator with the states and parameters
 * that the engines look for by name, and a step that plays "wave" on the walker. Tests change
 * single fields of that step, run it through RunStep and look at the waiting time, the visible
 * state and the character's state. The step keeps its fields from one run to the next within a
 * test.
 */
#include "actions/character/ActionCharAnim.h"
#include "actions/character/ActionCharHold.h"
#include "actions/character/ActionCharRender.h"
#include "actions/object/ActionAnim.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "tests/navigation/GroundTest.h"

using namespace Vel;

/// A character with an animator, whose states are one second long.
class AnimEngineTest : public GroundTest
{
protected:
    NPC& walker = AddCharacter({});
    engine::AnimatorController& controller = engine::resources.Create<engine::AnimatorController>("Hero");
    // Added to the walker's own object; it has no controller until the constructor body has filled
    // in the layers.
    engine::Animator& animator = walker.Owner().AddComponent<engine::Animator>();
    ActionCharAnim step;

    AnimEngineTest()
    {
        engine::AnimatorLayer& body = controller.layers.emplace_back();
        // The suffix is the direction. "wave" exists with and without one, so a step can be tested
        // both ways.
        for (const char* name : {"idle_D", "idle_R", "idle_L", "walk_R", "walk_L", "wave", "wave_R"})
            body.states.push_back({.name = name});
        // A second layer for the head, which can show another direction than the body.
        engine::AnimatorLayer& head = controller.layers.emplace_back();
        for (const char* name : {"idle_D", "idle_R", "HideHead"})
            head.states.push_back({.name = name});
        for (const char* name : {"Speed", "Turn", "Angle"})
            controller.parameters.push_back({.name = name});
        controller.parameters.push_back({.name = "Direction", .type = engine::AnimatorParameterType::Integer});
        controller.parameters.push_back({.name = "Open", .type = engine::AnimatorParameterType::Trigger});
        animator.SetController(&controller);

        step.animChar = &walker;
        step.willWait = true;
        step.clip2D = "wave";
    }

    bool Shows(const char* state, int layer = 0) { return animator.GetCurrentState(layer).IsName(state); }

    /// In seconds, as a list runs it.
    float RunStep(Action& action)
    {
        action.isRunning = false;
        action.AssignValues({});
        action.Run();
        int frames = 0;
        for (; action.isRunning && frames < 600; ++frames)
        {
            RunFrame();
            action.Run();
        }
        return static_cast<float>(frames) * engine::clock.GetFrameTime();
    }
};

TEST_F(AnimEngineTest, ASpriteShowsTheWayItsCharacterGoes)
{
    RunFrame();
    EXPECT_TRUE(Shows("idle_D"));
    walker.MoveToPoint({2, 0});
    Run(0.5);
    EXPECT_TRUE(Shows("walk_R"));
    Run(2);
    EXPECT_TRUE(Shows("idle_R"));

    walker.frameFlipping = Vel_2DFrameFlipping::LeftMirrorsRight;
    walker.MoveToPoint({0, 0});
    Run(0.5);
    // The character walks left, but its left is the mirrored right, so the state for the right is
    // shown although "walk_L" exists.
    EXPECT_TRUE(Shows("walk_R"));
}

TEST_F(AnimEngineTest, AScriptWaitsForItsClip)
{
    RunFrame();
    EXPECT_NEAR(RunStep(step), 1, 0.05f);
    EXPECT_EQ(walker.charState, CharState::Idle);

    // Blended in for half of its length
    step.fadeTime = 0.5f;
    step.idleAfter = false;
    // The fade runs within the clip's second and must not be added to it, which would give 1.5.
    EXPECT_NEAR(RunStep(step), 1, 0.05f);
    // Without idleAfter the character stays in its custom state until another step resets it.
    EXPECT_EQ(walker.charState, CharState::Custom);

    step.method = AnimMethodChar::ResetToIdle;
    step.idleAfterCustom = false;
    EXPECT_EQ(RunStep(step), 0);
    EXPECT_EQ(walker.charState, CharState::Idle);
}

TEST_F(AnimEngineTest, AScriptNeverWaitsForAClipThatDoesNotPlay)
{
    for (const AnimationEngine engine :
         {AnimationEngine::SpritesEngine, AnimationEngine::SpritesEngineComplex, AnimationEngine::StateMachine})
    {
        walker.SetAnimEngine(engine);
        step.methodStateMachine = AnimMethodCharStateMachine::PlayCustom;
        // The controller has no such state. The step must go on at once with a message, or the
        // script would wait for an end that never comes.
        step.clip2D = "dance";
        engine::LogCapture log;
        EXPECT_EQ(RunStep(step), 0);
        ASSERT_FALSE(log.Lines().empty());
        EXPECT_NE(log.Lines().back().find("Cannot play clip dance on Walker"), std::string::npos);

        // Another state takes the place of the clip.
        step.clip2D = "wave";
        // Run by hand instead of through RunStep, so that the clip can be replaced while the step
        // is still waiting.
        step.AssignValues({});
        step.Run();
        EXPECT_TRUE(step.isRunning);
        animator.Play("walk_L", 0, 0);
        RunFrame();
        step.Run();
        EXPECT_FALSE(step.isRunning);
        // The interrupted step leaves the character in its custom state, which the next engine
        // must not start with.
        walker.charState = CharState::Idle;
    }
}

TEST_F(AnimEngineTest, ASkippedClipGoesOnNearItsEnd)
{
    RunFrame();
    step.willWait = false;
    step.includeDirection = true;
    walker.SetSpriteDirection(CharDirection::Right);
    step.AssignValues({});
    // Skipping doesn't leave out the clip but puts it near its end, so the character looks as if
    // it had played. The direction is added to the name as usual.
    step.Skip();
    RunFrame();
    EXPECT_TRUE(Shows("wave_R"));
    EXPECT_GE(animator.GetCurrentState().normalizedTime, 0.8f);
}

TEST_F(AnimEngineTest, AHeadTurnsByItself)
{
    walker.separateTalkingLayer = true;
    engine::SceneObject& thing = AddObject("Thing");
    thing.transform.SetPosition({5, -1});
    walker.SetHeadTurnTarget(&thing.transform, {}, true);
    Run(1);
    // The thing lies mostly to the right, but only the head's layer turns there; the body keeps
    // facing down.
    EXPECT_TRUE(Shows("idle_D"));
    EXPECT_TRUE(Shows("idle_R", 1));

    step.hideHead = true;
    step.willWait = false;
    RunStep(step);
    RunFrame();
    EXPECT_TRUE(Shows("HideHead", 1));
}

TEST_F(AnimEngineTest, ParametersTellWhatTheCharacterDoes)
{
    walker.SetAnimEngine(AnimationEngine::SpritesEngineComplex);
    walker.MoveToPoint({5, 0});
    Run(1);
    // The engine writes these by itself while the character walks to the right: its speed, the
    // angle 270 and the direction's number 2.
    EXPECT_NEAR(animator.GetFloat("Speed"), walker.walkSpeedScale, 0.01f);
    EXPECT_EQ(animator.GetFloat("Angle"), 270);
    EXPECT_EQ(animator.GetInteger("Direction"), 2);

    // The door has been opened already.
    step.methodStateMachine = AnimMethodCharStateMachine::ChangeParameterValue;
    step.stateMachineParameterType = StateMachineParameterType::Trigger;
    step.parameterName = "Open";
    step.parameterValue = 1;
    step.AssignValues({});
    // A skipped step must not set the trigger, as it would still be waiting to fire afterwards.
    // The same step run normally does set it.
    step.Skip();
    EXPECT_FALSE(animator.GetBool("Open"));
    RunStep(step);
    EXPECT_TRUE(animator.GetBool("Open"));
}

TEST_F(AnimEngineTest, ClipsAnimateAModel)
{
    const auto makeClip = [](const char* name)
    {
        auto& clip = engine::resources.Create<engine::AnimationClip>(name);
        clip.length = 0.5f;
        return &clip;
    };
    auto& player = walker.Owner().AddComponent<engine::ClipPlayer>();
    walker.idleAnim = makeClip("Idle");
    walker.headLookLeftAnim = makeClip("Look left");
    walker.headLookRightAnim = makeClip("Look right");
    walker.SetAnimEngine(AnimationEngine::Legacy);
    // Find gives nothing for a clip that hasn't been played yet, so that is checked before the
    // clip is asked.
    const auto isPlaying = [&](const char* name) { return player.Find(name) && player.Find(name)->isEnabled; };
    Run(0.4);
    ASSERT_TRUE(isPlaying("Idle"));

    // Half a turn to the left shows as half the weight of the clip for the left. Its speed is zero
    // because the clip is a pose blended in by weight, not a movement that runs.
    walker.GetAnimEngine()->TurnHead({-0.5f, 0});
    EXPECT_EQ(player.Find("Look left")->weight, 0.5f);
    EXPECT_EQ(player.Find("Look left")->speed, 0);
    walker.GetAnimEngine()->TurnHead({});
    EXPECT_FALSE(isPlaying("Look left"));

    // A loop is waited for once.
    step.clip = makeClip("Wave");
    step.playModeBase = AnimPlayMode::Loop;
    // A loop has no end of its own, so the step waits for one length of 0.5 seconds and leaves the
    // clip running.
    EXPECT_NEAR(RunStep(step), 0.5f, 0.05f);
    EXPECT_EQ(walker.charState, CharState::Custom);
    EXPECT_TRUE(isPlaying("Wave"));

    step.method = AnimMethodChar::StopCustom;
    step.fadeTime = 0.2f;
    RunStep(step);
    // Longer than the fade of 0.2 seconds, during which the clip may still count as playing.
    Run(0.3);
    EXPECT_FALSE(isPlaying("Wave"));

    step.method = AnimMethodChar::ResetToIdle;
    RunStep(step);
    RunFrame();
    EXPECT_TRUE(isPlaying("Idle"));
}

TEST_F(AnimEngineTest, StepsPlayAStateUnderEachEngineWithAnAnimator)
{
    ActionAnim animate;
    animate.animator = &animator;
    animate.methodStateMachine = AnimMethodStateMachine::PlayCustom;
    animate.clip2D = "wave";
    animate.willWait = true;
    step.methodStateMachine = AnimMethodCharStateMachine::PlayCustom;
    for (const AnimationEngine engine :
         {AnimationEngine::SpritesEngine, AnimationEngine::SpritesEngineComplex, AnimationEngine::StateMachine})
    {
        SCOPED_TRACE(engine::NameOf(engine));
        walker.SetAnimEngine(engine);
        animate.animationEngine = engine;
        for (Action* action : std::array<Action*, 2>{&step, &animate})
        {
            walker.charState = CharState::Custom; // it leaves the animator alone
            // Back to another state before each step, so that "wave" can't be left from the one
            // before.
            animator.Play("idle_D");
            RunFrame();
            EXPECT_NEAR(RunStep(*action), 1, 0.05f) << action->GetType().GetName();
            EXPECT_TRUE(Shows("wave")) << action->GetType().GetName();
        }
    }
}

TEST_F(AnimEngineTest, StepsChangeParametersUnderEachEngineThatHasThem)
{
    const engine::LogCapture log;
    for (const AnimationEngine engine : {AnimationEngine::SpritesEngineComplex, AnimationEngine::StateMachine})
    {
        SCOPED_TRACE(engine::NameOf(engine));
        walker.SetAnimEngine(engine);
        RunStep(*ActionCharAnim::CreateNew_StateMachine_ChangeParameterValue(&walker, "Angle", 12.5f));
        // Read before a further frame, as an engine may write the angle itself while the character
        // is drawn.
        EXPECT_EQ(animator.GetFloat("Angle"), 12.5f);

        // A value different from the first step's, so that the second can't pass on what the first
        // has set.
        const auto animate = ActionAnim::CreateNew_StateMachine_ChangeParameterValue(&animator, "Angle", 40.0f);
        animate->animationEngine = engine;
        RunStep(*animate);
        EXPECT_EQ(animator.GetFloat("Angle"), 40);
        RunFrame();
    }
    EXPECT_FALSE(log.Contains("is grounded")) << "no parameter asks for that";
}

TEST_F(AnimEngineTest, AStepPlaysAndStopsTheClipOfAnObject)
{
    auto& flag = Add<engine::ClipPlayer>("Flag");
    ActionAnim animate;
    animate.animationEngine = AnimationEngine::Legacy;
    animate._anim = &flag;
    animate.clip = &engine::resources.Create<engine::AnimationClip>("Flutter");
    animate.clip->length = 0.5f;
    animate.playMode = AnimPlayMode::Loop;
    animate.willWait = true;
    const auto flutters = [&] { return flag.Find("Flutter") && flag.Find("Flutter")->isEnabled; };
    // As for a character, a loop is waited for once and then goes on until it is stopped.
    EXPECT_NEAR(RunStep(animate), 0.5f, 0.05f);
    EXPECT_TRUE(flutters());

    animate.method = AnimMethod::StopCustom;
    RunStep(animate);
    RunFrame();
    EXPECT_FALSE(flutters());
}

TEST_F(AnimEngineTest, AScriptLetsAHandReachForSomethingAndLetGo)
{
    engine::SceneObject* hand = &walker.Owner();
    for (const char* part : {"Shoulder", "Elbow", "Hand"})
    {
        // Each part becomes the child of the one before, one unit further along x, so the hand
        // rests at x = 3.
        hand = &hand->AddChild(std::make_unique<engine::SceneObject>(part));
        hand->transform.SetLocalPosition({1, 0, 0});
    }
    animator.limbs.rightHand = hand;
    walker.SetAnimEngine(AnimationEngine::StateMachine);
    RunFrame();
    // The shelf is about 1.41 from the shoulder at x = 1. The arm is two units long and can reach
    // it by bending.
    const engine::Vector3 atRest = hand->transform.GetPosition(), shelf(2, 1, 0);

    ActionCharHold reach;
    reach._char = &walker;
    reach.charHoldMethod = ActionCharHold::CharHoldMethod::MoveHandWithIK;
    reach.hand = Hand::Right;
    reach.objectToHold = &AddObject("Cup");
    reach.objectToHold->transform.SetPosition(shelf);
    RunStep(reach);
    // The step itself doesn't wait for the hand, so the movement gets its time here, both for
    // reaching out and for letting go.
    Run(1.1);
    EXPECT_LT(Distance(hand->transform.GetPosition(), shelf), 0.01f);

    reach.ikHoldMethod = ActionCharHold::IKHoldMethod::Release;
    RunStep(reach);
    Run(1.1);
    EXPECT_LT(Distance(hand->transform.GetPosition(), atRest), 0.01f);
}

TEST_F(AnimEngineTest, AScriptChoosesHowACharacterIsDrawn)
{
    ActionCharRender render;
    render._char = &walker;
    render.renderLock_direction = RenderLock::Set;
    render.direction = CharDirection::Left;
    render.renderLock_scale = RenderLock::Set;
    // In percent, so the character's scale becomes 0.5.
    render.scale = 50;
    render.setNewDirections = true;
    // With both flags set there are eight directions.
    render.spriteDirectionData = SpriteDirectionData(true, true);
    RunStep(render);
    EXPECT_EQ(walker.GetSpriteDirection(), "_L");
    EXPECT_EQ(walker.spriteScale, 0.5f);
    EXPECT_EQ(walker.spriteDirectionData().SpriteDirections().size(), 8u);
}
