/*
 * Plays timeline tracks on a character and checks what they do to its animation and its head. The
 * fixture gives the walker an animator with a few named states and parameters; Play wraps one
 * track in a new timeline, binds it to the walker and starts it. The clips don't move the
 * character: Push shifts its transform before each frame, and the animation has to follow from
 * that movement. Results are read from the animator, or from the head turn events that the
 * character raises.
 */
#include "characters/animation/AnimEngine.h"
#include "characters/animation/CharacterAnimation2DTrack.h"
#include "characters/animation/CharacterAnimation3DTrack.h"
#include "characters/animation/HeadTurnTrack.h"
#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "events/EventManager.h"
#include "engine/timeline/TimelineDirector.h"
#include "tests/navigation/GroundTest.h"

using namespace Vel;

/// A character that a timeline of ten seconds drives.
class CharacterTracksTest : public GroundTest
{
protected:
    NPC& walker = AddCharacter({1, 0});
    engine::AnimatorController& controller = engine::resources.Create<engine::AnimatorController>("Hero");
    // This initialiser uses walker, and members are initialised in the order of their declaration,
    // so walker has to stay above it.
    engine::Animator& animator = walker.Owner().AddComponent<engine::Animator>();
    engine::TimelineDirector& director = Add<engine::TimelineDirector>();

    CharacterTracksTest()
    {
        engine::AnimatorLayer& body = controller.layers.emplace_back();
        for (const char* name : {"idle_D", "idle_R", "walk_D", "walk_R", "run_U"})
            body.states.push_back({.name = name});
        for (const char* name : {"Speed", "Turn"})
            controller.parameters.push_back({.name = name});
        animator.SetController(&controller);
    }

    void Play(const std::shared_ptr<engine::TimelineTrack>& track)
    {
        auto& timeline = engine::resources.Create<engine::Timeline>();
        timeline.duration = 10;
        timeline.tracks = {track};
        director.SetTimeline(&timeline);
        // Binding 0 belongs to the first track, the only one in this timeline. It is set before
        // Play, so the track knows its character from the first frame.
        director.SetBinding(0, &walker.Owner());
        director.Play();
    }

    /// Moved by something else, on the screen.
    void Push(const engine::Vector3& velocity, double seconds)
    {
        for (double time = 0; time < seconds; time += engine::clock.GetFrameTime())
        {
            engine::Transform& place = walker.GetTransform();
            // The step is made before the frame runs, so the frame sees the character displaced by
            // exactly the given velocity.
            place.SetPosition(place.GetPosition() + velocity * engine::clock.GetFrameTime());
            RunFrame();
        }
    }

    bool Shows(const char* state) { return animator.GetCurrentState(0).IsName(state); }
};

TEST_F(CharacterTracksTest, ASpriteWalksAsItIsMoved)
{
    auto shot = std::make_shared<CharacterAnimation2DShot>();
    shot->turnInstantly = true;
    auto track = std::make_shared<CharacterAnimation2DTrack>();
    track->clips = {{.start = 0, .duration = 2, .shot = shot}};
    Play(track);
    Push({1, 0, 0}, 0.5);
    EXPECT_TRUE(Shows("walk_R"));
    EXPECT_TRUE(walker.AnimationControlledByAnimationShot());

    // A pause of the game isn't the character's.
    engine::clock.timeScale = 0;
    Run(0.2);
    EXPECT_TRUE(Shows("walk_R"));
    engine::clock.timeScale = 1;
    // Time runs again but nothing pushes it, so now it counts as standing, and the shot lets go of
    // the animation.
    Run(0.2);
    EXPECT_TRUE(Shows("idle_R"));
    EXPECT_FALSE(walker.AnimationControlledByAnimationShot());

    // 0.5, 0.2 and 1.5 seconds of running time make 2.2, past the clip's end at 2. The character
    // is still being pushed then, yet no longer shown walking.
    Push({1, 0, 0}, 1.5);
    EXPECT_FALSE(walker.AnimationControlledByAnimationShot());
    EXPECT_TRUE(Shows("idle_R"));

    // The clip shares this shot, so the changes apply once the timeline is played again from 0.
    // The push still goes to the right, which makes "run_U" the proof that the shot's own
    // direction and speed win.
    shot->forceDirection = true;
    shot->charDirection = CharDirection::Up;
    shot->moveSpeed = PathSpeed::Run;
    director.Stop();
    director.SetTime(0);
    director.Play();
    Push({1, 0, 0}, 0.5);
    EXPECT_TRUE(Shows("run_U"));
    // Only half a second of the two is over, so stopping must give the animation back in the
    // middle of a clip.
    director.Stop();
    EXPECT_FALSE(walker.AnimationControlledByAnimationShot());
}

TEST_F(CharacterTracksTest, AModelIsToldItsSpeed)
{
    walker.SetAnimEngine(AnimationEngine::StateMachine);
    walker.turnParameter = "Turn";
    auto track = std::make_shared<CharacterAnimation3DTrack>();
    track->clips = {{.start = 0, .duration = 5, .shot = std::make_shared<CharacterAnimation3DShot>()}};
    walker.SetLookDirection({1, 0, 0}, true);
    RunFrame();
    Play(track);
    Push(walker.TransformForward() * 2, 2);
    EXPECT_NEAR(animator.GetFloat("Speed"), 1, 0.05f);

    engine::clock.timeScale = 0;
    // While time stands still, distance over frame time would be 0 / 0, and a NaN fails any
    // EXPECT_NEAR.
    Run(0.1);
    EXPECT_NEAR(animator.GetFloat("Speed"), 1, 0.05f); // a number still
    engine::clock.timeScale = 1;
    // About four seconds have passed of a clip of five, so it is the track itself that brings the
    // speed down to 0.
    Run(2);
    EXPECT_EQ(animator.GetFloat("Speed"), 0);
}

TEST_F(CharacterTracksTest, TheHeadTurnsFromClipToClip)
{
    auto track = std::make_shared<HeadTurnTrack>();
    for (const char* name : {"Moon", "Cat"})
    {
        AddObject(name);
        auto shot = std::make_shared<HeadTurnShot>();
        shot->headTurnTarget = name;
        // The size is read before the clip is added, so the starts are 0 and 1. With two seconds
        // each, the clips overlap from 1 to 2, and the cat has to take over from the moon just
        // once.
        track->clips.push_back({.start = static_cast<double>(track->clips.size()), .duration = 2, .shot = shot});
    }
    walker.SetAnimEngine(AnimationEngine::StateMachine);
    std::vector<std::string> targets;
    // The handlers are plain function pointers, which the + makes of the lambdas, and so can't
    // capture. They reach the local list through this static pointer.
    static std::vector<std::string>* heard = nullptr;
    heard = &targets;
    EventManager::OnSetHeadTurnTarget.Add(+[](Char*, engine::Transform* target, const engine::Vector3&, bool)
                                          { heard->push_back(target->GetName()); });
    EventManager::OnClearHeadTurnTarget.Add(+[](Char*, bool) { heard->push_back("none"); });
    Play(track);
    Run(4);
    EXPECT_EQ(targets, std::vector<std::string>({"Moon", "Cat", "none"}));
}
