/*
 * Checks what a Sound plays and how loud, as options, speech, fades, pauses, changes of scene and
 * saves act on it. Several tests add a sound with a clip, run the game for some time, and compare
 * volume or sample position with what the elapsed time gives. Those that write a scene start the
 * program again before they open it, and fetch the options or clips they need from the new one.
 * Sledge is a moving object whose speed the test sets, and OnStopSound listens to the stop event.
 */
#include "tests/sound/SoundTest.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/dragging/DragBase.h"
#include "kernel/StateHandler.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "persistence/SoundData.h"
#include "speech/Dialog.h"

using namespace Vel;

namespace
{

// Outlives the single test, so one that reads it has to empty it first.
std::vector<float> stopFades;

void OnStopSound(Sound*, engine::AudioSource*, engine::AudioClip*, float fadeTime)
{
    stopFades.push_back(fadeTime);
}

} // namespace

/// Slides at a speed of its own.
class Sledge : public DragBase
{
    REFLECT(Sledge, DragBase)

public:
    float speed = 0;

    void UpdateMovement() override { PlayMoveSound(speed); }
};
REGISTER_TYPE(Sledge)

class SoundTest : public SoundFixture
{
};

TEST_F(SoundTest, FollowsTheOptionsAndMakesWayForVoices)
{
    KickStarter::options()->optionsData.musicVolume = 0.5f;
    KickStarter::speechManager()->musicDucking = 0.25f;
    KickStarter::speechManager()->sfxDucking = 1;
    Sound& music = AddSound(song, SoundType::Music);
    Sound& effect = AddSound(song, SoundType::SFX);
    Sound& other = AddSound(song, SoundType::Other);
    for (Sound* sound : {&music, &effect, &other})
    {
        sound->relativeVolume = 0.8f;
        sound->Play(true);
    }
    // The sound's own volume times the option: 0.8 * 0.5 = 0.4 for music, and 0.8 * 0.9 = 0.72 for
    // effects, where 0.9 is what the options start with. The third type follows neither of the
    // two.
    EXPECT_FLOAT_EQ(VolumeOf(music), 0.4f);
    EXPECT_FLOAT_EQ(VolumeOf(effect), 0.72f);
    EXPECT_FLOAT_EQ(VolumeOf(other), 0.8f);

    KickStarter::dialog()->StartDialog(nullptr, "Once upon a time", false, -1, false, false, bell);
    RunFrame();
    EXPECT_GT(VolumeOf(music), 0.3f); // on its way
    Run(0.5);
    // Ducking takes away its share of the volume: 0.4 * (1 - 0.25) = 0.3 for music, and with a
    // share of 1 nothing is left of the effect.
    EXPECT_NEAR(VolumeOf(music), 0.3f, 0.001f);
    EXPECT_NEAR(VolumeOf(effect), 0, 0.001f);
    EXPECT_FLOAT_EQ(VolumeOf(other), 0.8f);

    KickStarter::dialog()->KillDialog(true, true);
    settings->volumeControl = VolumeControl::AudioMixerGroups;
    music.Play(true);
    // With mixer groups the option is no longer part of the source's volume, so the relative 0.8
    // remains.
    EXPECT_FLOAT_EQ(VolumeOf(music), 0.8f);
}

TEST_F(SoundTest, HasItsVolumeWhenItBegins)
{
    const std::string parts = R"("components": [{"type": "AudioSource", "clip": "Song", "playOnStart": true},
                                                {"type": "Sound", "relativeVolume": 0.5}])";
    // One object begins with the scene, while the other is hidden and begins when the loop below
    // shows it. Both must have 0.5 * 0.4 = 0.2, the second without a frame in between.
    WriteScene("Second", R"({"name": "Fire", )" + parts + R"(}, {"name": "Stove", "active": false, )" + parts + "}");
    StartAgain();
    Options& options = *KickStarter::options();
    options.optionsData.sfxVolume = 0.4f;
    options.optionsData.speechVolume = 0.3f;
    OpenScene("Second");
    Run(0.1);
    for (const Sound* sound : engine::scenes.FindAll<Sound>(true))
    {
        sound->Owner().SetActive(true);
        const auto* source = sound->GetComponent<engine::AudioSource>();
        EXPECT_TRUE(source->IsPlaying()) << sound->GetName();
        EXPECT_FLOAT_EQ(source->volume, 0.2f) << sound->GetName();
    }
    KickStarter::dialog()->StartDialog(nullptr, "Once upon a time", false, -1, false, false,
                                       engine::resources.Load<engine::AudioClip>("Bell"));
    EXPECT_FLOAT_EQ(KickStarter::dialog()->GetNarratorAudioSource()->volume, 0.3f);
}

TEST_F(SoundTest, FadesToItsEnd)
{
    stopFades.clear();
    EventManager::OnStopSound.Add(&OnStopSound);
    Sound& sound = AddSound(song);
    sound.FadeIn(1, true);
    EXPECT_EQ(VolumeOf(sound), 0);
    Run(0.5);
    EXPECT_NEAR(VolumeOf(sound), 0.5f, 0.02f);
    Run(0.6);
    EXPECT_EQ(VolumeOf(sound), 1);

    // These frames end with the fade, to the instant.
    sound.FadeOut(0.5f);
    EXPECT_TRUE(sound.IsFadingOut());
    // 0.25 and 0.5 are exact as binary fractions, so two frames make up the fade without a
    // remainder.
    application->RunFrame(0.25);
    EXPECT_NEAR(VolumeOf(sound), 0.5f, 0.01f);
    sound.EndOld(SoundType::Other, nullptr); // has begun to end already
    EXPECT_EQ(stopFades, std::vector({0.5f}));
    application->RunFrame(0.25);
    EXPECT_FALSE(sound.IsPlaying());
    EXPECT_EQ(stopFades, std::vector({0.5f, 0.0f}));

    sound.Play(false);
    sound.ChangeRelativeVolume(0, 2);
    Run(1);
    EXPECT_NEAR(VolumeOf(sound), 0.5f, 0.15f); // it follows softly
    Run(1.5);
    EXPECT_NEAR(VolumeOf(sound), 0, 0.01f);
}

TEST_F(SoundTest, APauseHoldsAFade)
{
    Sound& sound = AddSound(rain);
    Sound& jingle = AddSound(rain);
    jingle.playWhilePaused = true;
    sound.FadeIn(1, false);
    jingle.FadeIn(1, false);
    Run(0.5);

    KickStarter::stateHandler()->SetEnforcePauseMode(true);
    // Long enough for the jingle to play to its end, while the other sound keeps its place and its
    // fade.
    Run(6);
    EXPECT_TRUE(sound.IsPlaying());
    EXPECT_TRUE(sound.IsFading());
    EXPECT_NEAR(VolumeOf(sound), 0.5f, 0.05f);
    EXPECT_FALSE(jingle.IsPlaying());

    KickStarter::stateHandler()->SetEnforcePauseMode(false);
    Run(0.6);
    EXPECT_EQ(VolumeOf(sound), 1);
    // 0.5 seconds before the pause and 0.6 + 3.5 after it make 4.6, by which time the clip is
    // over. The 6 paused seconds don't count.
    Run(3.5);
    EXPECT_FALSE(sound.IsPlaying());
}

TEST_F(SoundTest, OutlastsItsSceneOnce)
{
    const std::string radio = R"({"name": "Radio", "components": [
        {"type": "AudioSource", "clip": "Song", "loop": true, "playOnStart": true},
        {"type": "Sound", "surviveSceneChange": true}, {"type": "ConstantID", "constantID": 7}]})";
    WriteScene("Second", radio);
    StartAgain();
    const auto count = [] { return engine::scenes.FindAll<Sound>().size(); };

    OpenScene("Second");
    const engine::Ref<Sound> first = engine::scenes.FindFirst<Sound>();
    ASSERT_TRUE(first);
    // Standing elsewhere must not keep it from being matched with the radio of the scene when that
    // is opened again.
    first->GetTransform().SetPosition({1, 0, 0});
    // On each return the scene brings its own radio to the one that survived, and just one of the
    // two may remain.
    for (int visit = 0; visit < 2; ++visit)
    {
        OpenScene("Empty");
        Run(0.1);
        EXPECT_EQ(count(), 1);
        OpenScene("Second");
        Run(0.1);
        EXPECT_EQ(count(), 1);
        EXPECT_TRUE(engine::scenes.FindFirst<Sound>()->IsPlaying());
    }

    engine::scenes.FindFirst<Sound>()->Stop();
    engine::scenes.FindFirst<Sound>()->TryDestroy();
    EXPECT_EQ(count(), 0);
}

TEST_F(SoundTest, GoesOnWhenThePlayerComesBackToIt)
{
    WriteScene("Second", R"({"name": "Radio", "components": [
        {"type": "AudioSource", "clip": "Song", "loop": true, "playOnStart": true},
        {"type": "Sound", "surviveSceneChange": true}, {"type": "ConstantID", "constantID": 7}]})");
    StartAgain();
    rain = engine::resources.Load<engine::AudioClip>("Rain");
    const auto find = [] { return engine::scenes.FindFirst<Sound>(); };
    struct Case
    {
        const char* what;
        void (*changeElsewhere)(Sound& radio, engine::AudioClip* otherClip);
        bool goesOn;
    };
    const Case cases[] = {
        {"as it was", [](Sound&, engine::AudioClip*) {}, true},
        {"turned down", [](Sound& radio, engine::AudioClip*) { radio.ChangeRelativeVolume(0.1f); }, true},
        {"fading out", [](Sound& radio, engine::AudioClip*) { radio.FadeOut(5); }, false},
        {"another sound", [](Sound& radio, engine::AudioClip* otherClip) { radio.Play(otherClip, true, 8000); }, false},
    };
    for (const auto& [what, changeElsewhere, goesOn] : cases)
    {
        SCOPED_TRACE(what);
        OpenScene("Second");
        // Starts from the beginning in each case, whatever the case before has left behind.
        find()->Play(true);
        Run(2);
        OpenScene("Empty");
        changeElsewhere(*find(), rain);
        Run(1);
        OpenScene("Second");
        Run(0.1);
        ASSERT_EQ(engine::scenes.FindAll<Sound>().size(), 1);
        EXPECT_EQ(find()->GetScene(), engine::scenes.FindObject("Radio")->GetScene());
        EXPECT_EQ(find()->audioSource()->GetClip()->GetName(), "Song");
        // At 8000 samples a second, 2 + 1 + 0.1 seconds are 24800 samples if it went on, and 0.1
        // seconds are 800 if it began anew.
        EXPECT_NEAR(find()->audioSource()->GetSamplePosition(), goesOn ? 24800 : 800, 800);
        // Holds for the radio that was turned down to 0.1 as well: it goes on, but at the volume
        // that its scene gives it.
        EXPECT_FLOAT_EQ(VolumeOf(*find()), Options::GetSFXVolume());
        EXPECT_FALSE(find()->IsFading());
    }

    Run(1);
    KickStarter::RestartGame(false, "Second");
    Run(0.3);
    ASSERT_EQ(engine::scenes.FindAll<Sound>().size(), 1);
    // 0.3 seconds are 2400 samples. Had the sound gone on through the restart, it would be past
    // 8000.
    EXPECT_LT(find()->audioSource()->GetSamplePosition(), 4000);
}

TEST_F(SoundTest, ComesBackAtTheVolumeThatThePlayerWantsNow)
{
    Sound& fire = AddSound(song, SoundType::SFX);
    fire.Play(true);
    SoundData data;
    fire.GetSaveData(data);
    // Changed after the save, so the volume has to be worked out from the options again and not
    // taken from the data.
    KickStarter::options()->optionsData.sfxVolume = 0;
    fire.LoadData(data);
    EXPECT_EQ(VolumeOf(fire), 0);
    Run(0.5);
    EXPECT_EQ(VolumeOf(fire), 0);

    fire.Owner().SendMessage("Stop");
    EXPECT_FALSE(fire.IsPlaying());
}

TEST_F(SoundTest, GoesOnWhereItWasSaved)
{
    Sound& sound = AddSound(song);
    sound.relativeVolume = 0.5f;
    sound.Play(true);
    Run(1);
    sound.FadeOut(2);
    Run(1);
    SoundData data;
    sound.GetSaveData(data);
    EXPECT_EQ(data.clipID, "engine.AudioClipSong");

    Run(2);
    EXPECT_FALSE(sound.IsPlaying());
    sound.LoadData(data);
    // The fade of 2 seconds was saved after one, so half of the relative 0.5 is left. The
    // remaining second goes on after loading: the sound still plays after 0.5 and is over after
    // 1.1.
    EXPECT_NEAR(VolumeOf(sound), 0.25f, 0.01f);
    // One second before the fade and one within it are 2 * 8000 = 16000 samples.
    EXPECT_NEAR(sound.audioSource()->GetSamplePosition(), 16000, 400);
    Run(0.5);
    EXPECT_TRUE(sound.IsPlaying());
    Run(0.6);
    EXPECT_FALSE(sound.IsPlaying());
}

TEST_F(SoundTest, WhatSlidesIsHeardWhileItMoves)
{
    engine::SceneObject& object = AddObject("Sledge");
    // Hidden until the clip is set. The test never makes moveSound itself; it is there once the
    // object is shown and has run.
    object.SetActive(false);
    auto& sledge = object.AddComponent<Sledge>();
    sledge.moveSoundClip = rain;
    object.SetActive(true);
    sledge.speed = 1;
    Run(0.5);
    EXPECT_TRUE(sledge.moveSound->IsPlaying());
    EXPECT_NEAR(VolumeOf(*sledge.moveSound), 1, 0.01f);
    sledge.speed = 0;
    Run(0.5);
    EXPECT_NEAR(VolumeOf(*sledge.moveSound), 0, 0.01f);
}
