/*
 * Writes three sound files of constant level into the game folder, opens the project on them and
 * hands the loaded clips to the tests derived from it. Its helpers put a clip on a new sound
 * object and read the volume of the source behind a sound.
 */
#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "persistence/Options.h"
#include "sound/Sound.h"
#include "tests/scripting/ScriptTest.h"
#include "tests/support/WriteSound.h"

/// A game with a short sound ("Bell", 1 s) and two longer ones ("Rain", 4 s, and "Song", 6 s).
class SoundFixture : public ScriptTest
{
protected:
    engine::AudioClip* bell;
    engine::AudioClip* rain;
    engine::AudioClip* song;

    SoundFixture()
    {
        // At 8000 samples a second the number of samples sets the length: "Rain" gets 8000 * 4 =
        // 32000.
        for (const auto& [name, seconds] : {std::pair("Bell", 1), {"Rain", 4}, {"Song", 6}})
            WriteSound(folder.path / "game" / (std::string(name) + ".wav"), std::vector<float>(8000 * seconds, 0.5f),
                       8000);
        OpenProject();
        bell = engine::resources.Load<engine::AudioClip>("Bell");
        rain = engine::resources.Load<engine::AudioClip>("Rain");
        song = engine::resources.Load<engine::AudioClip>("Song");
        // Each test starts from default options, whatever volumes were set before.
        Vel::KickStarter::options()->optionsData = Vel::OptionsData();
    }

    static Vel::Sound& AddSound(engine::AudioClip* clip, Vel::SoundType type = Vel::SoundType::Other)
    {
        auto& source = Add<engine::AudioSource>("Sound");
        source.SetClip(clip);
        auto& sound = source.Owner().AddComponent<Vel::Sound>();
        sound.soundType = type;
        return sound;
    }

    static float VolumeOf(const Vel::Sound& sound) { return sound.audioSource()->volume; }
};
