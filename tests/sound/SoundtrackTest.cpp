#include "events/EventManager.h"
#include "kernel/StateHandler.h"
#include "persistence/MainData.h"
#include "persistence/Options.h"
#include "sound/Ambience.h"
#include "sound/Music.h"
#include "sound/MusicStorage.h"
#include "tests/sound/SoundTest.h"
#include "tests/support/Rounds.h"
#include <random>

using namespace Vel;

/// Track 1 is the bell, track 4 the rain, track 6 the song: each as long as its number, in seconds.
class SoundtrackTest : public SoundFixture
{
protected:
    Music& music;

    SoundtrackTest() : music(MakeMusic()) {}

    Music& MakeMusic()
    {
        for (const auto& [id, clip] : {std::pair(1, bell), {4, rain}, {6, song}})
        {
            const auto& track = settings->musicStorages.emplace_back(std::make_shared<MusicStorage>());
            track->ID = id;
            track->audioClip = clip;
        }
        settings->ambienceStorages = settings->musicStorages;
        KickStarter::options()->optionsData.musicVolume = 1;
        return *KickStarter::music();
    }

    engine::AudioClip* Clip() const { return music.audioSource()->GetClip(); }
    int Position() const { return music.audioSource()->GetSamplePosition(); }

    /// What plays is what should.
    bool IsSettled() const
    {
        const MusicStorage* track = music.GetSoundtrack(music.GetCurrentTrackID());
        return track ? music.IsPlaying() && Clip() == track->audioClip : !music.IsPlaying();
    }

    /// Of the copies that fade away.
    static std::vector<float> FadingVolumes()
    {
        std::vector<float> volumes;
        for (const engine::AudioSource* source : engine::scenes.FindAll<engine::AudioSource>())
        {
            if (source->GetName() == "Music crossfade") volumes.push_back(source->volume);
        }
        return volumes;
    }
};

TEST_F(SoundtrackTest, PlaysTracksInTurn)
{
    EXPECT_GT(music.Play(6, false), 0);
    EXPECT_EQ(music.Play(1, false, true), 0);
    EXPECT_EQ(music.Crossfade(4, false, true, 0.5f), 0);
    Run(5.9);
    EXPECT_EQ(music.GetCurrentTrackID(), 6);
    music.Play(6, false); // goes on where it is
    Run(0.2);
    EXPECT_EQ(Clip(), bell);

    // The next one fades in over the end of this one.
    Run(0.6);
    EXPECT_EQ(music.GetCurrentTrackID(), 4);
    EXPECT_EQ(Clip(), rain);
    EXPECT_TRUE(music.IsCrossfading());
    Run(0.6);
    EXPECT_FALSE(music.IsCrossfading());
    EXPECT_EQ(VolumeOf(music), 1);
    Run(3.5);
    EXPECT_EQ(music.GetCurrentTrackID(), -1);
    EXPECT_FALSE(music.IsPlaying());

    engine::LogCapture log;
    EXPECT_EQ(music.Play(5, false), 0);
    EXPECT_TRUE(log.Contains("Cannot play _Music - no AudioClip assigned to track 5!"));
}

TEST_F(SoundtrackTest, FadesFromTrackToTrack)
{
    music.Play(6, true);
    Run(1);
    EXPECT_EQ(music.Play(4, true, false, 2), 4);
    Run(1.1);
    EXPECT_FALSE(music.IsPlaying()); // silent after half of the time
    Run(0.8);
    EXPECT_FALSE(music.IsPlaying());
    Run(1.1);
    EXPECT_EQ(Clip(), rain);
    EXPECT_NEAR(VolumeOf(music), 0.5f, 0.05f);

    // Whoever changes his mind meanwhile gets what he asked for last.
    music.Play(6, true, false, 1);
    Run(0.2);
    music.Play(1, true, false, 0);
    Run(3);
    EXPECT_EQ(Clip(), bell);
    EXPECT_EQ(music.GetCurrentTrackID(), 1);

    EXPECT_EQ(music.Crossfade(6, true, false, 1), 1);
    Run(0.5);
    ASSERT_EQ(FadingVolumes().size(), 1);
    EXPECT_NEAR(FadingVolumes()[0], 0.5f, 0.05f);
    EXPECT_NEAR(VolumeOf(music), 0.5f, 0.05f);
    Run(0.6);
    EXPECT_TRUE(FadingVolumes().empty());
}

TEST_F(SoundtrackTest, LoopsOverItsOwnEnd)
{
    music.Play(4, true, false, 0, false, 0, 1);
    Run(3.5);
    EXPECT_TRUE(music.IsCrossfading());
    EXPECT_NEAR(Position(), 0.5 * 8000, 400);
    Run(0.6);
    EXPECT_FALSE(music.IsCrossfading());

    // An overlap as long as the track itself must not pile up.
    music.Play(1, true, false, 0, false, 0, 5);
    for (int frame = 0; frame < 200; ++frame)
    {
        RunFrame();
        EXPECT_LE(FadingVolumes().size(), 2);
    }
}

TEST_F(SoundtrackTest, ComesBackToWhereItWas)
{
    music.Play(6, true);
    Run(2);
    music.Play(4, true);
    Run(1);
    music.Play(6, true, false, 0, true);
    EXPECT_NEAR(Position(), 2 * 8000, 400);

    music.StopAll(0);
    Run(0.1);
    EXPECT_EQ(music.ResumeLastQueue(0, false), 0);
    EXPECT_EQ(music.GetCurrentTrackID(), 6);
    EXPECT_NEAR(Position(), 2 * 8000, 400);

    engine::LogCapture log;
    music.ResumeLastQueue(0, false);
    EXPECT_TRUE(log.Contains("as a track is already playing"));
}

TEST_F(SoundtrackTest, SavesAndLoads)
{
    music.Play(6, true);
    music.Crossfade(4, false, true, 2);
    Run(2);
    MainData saved;
    music.SaveMainData(saved);
    EXPECT_EQ(saved.musicQueueData, "6:1:0:0:0|4:0:2:1:0");
    EXPECT_NEAR(saved.musicTimeSamples, 2 * 8000, 400);

    music.StopAll(0);
    music.Play(1, true);
    music.LoadMainData(saved);
    EXPECT_EQ(music.GetCurrentTrackID(), 6);
    EXPECT_NEAR(Position(), 2 * 8000, 400);
    Run(2.5);
    EXPECT_EQ(Clip(), rain);

    // Nothing of the game before can be resumed in one that had no music; short entries are those of older games.
    music.LoadMainData({});
    EXPECT_FALSE(music.IsPlaying());
    engine::LogCapture log;
    music.ResumeLastQueue(0, false);
    EXPECT_TRUE(log.Contains("nothing in the queue"));
    saved.lastMusicQueueData = "4:1:0:0";
    saved.musicQueueData = "";
    music.LoadMainData(saved);
    music.ResumeLastQueue(0, true);
    EXPECT_EQ(Clip(), rain);

    // Where loading fades, what plays goes on into a game without music.
    settings->crossfadeMusicWhenLoading = true;
    settings->loadMusicFadeTime = 1;
    music.LoadMainData({});
    EXPECT_TRUE(music.IsPlaying());
    saved.musicQueueData = "6:1:0:0:0";
    music.LoadMainData(saved);
    EXPECT_TRUE(music.IsCrossfading());
    EXPECT_EQ(Clip(), song);

    // What has been stopped doesn't sound once more.
    Run(1.5);
    music.StopAll(0);
    music.LoadMainData(saved);
    EXPECT_FALSE(music.IsCrossfading());
}

TEST_F(SoundtrackTest, AmbienceGoesOnBesideMusic)
{
    Ambience& ambience = *KickStarter::stateHandler()->GetAmbienceEngine();
    Sound& band = AddSound(song, SoundType::Music);
    Sound& birds = AddSound(song, SoundType::SFX);
    band.Play(true);
    birds.Play(true);
    ambience.Play(4, true);
    music.Play(6, true);
    Run(0.2);
    EXPECT_FALSE(band.IsPlaying()); // makes way for other music
    EXPECT_TRUE(birds.IsPlaying());
    EXPECT_TRUE(ambience.IsPlaying());

    ASSERT_TRUE(engine::scenes.Load("Second"));
    Run(0.2);
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_TRUE(ambience.IsPlaying());

    // A pause is no end of the track.
    music.Play(1, false);
    music.Play(4, false, true);
    KickStarter::stateHandler()->SetEnforcePauseMode(true);
    Run(3);
    EXPECT_EQ(music.GetCurrentTrackID(), 1);
    KickStarter::stateHandler()->SetEnforcePauseMode(false);
    Run(1.2);
    EXPECT_EQ(music.GetCurrentTrackID(), 4);
}

/// Whatever scripts, saves and pauses do, in the end the track that counts as current is the one that is heard, and
/// nothing else.
TEST_F(SoundtrackTest, IsHeardAsItWasAsked)
{
    constexpr int tracks[] = {1, 4, 6};
    std::mt19937 random(11);
    const auto upTo = [&](int highest) { return std::uniform_int_distribution(0, highest)(random); };
    MainData saved;
    music.SaveMainData(saved);

    for (int round = 0; round < Rounds(40); ++round)
    {
        settings->crossfadeMusicWhenLoading = upTo(1) == 0;
        settings->loadMusicFadeTime = static_cast<float>(upTo(2)) / 2;
        std::string story;
        for (int step = 0; step < 8; ++step)
        {
            const int track = tracks[upTo(2)];
            const float fade = static_cast<float>(upTo(3)) / 2;
            const bool isQueued = upTo(3) == 0, resumes = upTo(1) == 0;
            const int action = upTo(7);
            story += " " + std::to_string(action) + ":" + std::to_string(track);
            switch (action)
            {
            case 0: music.Play(track, true, isQueued, fade, resumes); break;
            case 1: music.Crossfade(track, true, isQueued, fade, resumes); break;
            case 2: music.Play(track, false, isQueued, fade, resumes); break;
            case 3: music.Play(track, true, isQueued, fade, resumes, 0, fade); break;
            case 4: music.StopAll(fade); break;
            case 5:
                if (music.GetCurrentTrackID() < 0) music.ResumeLastQueue(fade, resumes);
                break;
            case 6: resumes ? music.SaveMainData(saved) : music.LoadMainData(saved); break;
            case 7: KickStarter::stateHandler()->SetEnforcePauseMode(resumes); break;
            }
            Run(static_cast<double>(upTo(30)) / 20);
        }
        KickStarter::stateHandler()->SetEnforcePauseMode(false);

        // By now every fade has ended, at the latest with the track after this one.
        for (int wait = 0; wait < 40 && (music.IsFading() || music.IsCrossfading() || !IsSettled()); ++wait)
            Run(0.25);
        EXPECT_TRUE(IsSettled()) << story;
        EXPECT_TRUE(FadingVolumes().empty() || music.IsCrossfading()) << story;
        music.StopAll(0);
        Run(0.1);
        EXPECT_FALSE(music.IsPlaying()) << story;
        EXPECT_TRUE(FadingVolumes().empty()) << story;
    }
}
