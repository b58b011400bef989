/*
 * Plays timelines written as JSON and compares what their behaviours report with what playback
 * should cause: the order of play, pause and stop, the blend weights and the director's time.
 * Clips and the mixer are all narrators that append to one shared string, so a test can check a
 * whole sequence as one sentence. The fixture loads the timeline into a director and binds its
 * first track to a hero; tests then move time with Run and RunFrame. What the narrators record and
 * the actions that tests plant in them are static.
 */
#include "engine/reflect/Register.h"
#include "engine/timeline/TimelineDirector.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

std::string story;

/// Tells what it is told; as a mixer, the weights of its clips.
class Narrator : public TimelineBehaviour
{
    REFLECT(Narrator, TimelineBehaviour)

public:
    std::string name;
    std::function<void()> action; ///< in its next frame

    void OnPlay() override { story += name + " plays, "; }
    void OnPause() override { story += name + " pauses, "; }
    void OnStop() override { story += name + " stops, "; }

    void ProcessFrame(const TimelineFrame& frame) override
    {
        weights.clear();
        // An input that isn't playing is noted as -1, which can't be mistaken for a clip that
        // plays at weight 0.
        for (const TimelineInput& input : frame.inputs)
            weights.push_back(frame.isPlaying ? input.weight : -1);
        binding = frame.binding;
        // The function is moved out before the call, so it runs once and stays alive in a
        // temporary even if it ends the timeline and this narrator with it.
        if (action) std::exchange(action, nullptr)();
    }

    inline static std::vector<float> weights;
    inline static SceneObject* binding = nullptr;
};

class NarratorShot : public TimelineShot
{
    REFLECT(NarratorShot, TimelineShot, word, actor)

public:
    std::string word;
    std::string actor;
    // Copied into each narrator made while it is set, so with two clips both carry it. Begin
    // clears it, which is why a test must set it after Begin.
    inline static std::function<void()> action;
    inline static std::function<void()> actionWhenCreated;

    std::shared_ptr<TimelineBehaviour> CreateBehaviour(TimelineDirector& director) override
    {
        if (actionWhenCreated) std::exchange(actionWhenCreated, nullptr)();
        auto narrator = std::make_shared<Narrator>();
        // A found actor turns "a" into "a of Hero"; without one the name stays the bare word.
        const SceneObject* found = director.FindReference(actor);
        narrator->name = word + (found ? " of " + found->name : "");
        narrator->action = action;
        return narrator;
    }
};

class NarratorTrack : public TimelineTrack
{
    REFLECT(NarratorTrack, TimelineTrack)

public:
    std::shared_ptr<TimelineBehaviour> CreateMixer(TimelineDirector&) override
    {
        auto mixer = std::make_shared<Narrator>();
        mixer->name = "mixer";
        return mixer;
    }
};

class TimelineTest : public SceneTest
{
protected:
    TimelineDirector* director = nullptr;
    SceneObject* hero = nullptr;

    void Begin(const std::string& tracks)
    {
        WriteFile("assets/Scene.json", R"({"type": "Timeline", "tracks": [)" + tracks + "]}");
        Start();
        hero = &AddObject("Hero");
        director = &Add<TimelineDirector>("Director");
        director->SetTimeline(resources.Load<Timeline>("Scene"));
        director->SetBinding(0, hero);
        ASSERT_TRUE(director->GetTimeline());
        story.clear();
        NarratorShot::action = nullptr;
    }

    /// "a" in the first second, "b" from half a second before its end to the end of the second one.
    void BeginTwoClips()
    {
        Begin(R"({"type": "NarratorTrack", "clips": [
            {"duration": 1, "shot": {"type": "NarratorShot", "word": "a", "actor": "Hero"}},
            {"start": 0.5, "duration": 1.5, "shot": {"type": "NarratorShot", "word": "b"}}]})");
    }

    static std::string TakeStory() { return std::exchange(story, {}); }
};

} // namespace

REGISTER_TYPE(Narrator)
REGISTER_TYPE(NarratorShot)
REGISTER_TYPE(NarratorTrack)

TEST_F(TimelineTest, BlendsClipsThatOverlapAndStopsAtItsEnd)
{
    BeginTwoClips();
    EXPECT_EQ(director->GetDuration(), 2);
    director->Play();
    Run(0.75);
    RunFrame(); // the first frame shows the beginning
    EXPECT_EQ(TakeStory(), "a of Hero plays, b plays, ");
    EXPECT_EQ(Narrator::binding, hero);
    // At 0.75 the overlap from 0.5 to 1 is half over: (0.75 - 0.5) / 0.5 = 0.5, so "a" has faded
    // to a half and "b" has risen to it.
    ASSERT_EQ(Narrator::weights.size(), 2u);
    EXPECT_NEAR(Narrator::weights[0], 0.5f, 1e-4f);
    EXPECT_NEAR(Narrator::weights[1], 0.5f, 1e-4f);

    Run(1);
    EXPECT_EQ(TakeStory(), "a of Hero pauses, ");
    // A clip that ends is only paused; its stop comes when the director passes 2 and stops by
    // itself.
    Run(0.5);
    EXPECT_EQ(TakeStory(), "a of Hero stops, b pauses, b stops, mixer stops, ");
    EXPECT_FALSE(director->IsPlaying());
    EXPECT_EQ(director->GetTime(), 2);

    director->Play();
    RunFrame();
    EXPECT_EQ(director->GetTime(), 0) << "from the beginning again";
}

TEST_F(TimelineTest, PausesSeeksAndEvaluates)
{
    BeginTwoClips();
    director->SetTime(1.5);
    director->Play();
    RunFrame();
    EXPECT_EQ(TakeStory(), "b plays, ");

    director->Pause();
    Run(0.5);
    EXPECT_EQ(TakeStory(), "b pauses, ");
    EXPECT_EQ(director->GetTime(), 1.5);
    EXPECT_EQ(Narrator::weights, (std::vector<float>{-1, -1})) << "the mixer learns that nothing plays";
    director->Play();
    RunFrame();
    EXPECT_TRUE(director->IsPlaying());
    EXPECT_EQ(TakeStory(), "") << "a clip that goes on doesn't begin again";

    director->Stop();
    TakeStory();
    director->SetTime(0.25);
    director->Evaluate();
    EXPECT_EQ(TakeStory(), "a of Hero plays, ");
    director->Owner().SetActive(false);
    EXPECT_EQ(TakeStory(), "a of Hero pauses, a of Hero stops, b stops, mixer stops, ");
}

TEST_F(TimelineTest, LoopsAndHolds)
{
    BeginTwoClips();
    director->wrap = TimelineWrap::Loop;
    director->Play();
    // The second lap is about 0.1 old, so "a" plays again while "b", due at 0.5, doesn't yet.
    Run(2.1);
    EXPECT_EQ(TakeStory(), "a of Hero plays, b plays, a of Hero pauses, b pauses, a of Hero plays, ");
    EXPECT_TRUE(director->IsPlaying());

    director->wrap = TimelineWrap::Hold;
    Run(3);
    EXPECT_TRUE(director->IsPlaying());
    EXPECT_EQ(director->GetTime(), 2);
}

TEST_F(TimelineTest, PlaysAClipThatIsShorterThanAFrame)
{
    // The second clip has no shot and tells nothing; it keeps the timeline going to 2, so that no
    // stop follows within the second that is run.
    Begin(R"({"type": "NarratorTrack", "clips": [
        {"start": 0.501, "duration": 0.001, "shot": {"type": "NarratorShot", "word": "a"}},
        {"start": 1, "duration": 1}]})");
    director->Play();
    Run(1);
    EXPECT_EQ(TakeStory(), "a plays, a pauses, ");
}

TEST_F(TimelineTest, AClipMayEndEverythingThatPlaysIt)
{
    // The functions capture the fixture and read director when they run, so they act on the one
    // that the latest BeginTwoClips made.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"stop", [&] { director->Stop(); }},
        {"destroy", [&] { DestroyNow(&director->Owner()); }},
        {"change", [&] { director->SetTimeline(nullptr); }},
        {"play another", [&] { director->SetTimeline(&resources.Create<Timeline>()), director->Play(); }},
        {"leave", [&] { scenes.Load("Second"); }}};
    WriteFile("scenes/Second.json", R"({"objects": []})");
    for (const auto& [name, end] : ends)
    {
        SCOPED_TRACE(name);
        BeginTwoClips();
        NarratorShot::actionWhenCreated = end;
        director->Play();
        Run(1);
        EXPECT_EQ(story.find("plays"), std::string::npos) << story;

        BeginTwoClips();
        // Clip "a" ends everything in its first frame, before "b" has begun at 0.5, so "b" is
        // stopped without having played or paused.
        NarratorShot::action = end;
        director->Play();
        Run(1);
        EXPECT_EQ(TakeStory(), "a of Hero plays, a of Hero pauses, a of Hero stops, b stops, mixer stops, ");
    }
    // The static would otherwise keep a function that refers to this fixture beyond its life.
    NarratorShot::action = nullptr;
}

TEST_F(TimelineTest, AnimatesObjectsAndLeavesThemInPlaceWhenSkipped)
{
    WriteFile("assets/Move.json", R"({"type": "AnimationClip", "tracks": [
        {"field": "position.x", "curve": {"keys": [[0, 0, 10, 10], [1, 10, 10, 10]]}}]})");
    WriteFile("assets/Rise.json", R"({"type": "AnimationClip", "tracks": [
        {"field": "position.y", "curve": {"keys": [[0, 0, 4, 4], [1, 4, 4, 4]]}}]})");
    Begin(R"({"type": "ClipTrack", "clips": [{"shot": {"type": "ClipShot", "clip": "Move"}},
                                             {"start": 1, "shot": {"type": "ClipShot", "clip": "Rise"}}]})");
    director->Play();
    Run(0.5);
    RunFrame();
    EXPECT_NEAR(hero->transform.GetPosition().x, 5, 1e-3f);

    // Jumps from the middle of "Move" over the whole of "Rise". One evaluation has to leave x at
    // 10 and y at 4, the last values of both curves, and Stop must not take them back.
    director->SetTime(director->GetDuration());
    director->Evaluate();
    director->Stop();
    RunFrame();
    EXPECT_EQ(hero->transform.GetPosition(), Vector3(10, 4, 0));
}
