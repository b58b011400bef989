#include "engine/audio/AudioClip.h"
#include "engine/resources/AssetBundle.h"
#include "engine/resources/TextAsset.h"
#include "engine/scene/Lifecycle.h"
#include "persistence/Options.h"
#include "scripting/RuntimeVariables.h"
#include "speech/RuntimeLanguages.h"
#include "tests/speech/SpeechTest.h"
#include "tests/support/WriteSound.h"

using namespace Vel;

using DialogTest = SpeechTest;

TEST_F(DialogTest, EachSpeakerSaysOneLineAtATime)
{
    // Starting Two ends One because both belong to Anna. The narration has no speaker, so it goes
    // on beside them.
    const auto first = Say("One");
    const auto narration = dialog.StartDialog(nullptr, "Meanwhile");
    const auto second = Say("Two");
    EXPECT_FALSE(first->isAlive);
    EXPECT_TRUE(narration->isAlive);
    EXPECT_EQ(dialog.GetLatestSpeech(), second);
    EXPECT_EQ(anna.GetCurrentSpeech(), second.get());

    // Say is called in the same way both times. Switching off the enforced cutscene mode is what
    // makes Three a background line.
    EXPECT_FALSE(second->isBackground);
    KickStarter::stateHandler()->SetEnforceCutsceneMode(false);
    EXPECT_TRUE(Say("Three")->isBackground);

    // Three has taken the place of Two, so one line of Anna's and the narration are left. The kill
    // limited to characters removes the first and leaves 1; the kill without limits removes the
    // narration as well.
    dialog.KillDialog(true, true, SpeechMenuLimit::All, SpeechMenuType::CharactersOnly);
    EXPECT_EQ(dialog.SpeechList().size(), 1);
    dialog.KillDialog(true, true);
    EXPECT_FALSE(dialog.IsAnySpeechPlaying());
    EXPECT_FALSE(anna.isTalking());
}

TEST_F(DialogTest, RefusesWhatIsSaidOnlyOnce)
{
    AddLine(4, "Once").onlyPlaySpeechOnce = true;

    EXPECT_TRUE(dialog.StartDialog(&anna, 4));
    const auto other = Say("Other");
    // A refusal has to come before the speaker's present line is ended, otherwise Anna would fall
    // silent for a line that is not played. The log holds 2 entries, for Once and Other, and none
    // for the refused attempt.
    EXPECT_FALSE(dialog.StartDialog(&anna, 4));
    EXPECT_TRUE(other->isAlive);
    EXPECT_EQ(KickStarter::runtimeVariables()->GetSpeechLog().size(), 2);

    const engine::LogCapture log;
    // An ID without a line gives an empty result and a message, not a line without text.
    EXPECT_FALSE(dialog.StartDialog(&anna, 5));
    EXPECT_TRUE(log.Contains("line ID 5 was not found"));
}

TEST_F(DialogTest, AListenerMayEndOrReplaceTheLineThatItHearsOf)
{
    // Acts on the service while the line that raised the event is still being worked on. The value
    // end kills that line, new makes its speaker start another one, which ends it too, and other
    // values change its text. Code that raises the event must therefore not rely on the line being
    // unchanged, or even alive, afterwards.
    struct Interrupter : engine::Component
    {
        static void OnToken(Speech* speech, const std::string& /*key*/, const std::string& value)
        {
            Dialog* service = KickStarter::dialog();
            if (value == "end") service->KillDialog(speech);
            else if (value == "new") service->StartDialog(speech->speaker, "Another");
            else speech->ReplaceDisplayText("Replaced");
        }
    };
    // Makes do an event key, so that [do:end] reaches the listener with the key do and the value
    // end.
    dialog.SetSpeechEventTokenKeys({"do"});
    EventManager::OnSpeechToken_Alt.Add(&Interrupter::OnToken);
    // The outcome has to be the same whether the text appears at once or scrolls.
    for (const bool scrolls : {false, true})
    {
        manager.scrollSubtitles = scrolls;
        Say("Oh [do:end]no");
        Run(1);
        EXPECT_FALSE(dialog.IsAnySpeechPlaying());

        Say("Oh [do:new]no");
        // Long enough to reach the token, and short enough for Another to be still the latest
        // line.
        Run(0.4);
        EXPECT_EQ(dialog.GetLatestSpeech()->FullText(), "Another");

        const auto speech = Say("Oh [do:text]no");
        Run(0.4);
        EXPECT_EQ(speech->FullText(), "Replaced");
        // A line whose text was replaced in the middle of its event still has to run out by
        // itself.
        Run(3);
        EXPECT_FALSE(speech->isAlive);
    }
}

TEST_F(DialogTest, PeopleWhoAlwaysAnswerAreStoppedAllTheSame)
{
    // Answers a stop with a new line for the same speaker. A kill that went on until no line was
    // left would not come to an end with such a listener.
    struct Radio : engine::Component
    {
        static void OnStop(Char* speaker) { KickStarter::dialog()->StartDialog(speaker, "And now the weather."); }
    };
    EventManager::OnStopSpeech.Add(&Radio::OnStop);
    const auto first = Say("Good evening.");
    dialog.StartDialog(nullptr, "It is dark.");
    // The kill has to confine itself to the lines present when it begins. Both are stopped, the
    // listener answers, and so 2 lines are there again although the first one is dead.
    dialog.KillDialog(true, true);
    EXPECT_FALSE(first->isAlive);
    EXPECT_EQ(dialog.SpeechList().size(), 2u);

    // This line stops Anna's answer, and that stop makes the listener speak for her once more. The
    // requested line has to win: it is alive and the latest, and the list holds 2 lines, this one
    // and the narration.
    const auto second = Say("Be quiet!");
    EXPECT_TRUE(second->isAlive);
    EXPECT_EQ(dialog.GetLatestSpeech(), second);
    EXPECT_EQ(dialog.SpeechList().size(), 2u);

    // The listener is still registered here, yet its answers must not carry speech over into the
    // new scene. The service is fetched again after the change instead of using the one the
    // fixture took before it.
    OpenScene("Second");
    EXPECT_FALSE(second->isAlive) << "it has gone with its scene";
    EXPECT_FALSE(KickStarter::dialog()->IsAnySpeechPlaying());
}

TEST_F(DialogTest, VoicesGoWithTheirLines)
{
    // These samples last about one second, which the times below depend on: the line is there
    // after 0.9 seconds and gone after 0.9 + 0.4 = 1.3.
    WriteSound(folder.path / "game/hm.wav", std::vector<float>(44100, 0.1f));
    auto* clip = static_cast<engine::AudioClip*>(
        engine::resources.Adopt(engine::AudioClip::Import(folder.path / "game/hm.wav"), "hm"));
    anna.speechAudioSource = &anna.Owner().AddComponent<engine::AudioSource>();
    // Ties the end of a line to the end of its voice. Two letters alone would not need a whole
    // second.
    manager.syncSubtitlesToAudio = true;

    const auto speech = dialog.StartDialog(&anna, "Hm", false, -1, false, false, clip);
    EXPECT_TRUE(dialog.AudioIsPlaying());
    Run(0.9);
    EXPECT_TRUE(speech->isAlive);
    Run(0.4);
    EXPECT_FALSE(speech->isAlive);
    EXPECT_FALSE(dialog.AudioIsPlaying());

    // The second line brings no clip, so nothing replaces the sound on the source. The voice has
    // to be stopped because its line ends, not because another voice begins.
    dialog.StartDialog(&anna, "Hm", false, -1, false, false, clip);
    Say("Without a voice");
    EXPECT_FALSE(anna.speechAudioSource->IsPlaying());

    // The narrator gets a source when it needs one.
    dialog.StartDialog(nullptr, "Night", false, -1, false, false, clip);
    EXPECT_TRUE(dialog.GetNarratorAudioSource()->IsPlaying());
    dialog.KillDialog(true, false);
    EXPECT_FALSE(dialog.GetNarratorAudioSource()->IsPlaying());
}

TEST_F(DialogTest, ReadsTheShapesOfMouths)
{
    // Each entry is one shape of the mouth, its index is the frame, and the slash separates the
    // sounds that share it. Sounds are compared as a whole and regardless of case: MBP finds mbp
    // and gives 3, although B and M stand in entry 0.
    manager.phonemes = {"B/M", "AI/ay", "E", "mbp/O", "L"};
    // Times are divided by the speed. In the Pamela text, 12 at 12 frames per second is 1 second
    // and becomes 0.5. In the Papagayo text, 12 becomes 0.25, which is 24 frames per second at
    // this speed.
    manager.lipSyncSpeed = 2;
    auto& file = engine::resources.Create<engine::TextAsset>("file");
    // The shapes carry times of the game clock, so the start is subtracted again before they are
    // compared.
    const auto now = static_cast<float>(engine::clock.GetTime());

    struct Case
    {
        LipSyncMode mode;
        const char* text;
        std::vector<std::pair<int, float>> expected; ///< after the first one, which is at rest
    };
    // Lines that don't fit their format are passed over without a shape: the header, the empty
    // line and 13 a b in the first text, x:E1 with its unreadable time in the second, wrd 0 and
    // the short phn 70 in the third. E1 matches E without its digit and gives 2. A time with none
    // or with no sound at all puts the mouth back to 0.
    const std::vector<Case> cases = {
        {LipSyncMode::ReadPapagayoFile, "MohoSwitch1\n12 MBP\n\n13 a b\n24 none", {{3, 0.25f}, {0, 0.5f}}},
        {LipSyncMode::ReadPamelaFile, "framespersecond:12\r\n[Speech]\r\n12:E1\r\n24:\r\nx:E1", {{2, 0.5f}, {0, 1}}},
        {LipSyncMode::ReadSapiFile, "phn 60 70 0 ay \nwrd 0\nphn 70", {{1, 0.5f}}},
    };
    for (const Case& test : cases)
    {
        manager.lipSyncMode = test.mode;
        file.text = test.text;
        const auto shapes = dialog.GenerateLipSyncShapes(test.mode, 1, &anna, "", "", &file, nullptr);
        // Has to stop the test on a mismatch, because the loop below would read past the end of a
        // shorter result.
        ASSERT_EQ(shapes.size(), test.expected.size() + 1) << test.text;
        EXPECT_EQ(shapes[0].frame, 0);
        for (std::size_t index = 0; index < test.expected.size(); ++index)
        {
            EXPECT_EQ(shapes[index + 1].frame, test.expected[index].first) << test.text;
            EXPECT_NEAR(shapes[index + 1].timeIndex - now, test.expected[index].second, 1e-4) << test.text;
        }
    }

    // Of the text itself, each sound is followed by the mouth at rest.
    std::vector<int> frames;
    // The mouth starts at 0, E gives 2, the double l gives a single 4, and 0 closes the row. The
    // bold tags and [wait] are not spoken and add no sounds.
    for (const LipSyncShape& shape :
         dialog.GenerateLipSyncShapes(LipSyncMode::FromSpeechText, -1, &anna, "", "<b>Ell</b>[wait]", nullptr, nullptr))
        frames.push_back(shape.frame);
    EXPECT_EQ(frames, std::vector<int>({0, 2, 4, 0}));
}

// --- Files of voices ---

class VoiceFilesTest : public SpeechTest
{
protected:
    VoiceFilesTest()
    {
        for (const char* name : {"Speech/Narrator12", "Speech/French/Narrator/Narrator12", "bundles/fr/Narrator12"})
        {
            const std::filesystem::path path = folder.path / "game" / (std::string(name) + ".wav");
            std::filesystem::create_directories(path.parent_path());
            WriteSound(path, std::vector<float>(100, 0.1f));
        }
        // Has the name of a sound but holds plain text, so it is found and then fails to be read.
        WriteFile("Speech/Welsh/Narrator12.wav", "no sound");
        // Shares its name with the voice in the same bundle. The type asked for decides which of
        // the two is meant.
        WriteFile("bundles/fr/Narrator12.txt", "phn 60 70 0 ay");
        OpenProject();
    }
};

TEST_F(VoiceFilesTest, NamesFilesAfterTheirSpeakers)
{
    SpeechManager& speech = *KickStarter::speechManager();
    speech.referenceSpeechFiles = ReferenceSpeechFiles::ByNamingConvention;
    SpeechLine line;
    line.lineID = 12;
    // A line without an owner counts as the narrator's, and an empty language adds no folder.
    EXPECT_EQ(line.GetRelativePath("", false, "") + line.GetFilename(""), "Speech/Narrator12");
    speech.placeAudioInSubfolders = true;
    EXPECT_EQ(line.GetRelativePath("French", false, "") + line.GetFilename(""), "Speech/French/Narrator/Narrator12");

    // The dot, the apostrophe and both quotes become underscores while the blank stays. The
    // underscore before 12 is the closing quote, not a separator.
    line.owner = "Dr. \"O'Neil\"";
    EXPECT_EQ(line.GetFilename(""), "Dr_ _O_Neil_12");
    // Being the player's line outweighs the owner, which is still set.
    line.isPlayer = true;
    EXPECT_EQ(line.GetFilename(""), "Player12");
    speech.usePlayerRealName = true;
    // A custom name outweighs everything before it, and no ID is appended.
    line.customFilename = "special";
    EXPECT_EQ(line.GetFilename(""), "special");
}

TEST_F(VoiceFilesTest, AVoiceSharesItsNameWithItsLipSync)
{
    WriteFile("Speech/Hello.ogg", "");
    WriteFile("Speech/Hello.txt", "phn 60 70 0 ay");
    // All references say just Hello, which fits two files. The field for the clip has to pick the
    // sound and the lip-sync fields the text, so the type of the field takes part in the lookup.
    WriteFile("assets/Lines.json", R"({"type": "SpeechManager", "lines": [{"customAudioClip": "Hello",
        "customLipsyncFile": "Hello", "customTranslationLipsyncFiles": ["Hello"]}]})");
    // The constructor opened the project before these files existed, so it has to be opened again.
    OpenProject();
    const SpeechLine& line = engine::resources.Load<SpeechManager>("Lines")->lines[0];
    EXPECT_TRUE(line.customAudioClip);
    for (const engine::Asset* file : {line.customLipsyncFile.Get(), line.customTranslationLipsyncFiles[0].Get()})
        EXPECT_TRUE(engine::Cast<engine::TextAsset>(file));
}

TEST_F(VoiceFilesTest, FindsVoicesByNameAndInBundles)
{
    SpeechManager& speech = *KickStarter::speechManager();
    RuntimeLanguages& runtime = *KickStarter::runtimeLanguages();
    speech.lines.emplace_back().lineID = 12;
    speech.Languages = {{.name = "English"},
                        {.name = "French", .audioAssetBundle = "fr", .lipsyncAssetBundle = "fr"},
                        {.name = "Welsh", .audioAssetBundle = "none"}};
    speech.lipSyncMode = LipSyncMode::ReadSapiFile;
    // The runtime works with the languages it takes over here, so this has to follow the change to
    // the manager's list.
    runtime.TransferFromManager();

    speech.referenceSpeechFiles = ReferenceSpeechFiles::ByNamingConvention;
    EXPECT_TRUE(runtime.GetSpeechAudioClip(12, nullptr));
    // Speaker folders are off, so French is looked for directly in Speech/French, while the file
    // lies one folder deeper. The fallback then finds the original voice in Speech.
    KickStarter::options()->optionsData.language = 1;
    const engine::LogCapture log;
    EXPECT_FALSE(runtime.GetSpeechAudioClip(12, nullptr)); // not in this folder
    EXPECT_TRUE(log.Contains("Audio file 'Resources/Speech/French/Narrator12' not found"));
    speech.fallbackAudio = true;
    EXPECT_TRUE(runtime.GetSpeechAudioClip(12, nullptr));

    speech.referenceSpeechFiles = ReferenceSpeechFiles::ByAssetBundle;
    // Loading is not finished when the call returns. A voice asked for right away is missing with
    // a message, and the run below gives the bundle time to arrive.
    runtime.LoadAssetBundle(1);
    EXPECT_FALSE(runtime.GetSpeechAudioClip(12, nullptr));
    EXPECT_TRUE(log.Contains("still being loaded"));
    Run(0.1);
    // Both references turn false once their asset is gone, which shows below when the bundle is
    // unloaded.
    const engine::Ref<engine::AudioClip> voice = runtime.GetSpeechAudioClip(12, nullptr);
    const engine::Ref<engine::TextAsset> mouth = runtime.GetSpeechLipsyncFile<engine::TextAsset>(12, nullptr);
    EXPECT_TRUE(voice);
    EXPECT_TRUE(mouth);

    // The lip-sync files keep the bundle that the voices leave.
    runtime.SetCurrentAudioAssetBundle(nullptr);
    EXPECT_TRUE(mouth);
    // Voices and lip-sync share one bundle. It may go when the second of them lets go of it, and
    // then the clip and the text go together.
    runtime.SetCurrentLipsyncAssetBundle(nullptr);
    EXPECT_FALSE(mouth);
    EXPECT_FALSE(voice);

    runtime.LoadAssetBundle(2);
    Run(0.1);
    EXPECT_TRUE(log.Contains("Failed to load AssetBundle"));
}

TEST_F(VoiceFilesTest, ABundleOfManyVoicesGoesWithWhoeverHoldsIt)
{
    constexpr int count = 200;
    for (int line = 0; line < count; ++line)
        WriteSound(folder.path / "game/bundles/fr" / ("Anna" + std::to_string(line) + ".wav"), {0.1f});

    // The bundle has to be released both when its holder is destroyed in a running game and when
    // the whole application ends. Quitting leaves no application behind, so each round starts one.
    for (const bool isQuitting : {false, true})
    {
        Start();
        OpenProject();
        RuntimeLanguages& runtime = *KickStarter::runtimeLanguages();
        runtime.SetCurrentAudioAssetBundle(engine::AssetBundle::Open("fr"));
        engine::Ref<engine::AudioClip> voice;
        for (int line = 0; line < count; ++line)
            voice = runtime.CurrentAudioAssetBundle()->Load<engine::AudioClip>("Anna" + std::to_string(line));
        ASSERT_TRUE(voice);

        if (isQuitting) application.reset();
        else
        {
            engine::Destroy(&runtime);
            // Gives the destruction a frame in which to be carried out before the voice is
            // checked.
            RunFrame();
        }
        EXPECT_FALSE(voice);
    }
}

TEST_F(VoiceFilesTest, VoicesSpeakTheLanguageOfTheProfile)
{
    settings->useProfiles = true;
    SpeechManager& speech = *KickStarter::speechManager();
    RuntimeLanguages& runtime = *KickStarter::runtimeLanguages();
    auto* french = engine::resources.Load<engine::AudioClip>("Speech/French/Narrator/Narrator12");
    AddLine(12, "Hello").customTranslationAudioClips = {french};
    speech.Languages = {{.name = "English"}, {.name = "French", .audioAssetBundle = "fr"}};
    runtime.TransferFromManager();
    const int other = KickStarter::options()->CreateProfile("Anne");
    // Applies to the profile just created, so French belongs to that one and profile 0 stays with
    // English.
    Options::SetLanguage(1);

    for (const auto way : {ReferenceSpeechFiles::ByDirectReference, ReferenceSpeechFiles::ByAssetBundle})
    {
        speech.referenceSpeechFiles = way;
        for (const int profileID : {0, other, 0})
        {
            Options::SwitchProfileID(profileID);
            // A bundle needs some time to load after the switch.
            Run(0.1);
            EXPECT_EQ(runtime.GetSpeechAudioClip(12, nullptr) != nullptr, profileID == other) << engine::NameOf(way);
        }
    }
}

TEST_F(VoiceFilesTest, AVoiceThatCannotBeReadCountsAsNone)
{
    const engine::LogCapture log;
    auto* english = engine::resources.Load<engine::AudioClip>("Speech/Narrator12");
    auto* broken = engine::resources.Load<engine::AudioClip>("Speech/Welsh/Narrator12");
    SpeechManager& speech = *KickStarter::speechManager();
    speech.Languages = {{.name = "English"}, {.name = "Welsh"}};
    // With the fallback on, an unreadable Welsh clip has to lead to the English one, just as a
    // missing clip would.
    speech.fallbackAudio = true;
    SpeechLine& line = AddLine(12, "Night", {"Nos"});
    line.customAudioClip = english;
    line.customTranslationAudioClips = {broken};
    KickStarter::options()->optionsData.language = 1;
    RuntimeLanguages& runtime = *KickStarter::runtimeLanguages();
    runtime.TransferFromManager();
    runtime.LoadAssetBundle(1);
    for (const auto way : {ReferenceSpeechFiles::ByDirectReference, ReferenceSpeechFiles::ByNamingConvention})
    {
        speech.referenceSpeechFiles = way;
        EXPECT_EQ(runtime.GetSpeechAudioClip(12, nullptr), english);
    }
    EXPECT_TRUE(log.Contains("Narrator12.wav' can't be read"));

    // The player gets the time to read it.
    speech.syncSubtitlesToAudio = true;
    // A clip is passed and the sync is on, but hasAudio has to stay false, or the line would take
    // its length from a sound that cannot be played.
    const auto said = KickStarter::dialog()->StartDialog(nullptr, "A long night", false, -1, false, false, broken);
    EXPECT_FALSE(said->hasAudio);
}
