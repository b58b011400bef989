/*
 * Plays small controllers, written as JSON, on one object and reads what they make of its fields.
 * A controller has layers of states, a state may play a clip, and a frame advances the states,
 * follows their transitions and writes the result. The fixture writes two clips that move the
 * object along x, so its x tells which state plays and how far it has come. Begin has to run
 * before a test touches the animator, which is null until then. Helper classes record events and
 * state changes, or set goals for hand and eyes.
 */
#include "engine/animation/Animator.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

/// Notes what the animator tells.
class Listener : public Component
{
    // A clip's event names its operation as text, so the methods have to be listed here to be
    // found.
    REFLECT(Listener, Component)
    REFLECT_OPERATIONS(PlayFootstep, Say)

public:
    std::string heard;

    void PlayFootstep() { heard += "step "; }
    void Say(const std::string& word) { heard += word + " "; }
};

// Writes each call into one shared text, so that a test can check their order. The text is static
// because the behaviours are made from the controller's JSON and the test holds none of them; it
// has to be cleared before use.
class StateDiary : public StateBehaviour
{
    REFLECT(StateDiary, StateBehaviour, word)

public:
    inline static std::string text;
    std::string word;

    void OnCreated(Animator&) override { text += word + " created, "; }
    void OnStateEntered(Animator&, const AnimatorStateInfo&, int) override { text += word + " entered, "; }
    void OnStateUpdated(Animator&, const AnimatorStateInfo&, int) override { text += word + " updated, "; }
    void OnStateLeft(Animator&, const AnimatorStateInfo&, int) override { text += word + " left, "; }
};

/// Reaches for something, and looks at it.
class Reacher : public Component
{
    REFLECT(Reacher, Component)

public:
    Vector3 thing;
    float weight = 1;

    // Called through goalsDue with the number of a layer; the first layer's call is enough to set
    // the goals. Position, rotation and look share the weight, so 0 leaves hand and head to the
    // animation.
    void OnGoalsDue(int layer)
    {
        if (layer != 0) return;
        auto* animator = GetComponent<Animator>();
        animator->goals.SetPosition(Goal::RightHand, thing, weight);
        animator->goals.SetRotation(Goal::RightHand, Quaternion::FromEuler({0, 0, 30}), weight);
        animator->goals.SetLookAt(thing, weight, 0.5f, 1);
    }
};

/// A hero whose states move it along x: "Stand" stays at 1, "Walk" goes from 0 to 10 in a second, again and again.
class AnimatorTest : public SceneTest
{
protected:
    Animator* animator = nullptr;

    void SetUp() override
    {
        WriteFile("assets/Stand.json",
                  R"({"type": "AnimationClip", "tracks": [{"field": "position.x", "curve": {"keys": [[0, 1]]}}]})");
        // Both slopes are 10, which makes the curve a straight line: x is 10 times the time within
        // the round. A footstep comes in the middle of each round.
        WriteFile("assets/Walk.json",
                  R"({"type": "AnimationClip", "loop": true,
                      "tracks": [{"field": "position.x", "curve": {"keys": [[0, 0, 10, 10], [1, 10, 10, 10]]}}],
                      "events": [{"time": 0.5, "operation": "PlayFootstep"}]})");
    }

    // Takes the members of the controller's JSON without the braces and the type. The file is
    // there before Start, and a controller that fails to load is reported here.
    void Begin(const std::string& controller)
    {
        WriteFile("assets/Hero.json", R"({"type": "AnimatorController", )" + controller + "}");
        Start();
        animator = &Add<Animator>("Hero");
        animator->SetController(resources.Load<AnimatorController>("Hero"));
        ASSERT_TRUE(animator->GetController());
    }

    void BeginWithTwoStates()
    {
        // Stand comes first and is therefore the state that the animator begins with.
        Begin(R"("layers": [{"states": [{"name": "Stand", "clip": "Stand"}, {"name": "Walk", "clip": "Walk"}]}])");
        RunFrame();
    }

    float GetX() const { return animator->GetTransform().GetLocalPosition().x; }
    bool IsIn(std::string_view state) const { return animator->GetCurrentState().IsName(state); }
};

} // namespace

REGISTER_TYPE(Listener)
REGISTER_TYPE(StateDiary)
REGISTER_TYPE(Reacher)

TEST_F(AnimatorTest, AStateThatIsPlayedInEveryFrameGoesOn)
{
    BeginWithTwoStates();
    EXPECT_TRUE(IsIn("Stand"));
    EXPECT_EQ(GetX(), 1);

    animator->Play("Walk");
    EXPECT_TRUE(IsIn("Stand")) << "until the animator advances";
    RunFrame();
    EXPECT_TRUE(IsIn("Walk"));
    EXPECT_EQ(GetX(), 0) << "the first picture";

    // Playing the state that already plays must not restart it, or x would stay at 0. 90 frames of
    // 1/60 s make 1.5 rounds, and half way through the second one x is 5.
    for (int frame = 0; frame < 90; ++frame)
    {
        animator->Play("Walk");
        RunFrame();
    }
    EXPECT_NEAR(animator->GetCurrentState().normalizedTime, 1.5f, 1e-4f);
    EXPECT_TRUE(animator->GetCurrentState().loop);
    EXPECT_NEAR(GetX(), 5, 1e-3f);
}

TEST_F(AnimatorTest, ATimeSeeksAlsoInTheStateThatPlays)
{
    BeginWithTwoStates();
    // The times go forward and back. The frame after a seek shows exactly the sought time, so 0.3
    // gives 3, and the speed of 0 during the call must not matter.
    for (const float time : {0.3f, 0.8f, 0.1f})
    {
        animator->speed = 0;
        animator->Play("Walk", 0, time);
        animator->speed = 1;
        RunFrame();
        EXPECT_NEAR(GetX(), time * 10, 1e-4f);
    }
    animator->Play("Walk", 0, 0.5f);
    animator->Advance(0);
    EXPECT_NEAR(GetX(), 5, 1e-4f) << "without waiting for the frame";
}

TEST_F(AnimatorTest, CrossFadesByAPartOfTheNewState)
{
    BeginWithTwoStates();
    animator->CrossFade("Walk", 0.5f);
    // The fade takes half of Walk's one second. The extra frame shows its start; 0.25 s later Walk
    // is at 2.5 and has half of the weight, which makes (1 + 2.5) / 2 = 1.75.
    Run(0.25 + 1.0 / 60);
    EXPECT_TRUE(IsIn("Stand"));
    EXPECT_TRUE(animator->GetNextState().IsName("Walk"));
    EXPECT_NEAR(GetX(), (1 + 2.5f) / 2, 1e-3f);

    Run(0.3);
    EXPECT_TRUE(IsIn("Walk"));
    EXPECT_FALSE(animator->GetNextState());

    animator->CrossFade("Walk", 0);
    RunFrame();
    EXPECT_EQ(animator->GetCurrentState().normalizedTime, 0) << "a cross-fade begins anew";
}

TEST_F(AnimatorTest, FollowsItsParameters)
{
    // Jump has no clip, yet its exit time of 1 counts as a second: the state is still there after
    // 0.5 s and gone after 1.1 s. The transition to it belongs to the layer, so it can also be
    // reached from Walk.
    Begin(
        R"("parameters": [{"name": "Speed"}, {"name": "Jump", "type": "Trigger"}, {"name": "Color", "type": "Integer"}],
             "layers": [{
               "states": [
                 {"name": "Stand", "clip": "Stand",
                  "transitions": [{"to": "Walk", "conditions": [{"parameter": "Speed", "test": "Above", "value": 0.1}]}]},
                 {"name": "Walk", "clip": "Walk",
                  "transitions": [{"to": "Stand", "conditions": [{"parameter": "Speed", "test": "Below", "value": 0.1}]}]},
                 {"name": "Jump", "transitions": [{"to": "Stand", "exitTime": 1}]}],
               "transitions": [{"to": "Jump", "conditions": [{"parameter": "Jump"}]}]}])");
    RunFrame();
    animator->SetFloat("Speed", 1);
    Run(0.1);
    EXPECT_TRUE(IsIn("Walk"));

    animator->SetTrigger("Jump");
    Run(0.5);
    EXPECT_TRUE(IsIn("Jump"));
    EXPECT_FALSE(animator->GetBool("Jump")) << "used up";
    // Otherwise Stand would go straight on to Walk when Jump is over.
    animator->SetFloat("Speed", 0);
    Run(0.6);
    EXPECT_TRUE(IsIn("Stand"));

    // Whole numbers are cut off towards zero: -2.7 becomes -2, not -3.
    animator->SetFloat("Color", -2.7f);
    EXPECT_EQ(animator->GetInteger("Color"), -2);
    // Unknown names and a layer that doesn't exist are ignored: the parameter reads as 0, and the
    // state stays.
    animator->SetFloat("Unknown", 3);
    EXPECT_EQ(animator->GetFloat("Unknown"), 0);
    animator->Play("Unknown");
    animator->CrossFade("Walk", 0, 7);
    Run(0.1);
    EXPECT_TRUE(IsIn("Stand"));
    EXPECT_FALSE(animator->HasState("Unknown"));
}

TEST_F(AnimatorTest, TellsOfStatesAndEvents)
{
    StateDiary::text.clear();
    Begin(R"("layers": [{"states": [
        {"name": "Walk", "clip": "Walk", "behaviours": [{"type": "StateDiary", "word": "walk"}]}, {"name": "Stand"}]}])");
    auto& listener = animator->Owner().AddComponent<Listener>();
    RunFrame();
    RunFrame();
    animator->Play("Stand");
    RunFrame();
    // A state isn't updated in the frame that enters it, nor in the one that leaves it.
    EXPECT_EQ(StateDiary::text, "walk created, walk entered, walk updated, walk left, ");

    animator->Play("Walk");
    // Passes 0.5, 1.5 and 2.5, hence three steps.
    Run(2.6);
    EXPECT_EQ(listener.heard, "step step step ");
}

TEST_F(AnimatorTest, ALeapOverManyRoundsTellsOfTheLastOnes)
{
    Begin(R"("parameters": [{"name": "Time"}], "layers": [{"states": [
        {"name": "Walk", "clip": "Walk", "timeParameter": "Time"}]}])");
    auto& listener = animator->Owner().AddComponent<Listener>();
    // The parameter sets the state's time, so one frame can leap over a billion rounds. The events
    // told of such leaps are limited: 2000 characters have room for 400 steps of 5.
    for (const float time : {0.0f, 1e9f, -1e30f, 2.0f})
    {
        animator->SetFloat("Time", time);
        RunFrame();
    }
    EXPECT_TRUE(listener.heard.starts_with("step step "));
    EXPECT_LT(listener.heard.size(), 2000u);
}

TEST_F(AnimatorTest, KeepsItsStateWhileDisabledWhenAskedTo)
{
    BeginWithTwoStates();
    for (const bool isKept : {true, false})
    {
        animator->keepStateWhenDisabled = isKept;
        animator->Play("Walk");
        Run(0.5);
        animator->Owner().SetActive(false);
        Run(0.5);
        animator->Owner().SetActive(true);
        RunFrame();
        EXPECT_EQ(IsIn("Walk"), isKept);
    }
}

TEST_F(AnimatorTest, AnimatesAnyField)
{
    WriteFile("assets/one.json", R"({"type": "Sprite"})");
    WriteFile("assets/two.json", R"({"type": "Sprite"})");
    WriteFile("assets/Stand.json", R"({"type": "AnimationClip", "tracks": [
        {"child": "Body", "component": "SpriteRenderer", "field": "sprite", "values": ["one", "two"]},
        {"child": "Body", "component": "SpriteRenderer", "field": "color.a", "curve": {"keys": [[0, 0.5]]}},
        {"child": "Body/Hat", "field": "active", "curve": {"keys": [[0, 0]]}},
        {"child": "Body", "field": "rotation.z", "curve": {"keys": [[0, 350]]}}]})");
    Begin(R"("layers": [{"states": [{"name": "Stand", "clip": "Stand"}, {"name": "Nothing"}]}])");
    // Added after the controller but before the first frame, in time for the tracks to find them
    // by path.
    SceneObject& body = animator->Owner().AddChild(std::make_unique<SceneObject>("Body"));
    const SceneObject& hat = body.AddChild(std::make_unique<SceneObject>("Hat"));
    auto& renderer = body.AddComponent<SpriteRenderer>();
    RunFrame();
    ASSERT_TRUE(renderer.sprite);
    EXPECT_EQ(renderer.sprite->GetName(), "one");
    EXPECT_EQ(renderer.color.a, 0.5f);
    EXPECT_FALSE(hat.IsActive());
    EXPECT_EQ(body.transform.GetLocalRotation(), Quaternion::FromEuler({0, 0, 350}));
    Run(0.6);
    EXPECT_EQ(renderer.sprite->GetName(), "two");

    // What a state doesn't animate goes back to what it was, and is then free.
    animator->Play("Nothing");
    RunFrame();
    EXPECT_FALSE(renderer.sprite);
    EXPECT_EQ(renderer.color.a, 1);
    EXPECT_TRUE(hat.IsActive());
    // A script's value must last now, since the state that plays has no track for it.
    renderer.color.a = 0.2f;
    RunFrame();
    EXPECT_EQ(renderer.color.a, 0.2f);
}

TEST_F(AnimatorTest, LayersLieOverOneAnother)
{
    WriteFile("assets/Lean.json",
              R"({"type": "AnimationClip", "tracks": [{"field": "position.x", "curve": {"keys": [[0, 5]]}}]})");
    Begin(R"("layers": [{"states": [{"name": "Stand", "clip": "Stand"}]},
                        {"name": "Lean", "weight": 0.25, "states": [{"name": "Lean", "clip": "Lean"}]},
                        {"blend": "Additive", "states": [{"name": "Walk", "clip": "Walk"}]}])");
    RunFrame();
    // 1 * 0.75 + 5 * 0.25 = 2, and Walk adds 0 at its start. Half a second later it adds 5.
    EXPECT_EQ(GetX(), 2);
    Run(0.5);
    EXPECT_NEAR(GetX(), 7, 1e-3f);
    animator->SetLayerWeight(1, 1);
    animator->SetLayerWeight(2, 0);
    RunFrame();
    EXPECT_EQ(GetX(), 5);
}

TEST_F(AnimatorTest, RootMotionGoesOnFromWhereTheObjectIs)
{
    Begin(R"("layers": [{"states": [{"name": "Walk", "clip": "Walk"}]}])");
    animator->applyRootMotion = true;
    animator->GetTransform().SetLocalPosition({100, 0, 0});
    // 2.25 rounds of 10 are added to the 100. The jump from 10 to 0 at the end of a round must not
    // pull the object back. The extra frame makes up for the first, which moves nothing.
    Run(2.25);
    RunFrame();
    EXPECT_NEAR(GetX(), 122.5f, 1e-2f);

    animator->GetTransform().SetLocalEuler({0, 0, 90});
    Run(1);
    EXPECT_NEAR(GetX(), 122.5f, 1e-2f);
    EXPECT_NEAR(animator->GetTransform().GetLocalPosition().y, 10, 1e-2f) << "where it is turned to";
}

TEST_F(AnimatorTest, HandsAndEyesFollowTheirGoals)
{
    BeginWithTwoStates();
    SceneObject& root = animator->Owner();
    const auto add = [](SceneObject& parent, const char* name, const Vector3& position) -> SceneObject&
    {
        SceneObject& child = parent.AddChild(std::make_unique<SceneObject>(name));
        child.transform.SetLocalPosition(position);
        return child;
    };
    // Two bones of length 1 reach 2 units from the shoulder. Stand moves the root to x = 1, so the
    // shoulder is at (1, 1, 0) and the three things below are between 1.1 and 1.5 units away.
    SceneObject& shoulder = add(root, "Shoulder", {0, 1, 0});
    SceneObject& elbow = add(shoulder, "Elbow", {1, 0, 0});
    SceneObject& hand = add(elbow, "Hand", {1, 0, 0});
    SceneObject& body = add(root, "Body", {0, 1, 0});
    SceneObject& head = add(body, "Head", {0, 1, 0});
    animator->limbs = {.rightHand = &hand, .body = &body, .head = &head};
    auto& reacher = root.AddComponent<Reacher>();
    animator->goalsDue.Add(&reacher, &Reacher::OnGoalsDue);

    for (const Vector3 thing : {Vector3(2, 2, 0), Vector3(1.5f, 0.5f, 1), Vector3(1, 2, -0.5f)})
    {
        reacher.thing = thing;
        RunFrame();
        EXPECT_LT((hand.transform.GetPosition() - thing).Length(), 1e-3f) << thing.x;
        EXPECT_LT(Angle(hand.transform.GetRotation(), Quaternion::FromEuler({0, 0, 30})), 0.1f);
        EXPECT_LT(Angle(head.transform.GetForward(), thing - head.transform.GetPosition()), 0.5f);
    }
    // 9 units from the shoulder, so the arm can merely be stretched to its full length.
    reacher.thing = {10, 1, 0};
    RunFrame();
    EXPECT_NEAR((hand.transform.GetPosition() - shoulder.transform.GetPosition()).Length(), 2, 1e-3f)
        << "as far as it gets";
    reacher.weight = 0;
    RunFrame();
    EXPECT_EQ(hand.transform.GetLocalEuler(), Vector3::Zero);
    EXPECT_EQ(elbow.transform.GetLocalEuler(), Vector3::Zero);
    EXPECT_EQ(head.transform.GetLocalEuler(), Vector3::Zero);
}
