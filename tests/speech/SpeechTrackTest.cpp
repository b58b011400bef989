/*
 * Plays a track with two speech clips through a timeline director and checks which line the dialog
 * holds at chosen moments. The fixture builds clips, track and timeline; each test then changes a
 * clip, the playback mode or the wrap, lets time pass with Run and reads the latest speech through
 * Spoken. Each Run goes on from where the last one ended, so an expected text depends on the sum
 * of the runs before it.
 */
#include "speech/SpeechTrack.h"
#include "actions/engine/ActionTimeline.h"
#include "engine/timeline/TimelineDirector.h"
#include "persistence/ConstantID.h"
#include "tests/speech/SpeechTest.h"

using namespace Vel;

/// A timeline of five seconds in which Anna says something from 1 to 2 and from 2 to 3.
class SpeechTrackTest : public SpeechTest
{
protected:
    std::shared_ptr<SpeechTrack> track = std::make_shared<SpeechTrack>();
    engine::TimelineDirector& director = Add<engine::TimelineDirector>();

    SpeechTrackTest()
    {
        // The track finds its speaker by this number and holds no reference to her, so both have
        // to be the same.
        anna.Owner().AddComponent<ConstantID>().SetManualID(12);
        track->speakerConstantID = 12;
        for (const char* text : {"One", "Two"})
        {
            auto line = std::make_shared<SpeechPlayableClip>();
            line->speechPlayableData.messageText = text;
            // The size is read before the clip is added: the first clip sees 0 and starts at 1,
            // the second sees 1 and starts at 2.
            const double start = 1 + static_cast<double>(track->clips.size());
            track->clips.push_back({.start = start, .duration = 1, .shot = line});
        }
        auto& timeline = engine::resources.Create<engine::Timeline>();
        timeline.tracks = {track};
        timeline.duration = 5;
        director.SetTimeline(&timeline);
    }

    std::string Spoken() const
    {
        // No speech at all reads as an empty text, so the tests can compare without a check for
        // null.
        const auto speech = dialog.GetLatestSpeech();
        return speech ? speech->log.fullText : "";
    }
};

TEST_F(SpeechTrackTest, LinesLastAsLongAsTheirClips)
{
    track->playbackMode = SpeechTrackPlaybackMode::ClipDuration;
    director.Play();
    // The runs add up to 0.9, 1.1, 1.9, 2.1 and 3.1 seconds: just before and after each border of
    // the clips.
    Run(0.9);
    EXPECT_EQ(Spoken(), "");
    Run(0.2);
    EXPECT_EQ(Spoken(), "One");
    EXPECT_TRUE(dialog.CharacterIsSpeaking(&anna));
    Run(0.8);
    EXPECT_EQ(Spoken(), "One");
    Run(0.2);
    EXPECT_EQ(Spoken(), "Two");
    Run(1);
    EXPECT_EQ(Spoken(), "");

    // What she says besides is none of the track's business.
    Say("Something that takes its time");
    Run(0.5);
    EXPECT_EQ(Spoken(), "Something that takes its time");

    // Time stands at about 3.6 here, behind both clips. The jump back has to start the first line
    // again, and Stop has to end it without another frame.
    director.SetTime(1.5);
    Run(0.1);
    EXPECT_EQ(Spoken(), "One");
    director.Stop();
    EXPECT_EQ(Spoken(), "");
}

TEST_F(SpeechTrackTest, LinesMayTakeTheirOwnTime)
{
    auto& line = static_cast<SpeechPlayableClip&>(*track->clips[0].shot);
    line.speechPlayableData = {.lineID = 3, .messageText = "A long sentence that goes on"};
    // Without a text the second clip can't replace the first line, which has 28 characters and so
    // lasts 2.8 seconds, from 1 to 3.8. It is still there at 3.2, long after its clip, and gone at
    // 4.2.
    static_cast<SpeechPlayableClip&>(*track->clips[1].shot).speechPlayableData.messageText.clear();
    EXPECT_EQ(track->GetTranslationID(0), 3);

    director.Play();
    Run(3.2);
    EXPECT_EQ(Spoken(), "A long sentence that goes on");
    EXPECT_EQ(track->clips[1].name, "Speech text");
    Run(1);
    EXPECT_EQ(Spoken(), "");

    const engine::LogCapture log;
    track->name = "Chat";
    // Nobody has this ID. The line is still spoken, but as narration, and the log names the track
    // and the number.
    track->speakerConstantID = 13;
    director.Stop();
    director.SetTime(1);
    director.Play();
    Run(0.1);
    EXPECT_TRUE(log.Contains("Speech Track Chat cannot find speaker with Constant ID = 13"));
    EXPECT_TRUE(dialog.NarrationIsPlaying());
}

TEST_F(SpeechTrackTest, ALineEndsWithATimelineThatIsStoppedOrSkipped)
{
    // These 50 characters take five seconds, so after 2.5 seconds the clip is over and the line is
    // not. Only then does the test show that stopping or skipping ends the line itself.
    static_cast<SpeechPlayableClip&>(*track->clips[0].shot).speechPlayableData.messageText =
        "A long sentence that takes more time than its clip";
    track->clips.pop_back();
    const auto play = ActionTimeline::CreateNew_Play(&director, nullptr, true, false, true);
    const auto stop = ActionTimeline::CreateNew_Stop(&director, false, false);
    play->AssignValues({});
    stop->AssignValues({});
    for (const auto wrap : {engine::TimelineWrap::Stop, engine::TimelineWrap::Hold})
    {
        director.wrap = wrap;
        for (const bool isSkipped : {false, true})
        {
            SCOPED_TRACE(isSkipped ? "skipped" : "stopped");
            play->Run();
            Run(2.5);
            EXPECT_NE(Spoken(), "");
            if (isSkipped) play->Skip();
            else stop->Run();
            EXPECT_EQ(Spoken(), "");
            // No action list runs these two actions, so the test resets the flag itself before the
            // next of the four rounds.
            play->isRunning = false;
            director.Stop();
        }
    }

    // What is said at the timeline's own end takes its time.
    track->clips[0].start = 4;
    // The clip now ends together with the timeline at 5, but its line goes on until about 9: it is
    // there at 5.5 and gone at 10.5.
    director.wrap = engine::TimelineWrap::Stop;
    director.SetTime(0);
    director.Play();
    Run(5.5);
    EXPECT_FALSE(director.IsPlaying());
    EXPECT_NE(Spoken(), "");
    Run(5);
    EXPECT_EQ(Spoken(), "");
}
