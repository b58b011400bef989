/*
 * Plays lists of audio steps against simulated time and checks when the lists move on and what is
 * heard afterwards. Marks made with Step write their names to a log, so a name there shows that
 * the wait before it is over. TakeLog hands out the names and empties the log, so a later check
 * sees just what came since. Where a list is skipped with EndCutscene, the audio must end up as if
 * the list had been played out.
 */
#include "actions/engine/ActionPause.h"
#include "actions/sound/ActionAmbience.h"
#include "actions/sound/ActionFootstepSounds.h"
#include "actions/sound/ActionMixerSnapshot.h"
#include "actions/sound/ActionMusic.h"
#include "actions/sound/ActionSound.h"
#include "actions/sound/ActionVolume.h"
#include "characters/FootstepSounds.h"
#include "characters/Player.h"
#include "characters/Surface.h"
#include "engine/audio/MixerSnapshot.h"
#include "kernel/StateHandler.h"
#include "sound/Ambience.h"
#include "sound/Music.h"
#include "sound/MusicStorage.h"
#include "tests/sound/SoundTest.h"

using namespace Vel;

class SoundStepsTest : public SoundFixture
{
};

TEST_F(SoundStepsTest, WaitForSoundsThatEnd)
{
    Sound& sound = AddSound(nullptr);
    // The bell lasts about a second: the mark is still missing after 0.9 seconds and is there
    // after 1.1.
    AddList({ActionSound::CreateNew_Play(&sound, bell, 0, false, false, true), Step("rung")}).Interact();
    Run(0.9);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"rung"}));

    // A looping sound has no end to wait for, so the list goes on at once although waiting is
    // asked for. The second step finds the sound already playing and does not hold the list
    // either. The stop does, for its fade of 0.5 seconds.
    AddList({ActionSound::CreateNew_Play(&sound, song, 1, true, false, true), Step("loops"),
             ActionSound::CreateNew_Play(&sound, nullptr, 0, false, true, true), Step("plays already"),
             ActionSound::CreateNew_Stop(&sound, 0.5f, true), Step("silent")})
        .Interact();
    EXPECT_EQ(TakeLog(), Log({"loops", "plays already"}));
    Run(0.6);
    EXPECT_EQ(TakeLog(), Log({"silent"}));
    EXPECT_FALSE(sound.IsPlaying());
}

TEST_F(SoundStepsTest, SkippedSoundsThatWouldHaveEndedStaySilent)
{
    Sound& effect = AddSound(nullptr);
    Sound& engineNoise = AddSound(song);
    Sound& wind = AddSound(nullptr);
    engineNoise.Play(true);
    AddList({ActionPause::CreateNew(5), ActionSound::CreateNew_Play(&effect, bell, 0, false, false, true),
             ActionSound::CreateNew_Play(&wind, rain, 0, true), ActionSound::CreateNew_Stop(&engineNoise)})
        .Interact();
    // The skip comes inside the pause of 5 seconds, before the sound steps had their turn. The
    // bell would be over by the end, so it stays silent, while the looping rain and the stopped
    // noise are lasting changes and must be made.
    Run(0.1);
    KickStarter::actionListManager()->EndCutscene();
    Run(0.1);
    EXPECT_FALSE(effect.IsPlaying());
    EXPECT_TRUE(wind.IsPlaying());
    EXPECT_FALSE(engineNoise.IsPlaying());
}

TEST_F(SoundStepsTest, MusicEndsAsItWouldHoweverTheSceneIsSkipped)
{
    for (const auto& [id, clip] : {std::pair(4, rain), {6, song}})
    {
        const auto& track = settings->musicStorages.emplace_back(std::make_shared<MusicStorage>());
        track->ID = id;
        track->audioClip = clip;
    }
    // Both engines look up the same two tracks, so 4 is the rain and 6 the song for ambience as
    // well.
    settings->ambienceStorages = settings->musicStorages;
    Music& music = *KickStarter::music();
    const Ambience& ambience = *KickStarter::stateHandler()->GetAmbienceEngine();

    const auto complete = ActionMusic::CreateNew_Play(4, false);
    complete->willWaitComplete = true;
    Cutscene& scene =
        AddList({ActionAmbience::CreateNew_Play(6, true, false, 1, false, true), complete,
                 ActionMusic::CreateNew_Play(6, true, false, 0.5f, true, true), ActionMusic::CreateNew_Stop(1, true),
                 ActionAmbience::CreateNew_Play(4, true, false, 1, true), Step("end")});
    for (const double skipAfter : {20.0, 0.5, 2.0, 5.2, 6.0, 6.4})
    {
        music.StopAll(0);
        scene.Interact();
        Run(skipAfter);
        KickStarter::actionListManager()->EndCutscene();
        Run(0.1);
        // Counting the marks catches an end that is missed as well as one that is run twice.
        EXPECT_EQ(TakeLog().size(), 1) << skipAfter; // the end
        Run(1);
        EXPECT_FALSE(music.IsPlaying()) << skipAfter;
        EXPECT_EQ(ambience.GetCurrentTrackID(), 4) << skipAfter;

        // The stopped song must still be remembered as the last queue, also when its steps were
        // skipped.
        music.ResumeLastQueue(0, true);
        EXPECT_EQ(music.GetCurrentTrackID(), 6) << skipAfter;
    }
}

TEST_F(SoundStepsTest, ChangeVolumesMixersAndFootsteps)
{
    Sound& sound = AddSound(song);
    sound.Play(true);
    AddList({ActionVolume::CreateNew(&sound, 0.2f, 1, true), Step("soft")}).Interact();
    Run(0.9);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log({"soft"}));
    EXPECT_NEAR(VolumeOf(sound), 0.2f, 0.02f);

    auto& mixer = engine::resources.Create<engine::AudioMixer>("Mixer");
    mixer.parameters = {{.name = "wind"}};
    auto& storm = engine::resources.Create<engine::MixerSnapshot>("Storm");
    auto& calm = engine::resources.Create<engine::MixerSnapshot>("Calm");
    storm.mixer = calm.mixer = &mixer;
    storm.parameters = {{.name = "wind", .decibels = 8}};
    calm.parameters = {{.name = "wind", .decibels = -40}};
    AddList({ActionMixerSnapshot::CreateNew_Single(&storm)}).Interact();
    EXPECT_EQ(mixer.GetDecibels("wind"), 8);
    // The weights are shares of their sum: (3 * 8 + 1 * -40) / 4 = -4 decibels.
    AddList({ActionMixerSnapshot::CreateNew_Mix({{&storm, 3}, {&calm, 1}}, &mixer)}).Interact();
    EXPECT_EQ(mixer.GetDecibels("wind"), -4);

    const auto& gravel = settings->surfaces.emplace_back(std::make_shared<Surface>());
    gravel->ID = 3;
    auto& steps = AddPlayer().Owner().AddComponent<FootstepSounds>();
    // No component is named here; isPlayer makes the step find the one on the player.
    const auto change = ActionFootstepSounds::CreateNew(nullptr, 3);
    change->isPlayer = true;
    AddList({change}).Interact();
    EXPECT_EQ(steps.CurrentSurface(), gravel.get());

    const engine::LogCapture log;
    AddList({ActionFootstepSounds::CreateNew(&steps, 5)}).Interact();
    EXPECT_TRUE(log.Contains("Surface with ID 5 not found"));
}

TEST_F(SoundStepsTest, WaitForTheirOwnSoundAndNoOther)
{
    Sound& radio = AddSound(nullptr);
    AddList({ActionSound::CreateNew_Play(&radio, bell, 0, false, false, true), Step("rung")}).Interact();
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log());
    // The rain takes over the same Sound halfway through the bell. It loops, so a wait that merely
    // asked whether the Sound is playing would not end.
    AddList({ActionSound::CreateNew_Play(&radio, rain, 0, true)}).Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"rung"}));
}

TEST_F(SoundStepsTest, WaitForMusicAlsoWhileTheTrackBeforeItFadesOut)
{
    for (const auto& [id, clip] : {std::pair(1, bell), {6, song}})
    {
        const auto& track = settings->musicStorages.emplace_back(std::make_shared<MusicStorage>());
        track->ID = id;
        track->audioClip = clip;
    }
    KickStarter::music()->Play(6, true);
    Run(1);
    const auto complete = ActionMusic::CreateNew_Play(1, false, false, 2);
    complete->willWaitComplete = true;
    AddList({complete, Step("end")}).Interact();
    // The song fades for 2 seconds before the bell is heard for about 1, so the end falls near 3.
    // The wait must not take the bell's silence during the fade for its end.
    Run(2.5);
    EXPECT_EQ(TakeLog(), Log());
    Run(1);
    EXPECT_EQ(TakeLog(), Log({"end"}));
}
