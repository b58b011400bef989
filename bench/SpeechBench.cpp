/*
 * Times three jobs of the speech and sound code: looking up a translation, advancing a line that
 * scrolls, and updating a hundred sounds. SpeakingGame sets up the settings, ten thousand
 * translated lines and an engine object with a Dialog, all of which the benchmarks reach through
 * KickStarter. The loops call the update methods directly instead of running whole frames, so
 * other components add nothing to the times.
 */
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "sound/Sound.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>

using namespace Vel;

namespace
{

/// A game that has as much to say as a large one.
class SpeakingGame : TemporaryGame
{
public:
    static constexpr int lineCount = 10000;

    SpeakingGame()
    {
        auto& settings = engine::resources.Create<SettingsManager>();
        settings.spawnPersistentEngineTemplate = false;
        KickStarter::SetSettingsManager(&settings);
        auto& speech = engine::resources.Create<SpeechManager>();
        speech.Languages = {{.name = "English"}, {.name = "Other"}};
        // The ids run from 0 to lineCount - 1 without gaps, so Translate can make up any id in
        // that range and there is a line for it.
        for (int id = 0; id < lineCount; ++id)
        {
            SpeechLine& line = speech.lines.emplace_back();
            line.lineID = id;
            line.text = "Line " + std::to_string(id);
            line.translationText = {"Translated " + std::to_string(id)};
        }
        KickStarter::SetSpeechManager(&speech);

        engine::SceneObject& object = engine::scenes.CreateObject("GameEngine");
        object.AddComponent<KickStarter>();
        object.AddComponent<EventManager>();
        object.AddComponent<Dialog>();
        KickStarter::SetGameEngine(&object);
        KickStarter::SetPersistentEngine();
    }

private:
    engine::LogCapture log; // such a scene lacks much that the framework asks for
};

void Translate(benchmark::State& state)
{
    const SpeakingGame game;
    const RuntimeLanguages& languages = *KickStarter::runtimeLanguages();
    int id = 0;
    // The step of 7919 has no factor in common with 10000, so the ids jump about (7919, 5838, 3757
    // and so on) and go through all the lines before one comes again.
    for (auto _ : state)
        benchmark::DoNotOptimize(languages.GetTranslation("Line", id = (id + 7919) % SpeakingGame::lineCount, 1));
}

/// One frame of a line that appears letter by letter.
void ScrollALine(benchmark::State& state)
{
    const SpeakingGame game;
    Dialog& dialog = *KickStarter::dialog();
    std::string text;
    // Eight of the forty words are bold, so the text has tags among its letters as well.
    for (int word = 0; word < 40; ++word)
        text += word % 5 == 0 ? "<b>word</b> " : "word ";
    KickStarter::speechManager()->scrollNarration = true;
    std::shared_ptr<Speech> line;
    for (auto _ : state)
    {
        // No frame is run here, so the clock has to be moved by hand for time to pass between
        // updates.
        engine::clock.Advance(engine::Application::fixedFrame);
        // There is no line in the first iteration, and a finished one is replaced by a new one.
        // The measured time therefore includes a start now and then.
        if (!line || !line->IsScrolling()) line = dialog.StartDialog(nullptr, text);
        dialog._LateUpdate();
        benchmark::DoNotOptimize(line->displayText);
    }
}

/// A frame of a hundred sounds.
void UpdateSounds(benchmark::State& state)
{
    const SpeakingGame game;
    std::vector<Sound*> sounds;
    for (int index = 0; index < 100; ++index)
    {
        engine::SceneObject& object = engine::scenes.CreateObject("Sound");
        object.AddComponent<engine::AudioSource>();
        // The pointers stay usable because the scene objects keep the components while the game is
        // alive.
        sounds.push_back(&object.AddComponent<Sound>());
        sounds.back()->ChangeRelativeVolume(0.5f, 1e6f);
    }
    for (auto _ : state)
    {
        for (Sound* sound : sounds)
            sound->_Update();
    }
}

} // namespace

BENCHMARK(Translate);
BENCHMARK(ScrollALine)->Unit(benchmark::kMicrosecond);
BENCHMARK(UpdateSounds)->Unit(benchmark::kMicrosecond);
