/*
 * Plays generated clips through audio sources and checks what is heard and when it ends. The
 * fixture opens the audio without a device, so that Run drives it: each frame moves the clock by
 * 0.02 s, which is 882 samples at 44100 Hz, and positions can be checked to the sample. Two tests
 * open a device instead, and in one of them it plays in real time on a thread of its own. Audio,
 * scenes and resources are shared by all tests, so the fixture opens and clears them around each
 * one.
 */
#include "engine/audio/Audio.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/MixerGroup.h"
#include "engine/audio/MixerSnapshot.h"
#include "engine/audio/Voice.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WriteSound.h"
#include <SDL.h>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>

using namespace engine;

namespace
{

class AudioTest : public testing::Test
{
protected:
    TemporaryFolder folder;

    AudioTest()
    {
        engine::clock = {};
        scenes.OpenEmpty("Test");
        audio.Open(false);
    }

    ~AudioTest() override
    {
        audio.Close();
        // Tests set these flags on the shared audio; the next one has to begin without a pause.
        audio.isPaused = false;
        audio.isSuspended = false;
        scenes.Clear();
        lifecycle.Clear();
        resources.Clear();
    }

    void Run(double seconds)
    {
        for (int frame = 0; frame < std::lround(seconds * 50); ++frame)
        {
            engine::clock.Advance(0.02);
            audio.Update();
            lifecycle.StartNew();
            lifecycle.RunLateFrame();
            // Comes last, so an object whose sound ended in this frame is gone when Run returns.
            lifecycle.DestroyMarked();
        }
    }

    AudioClip& MakeClip(const std::vector<float>& samples, int frequency = 44100)
    {
        // Each clip gets a name of its own, for the file as for the resources, which keep the clip
        // until the fixture clears them.
        const std::string name = "clip" + std::to_string(clipCount++);
        const auto path = folder.path / (name + ".wav");
        WriteSound(path, samples, frequency);
        return static_cast<AudioClip&>(*resources.Adopt(AudioClip::Import(path), name));
    }

    /// As long as told, and of the same loudness throughout.
    AudioClip& MakeClip(double seconds, float loudness = 0.5f)
    {
        return MakeClip(std::vector<float>(static_cast<std::size_t>(seconds * 44100), loudness));
    }

    static AudioSource& AddSource(AudioClip* clip)
    {
        auto& source = scenes.CreateObject("Source").AddComponent<AudioSource>();
        source.SetClip(clip);
        return source;
    }

    /// The newest sample that the source has played.
    static float Hear(const AudioSource& source)
    {
        float sample;
        source.GetOutput({&sample, 1});
        return sample;
    }

private:
    int clipCount = 0;
};

} // namespace

TEST_F(AudioTest, ClipEndsInStepWithTheClockThoughTheGameIsPaused)
{
    AudioSource& source = AddSource(&MakeClip(1));
    engine::clock.timeScale = 0;
    source.Play();
    // 49 frames of 882 samples leave 882 of the 44100; the next frame plays them and sets the
    // position back to 0.
    Run(0.98);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.GetSamplePosition(), 49 * 882);
    Run(0.02);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.GetSamplePosition(), 0);

    // Another frequency and pitch only change how fast it goes.
    AudioSource& fast = AddSource(&MakeClip(std::vector<float>(22050), 22050));
    // One second of sound takes half a second at twice the pitch: it still plays after 0.48 s and
    // is over after 0.52 s.
    fast.pitch = 2;
    fast.Play();
    Run(0.48);
    EXPECT_TRUE(fast.IsPlaying());
    Run(0.04);
    EXPECT_FALSE(fast.IsPlaying());
}

TEST_F(AudioTest, LoopGoesOnToTheSample)
{
    // Every sample tells its own index, so what is heard shows where the source has been.
    std::vector<float> samples(10000);
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] = static_cast<float>(i) / 10000;
    AudioSource& source = AddSource(&MakeClip(samples));
    source.loop = true;
    source.SetSamplePosition(5000);
    source.Play();
    Run(1);
    EXPECT_EQ(source.GetSamplePosition(), (5000 + 44100) % 10000);

    std::array<float, 9102> heard;
    // At position 9100, sample 9099 was the last one played. The second check goes back to the
    // first of the newest 4096 samples.
    source.GetOutput(heard);
    EXPECT_EQ(heard.back(), samples[9099]);
    EXPECT_EQ(heard[heard.size() - 4096], samples[9100 - 4096]);

    // The round that has begun is still played to its end: 900 samples are left, and two frames
    // have room for 1764.
    source.loop = false;
    Run(0.04);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, OneShotsPlayOverTheClip)
{
    AudioSource& source = AddSource(&MakeClip(1, 0.25f));
    source.Play();
    source.PlayOneShot(&MakeClip(0.1, 0.5f), 0.5f);
    source.PlayOneShot(nullptr);
    Run(0.06);
    // The clip's 0.25 and half of the one-shot's 0.5 add up to 0.5. After 0.16 s the one-shot of
    // 0.1 s is over.
    EXPECT_FLOAT_EQ(Hear(source), 0.5f);
    Run(0.1);
    EXPECT_FLOAT_EQ(Hear(source), 0.25f);

    // It is the source that plays, whichever of them sounds.
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    source.PlayOneShot(&MakeClip(0.1));
    EXPECT_TRUE(source.IsPlaying());
    Run(0.1);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, PausedListenerHoldsSoundsThatStillCountAsPlaying)
{
    AudioClip& clip = MakeClip(0.2);
    AudioSource& held = AddSource(&clip);
    AudioSource& menuMusic = AddSource(&clip);
    menuMusic.ignoreListenerPause = true;
    held.Play();
    menuMusic.Play();
    Run(0.1);

    audio.isPaused = true;
    Run(0.04);
    EXPECT_EQ(held.GetSamplePosition(), 4410);
    EXPECT_EQ(menuMusic.GetSamplePosition(), 4410 + 2 * 882);

    audio.isSuspended = true;
    // Suspending also holds the source that ignores the pause; this second would have ended both.
    Run(1);
    EXPECT_TRUE(held.IsPlaying());
    EXPECT_TRUE(menuMusic.IsPlaying());

    audio.isSuspended = false;
    // Three more frames bring the music from 6174 to 8820, the end of its 0.2 s, while the other
    // still waits at 4410.
    Run(0.06);
    EXPECT_TRUE(held.IsPlaying());
    EXPECT_FALSE(menuMusic.IsPlaying());

    audio.isPaused = false;
    Run(0.1);
    EXPECT_FALSE(held.IsPlaying());
}

TEST_F(AudioTest, PositionCanBeSetBeforeAndWhilePlaying)
{
    AudioClip& clip = MakeClip(1);
    AudioSource& source = AddSource(&clip);
    source.SetSamplePosition(1000);
    EXPECT_EQ(source.GetSamplePosition(), 1000);
    source.Play();
    // A second Play must not start anew, and the position set beforehand counts: 1000 + 882 =
    // 1882.
    source.Play();
    Run(0.02);
    EXPECT_EQ(source.GetSamplePosition(), 1882);
    source.SetSamplePosition(20000);
    Run(0.02);
    EXPECT_EQ(source.GetSamplePosition(), 20882);

    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    Run(0.1);
    source.Play();
    EXPECT_EQ(source.GetSamplePosition(), 20882);

    // Setting the same clip again doesn't disturb it; another one stops the source and puts it at
    // 0.
    source.SetClip(&clip);
    EXPECT_TRUE(source.IsPlaying());
    source.SetClip(&MakeClip(0.5));
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.GetSamplePosition(), 0);

    // Positions are held between 0 and the last sample: 0.5 s have 22050 samples, so the highest
    // is 22049.
    source.SetSamplePosition(-5);
    EXPECT_EQ(source.GetSamplePosition(), 0);
    source.SetSamplePosition(1 << 30);
    EXPECT_EQ(source.GetSamplePosition(), 22049);
}

TEST_F(AudioTest, SourcePlaysOnlyWhileItIsActive)
{
    AudioSource& source = AddSource(&MakeClip(1));
    source.playOnStart = true;
    source.Owner().SetActive(false);
    LogCapture log;
    // Refused with a message; it is playOnStart that starts the clip when the object becomes
    // active.
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_TRUE(log.Contains("'Source' can't play"));

    source.Owner().SetActive(true);
    EXPECT_TRUE(source.IsPlaying());
    source.SetEnabled(false);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, DistanceAndSideComeFromTheListener)
{
    AudioSource& source = AddSource(&MakeClip(1));
    // The loudness falls as the near distance over the distance: 5 / 20 of 0.5 is 0.125. Without
    // an enabled listener, or with a spatial blend of 0, it stays at 0.5.
    source.nearDistance = 5;
    source.GetTransform().SetPosition({20, 0, 0});
    source.spatialBlend = 1;
    source.Play();
    Run(0.1);
    EXPECT_FLOAT_EQ(Hear(source), 0.5f);

    auto& listener = scenes.CreateObject("Ears").AddComponent<AudioListener>();
    Run(0.1);
    EXPECT_NEAR(Hear(source), 0.125f, 0.001f);
    source.spatialBlend = 0;
    Run(0.1);
    EXPECT_NEAR(Hear(source), 0.5f, 0.001f);
    source.spatialBlend = 1;
    listener.SetEnabled(false);
    Run(0.1);
    EXPECT_NEAR(Hear(source), 0.5f, 0.001f);

    Voice voice(source.GetClip()->GetFile(), 0);
    // A balance to the right takes from the left side, here a half, and the right side keeps its
    // 0.5.
    voice.balance = 0.5f;
    AudioFrame frame;
    voice.Mix({&frame, 1});
    EXPECT_FLOAT_EQ(frame.left, 0.25f);
    EXPECT_FLOAT_EQ(frame.right, 0.5f);
}

TEST_F(AudioTest, SoundAtAPointLeavesNothingBehind)
{
    AudioClip& clip = MakeClip(0.1);
    AudioSource::PlayAtPoint(&clip, {1, 2, 3});
    AudioSource* source = scenes.FindFirst<AudioSource>();
    ASSERT_TRUE(source);
    EXPECT_EQ(source->GetClip(), &clip);
    EXPECT_EQ(source->GetTransform().GetPosition(), Vector3(1, 2, 3));
    // The clip takes five frames: after four the object is still there, after the fifth it is
    // gone. Stopping the source removes it too.
    Run(0.08);
    EXPECT_TRUE(scenes.FindFirst<AudioSource>());
    Run(0.02);
    EXPECT_FALSE(scenes.FindFirst<AudioSource>());

    AudioSource::PlayAtPoint(&clip, {});
    scenes.FindFirst<AudioSource>()->Stop();
    Run(0.02);
    EXPECT_FALSE(scenes.FindFirst<AudioSource>());
}

TEST_F(AudioTest, GroupsFollowTheMixer)
{
    auto& mixer = resources.Create<AudioMixer>("Main");
    mixer.parameters = {{"Music", 0}, {"Voices", -3}};
    auto& music = resources.Create<MixerGroup>();
    music.mixer = &mixer;
    music.parameter = "Music";
    AudioSource& source = AddSource(&MakeClip(5));
    source.mixerGroup = &music;
    source.Play();
    // About one half as a factor, which turns 0.5 into 0.25.
    mixer.SetDecibels("Music", -6.0206f);
    Run(0.1);
    EXPECT_NEAR(Hear(source), 0.25f, 0.001f);

    auto& quiet = resources.Create<MixerSnapshot>();
    quiet.mixer = &mixer;
    quiet.parameters = {{"Music", -20}};
    auto& loud = resources.Create<MixerSnapshot>();
    loud.parameters = {{"Music", 4}};

    mixer.SetDecibels("Music", 0);
    quiet.MoveTo(1);
    Run(0.5);
    EXPECT_NEAR(mixer.GetDecibels("Music"), -10, 0.01f);
    // Starts from the -10 reached so far and replaces the first move. The goal is the mean by
    // weight: (1 * -20 + 3 * 4) / 4 = -2.
    mixer.MoveTo(std::vector<WeightedSnapshot>{{&quiet, 1}, {&loud, 3}}, 1);
    EXPECT_NEAR(mixer.GetDecibels("Music"), -10, 0.01f);
    Run(2);
    EXPECT_NEAR(mixer.GetDecibels("Music"), -2, 0.01f);
    // No snapshots, no change. Voices keeps its -3 because neither snapshot names it.
    mixer.MoveTo({}, 0);
    EXPECT_NEAR(mixer.GetDecibels("Music"), -2, 0.01f);
    EXPECT_EQ(mixer.GetDecibels("Voices"), -3);

    LogCapture log;
    mixer.SetDecibels("Musik", 1);
    EXPECT_TRUE(log.Contains("The mixer 'Main' has no parameter 'Musik'"));
}

TEST_F(AudioTest, DeviceThreadPlaysWithoutFrames)
{
    // SDL chooses its driver when audio is opened, so the variable has to be set before. The dummy
    // driver needs no real device.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    audio.Open(true);
    unsetenv("SDL_AUDIODRIVER");

    AudioClip& clip = MakeClip(0.5);
    AudioSource& original = AddSource(&clip);
    AudioSource& copy = AddSource(&clip);
    original.Play();
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    {
        // The device thread must not play on between reading one position and starting the copy,
        // or the two would be out of step.
        const auto hold = audio.Hold();
        copy.SetSamplePosition(original.GetSamplePosition());
        copy.Play();
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    {
        const auto hold = audio.Hold();
        EXPECT_GT(copy.GetSamplePosition(), 0);
        EXPECT_EQ(copy.GetSamplePosition(), original.GetSamplePosition());
    }
    // Waits up to 5 s for a clip of 0.5 s, so that a slow machine doesn't fail the test.
    for (int wait = 0; wait < 500 && copy.IsPlaying(); ++wait)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_FALSE(copy.IsPlaying());
    EXPECT_FALSE(original.IsPlaying());
}

TEST(AudioClip, ReadsTheUsualFormats)
{
    const TemporaryFolder folder;
    for (const char* name : {"a.wav", "b.ogg", "c.flac"})
    {
        // 24000 samples for each of two channels at 48000 Hz, which is half a second.
        WriteSound(folder.path / name, std::vector<float>(2 * 24000), 48000, 2);
    }
    resources.Open(folder.path);
    for (const char* name : {"a", "b", "c"})
    {
        const AudioClip* clip = resources.Load<AudioClip>(name);
        ASSERT_TRUE(clip) << name;
        EXPECT_EQ(clip->GetSampleCount(), 24000);
        EXPECT_EQ(clip->GetChannelCount(), 2);
        EXPECT_EQ(clip->GetFrequency(), 48000);
        EXPECT_EQ(clip->GetLength(), 0.5f);
    }
    // No fixture clears the resources here, so the test does.
    resources.Clear();
}

TEST_F(AudioTest, WhatCannotBePlayedIsToldOnceWhenItIsFirstNeeded)
{
    std::ofstream(folder.path / "noise.ogg") << "This is no sound.";
    WriteSound(folder.path / "empty.wav", {});
    WriteSound(folder.path / "surround.wav", std::vector<float>(600), 44100, 6);
    for (const char* name : {"noise.ogg", "empty.wav", "surround.wav", "missing.wav"})
    {
        LogCapture log;
        const std::unique_ptr<Asset> asset = AudioClip::Import(folder.path / name);
        ASSERT_TRUE(log.Lines().empty()) << name << " is opened though nobody needs it";

        auto& clip = static_cast<AudioClip&>(*asset);
        AudioSource& source = AddSource(&clip);
        // Playing, the one-shot and the length each need the sound, yet together they may leave
        // just one line in the log.
        source.Play();
        source.PlayOneShot(&clip);
        EXPECT_FALSE(source.IsPlaying()) << name;
        EXPECT_EQ(clip.GetLength(), 0) << name;
        EXPECT_TRUE(log.Contains(name)) << name;
        EXPECT_EQ(log.Lines().size(), 1u) << name;
    }
}

TEST_F(AudioTest, ADeviceIsTakenWhenItAppears)
{
    setenv("SDL_AUDIODRIVER", "disk", 1);
    // The folder 'missing' doesn't exist, so the disk driver can't create its file and opening
    // fails.
    setenv("SDL_DISKAUDIOFILE", (folder.path / "missing/sound").c_str(), 1);
    {
        LogCapture log;
        audio.Open(true);
        EXPECT_TRUE(log.Contains("There is no sound"));
    }
    EXPECT_FALSE(audio.HasDevice());

    setenv("SDL_DISKAUDIOFILE", (folder.path / "sound").c_str(), 1);
    // Stands for a device that is plugged in. Update handles the event and opens the audio again,
    // now with a path that works.
    SDL_Event event = {};
    event.type = SDL_AUDIODEVICEADDED;
    SDL_PushEvent(&event);
    audio.Update();
    EXPECT_TRUE(audio.HasDevice());
    audio.Close();
    unsetenv("SDL_AUDIODRIVER");
    unsetenv("SDL_DISKAUDIOFILE");
}
