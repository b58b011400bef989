/*
 * Checks that the sample switches its language while it runs, that its texts agree with the lines
 * the speech manager keeps for them, and that each scene has its music. The tests use SampleGame
 * as it is: they start the game, change scenes or press simulated buttons, let time run and read
 * the state afterwards.
 */
#include "actions/dialogue/ActionSpeech.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/SceneChanger.h"
#include "persistence/Options.h"
#include "scripting/ActionList.h"
#include "sound/Music.h"
#include "speech/Dialog.h"
#include "speech/SpeechManager.h"
#include "tests/sample/SampleGame.h"

using namespace Vel;

TEST_F(SampleGame, SpeaksTheLanguageThatIsChosen)
{
    Start();
    Run(1);
    // Speech is ended twice with some time between, as another line may follow the first. What is
    // said at the start must not be taken for the line about the boat.
    KickStarter::dialog()->KillDialog(true, true);
    Run(3);
    KickStarter::dialog()->KillDialog(true, true);
    Run(1);
    KickStarter::playerInput()->SimulateInputButton("Language");
    Run(0.2);
    EXPECT_EQ(Options::GetLanguageName(), "Español");

    engine::scenes.FindObject("Look at the boat")->GetComponent<ActionList>()->Interact();
    Run(0.5);
    EXPECT_EQ(GetText("Caption"), "A oscuras no ve las rocas. Necesita nuestra lámpara.");
    Run(5);
    KickStarter::playerInput()->SimulateInputButton("Language");
    Run(0.2);
    EXPECT_EQ(Options::GetLanguageName(), "English");
}

/// A line that was rewritten would keep its old translation unnoticed.
TEST_F(SampleGame, KeepsItsLinesAndTheirTranslationsTogether)
{
    Start();
    const SpeechManager& manager = *KickStarter::speechManager();
    const auto expectLine = [&](const ITranslatable& text)
    {
        const int id = text.GetTranslationID(0);
        // A text with a negative ID has no line to compare. The ASSERT below leaves only this
        // lambda, so the loops go on with the next text.
        if (id < 0) return;

        const SpeechLine* line = manager.GetLine(id);
        ASSERT_TRUE(line) << id;
        EXPECT_EQ(line->text, text.GetTranslatableString(0));
        // The languages include the original one, so a line has one translation fewer: one for two
        // languages.
        EXPECT_EQ(line->translationText.size() + 1, manager.Languages.size()) << line->text;
    };
    for (const char* scene : {"shore", "room", "lamp-room"})
    {
        KickStarter::sceneChanger()->ChangeScene(scene, false);
        Run(1);
        for (const Hotspot* hotspot : engine::scenes.FindAll<Hotspot>(true))
            expectLine(*hotspot);
        for (const ActionList* list : engine::scenes.FindAll<ActionList>(true))
        {
            for (const auto& step : list->actions)
            {
                if (const auto* speech = engine::Cast<ActionSpeech>(step.get())) expectLine(*speech);
            }
        }
    }
}

TEST_F(SampleGame, HasMusicForEachScene)
{
    StartPlaying();
    const Music& music = *KickStarter::music();
    for (const auto& [scene, track] : {std::pair("room", 1), {"lamp-room", 0}, {"shore", 0}})
    {
        KickStarter::sceneChanger()->ChangeScene(scene, false);
        Run(1);
        EXPECT_EQ(music.GetCurrentTrackID(), track) << scene;
        // The new track is current after a second, but the fade from the old one may take longer.
        // The last two scenes share track 0, which has to go on playing through the change.
        Run(4);
        EXPECT_TRUE(music.IsPlaying()) << scene;
        EXPECT_FALSE(music.IsCrossfading()) << scene;
    }
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
}
