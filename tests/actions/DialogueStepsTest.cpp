/*
 * Drives the dialogue steps through action lists and checks what is shown, what is logged and when
 * the next step is reached. A test builds a list with AddList, starts it with Interact or Skip,
 * lets time pass with Run, and then compares TakeLog, which also empties the log, with the names
 * of the marker steps. The fixture turns off scrolling and the minimum display time, and the short
 * waits in the tests depend on that.
 */
#include "actions/dialogue/ActionDialogOption.h"
#include "actions/dialogue/ActionDialogOptionRename.h"
#include "actions/dialogue/ActionSpeech.h"
#include "actions/dialogue/ActionSpeechStop.h"
#include "actions/dialogue/ActionSpeechWait.h"
#include "characters/NPC.h"
#include "persistence/Options.h"
#include "scripting/RuntimeVariables.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Conversation.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

class DialogueStepsTest : public ScriptTest
{
protected:
    SpeechManager& manager = *KickStarter::speechManager();
    Dialog& dialog = *KickStarter::dialog();
    NPC& anna = Add<NPC>("Anna");

    DialogueStepsTest()
    {
        manager.scrollSubtitles = false;
        manager.minimumDisplayTime = 0;
    }

    std::string Shown() const
    {
        const auto speech = dialog.GetLatestSpeech();
        return speech ? speech->displayText : "";
    }
};

TEST_F(DialogueStepsTest, TheScriptWaitsForTheLine)
{
    const auto step = ActionSpeech::CreateNew(&anna, "Five!");
    AddList({step, Step("over")}).Interact();
    // With these settings the line ends between 0.4 and 0.6 seconds, so the two runs look just
    // before and just after.
    Run(0.4);
    EXPECT_EQ(Shown(), "Five!");
    EXPECT_FALSE(dialog.GetLatestSpeech()->isBackground);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"over"}));

    // Moves the end to between 0.9 and 1.1 seconds; the checks fall at 0.8 and 1.2.
    step->waitTimeOffset = 0.5f;
    AddList({step, Step("late")}).Interact();
    Run(0.8);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.4);
    EXPECT_EQ(TakeLog(), Log({"late"}));

    // The token releases the script while the line is still on screen, and is cut from the
    // displayed text.
    AddList({ActionSpeech::CreateNew(&anna, "Go[continue] on"), Step("meanwhile")}).Interact();
    Run(0.3);
    EXPECT_EQ(TakeLog(), Log({"meanwhile"}));
    EXPECT_EQ(Shown(), "Go on");
}

TEST_F(DialogueStepsTest, SaysSeveralLinesOneAfterTheOther)
{
    manager.Languages = {{.name = "English"}, {.name = "French"}};
    KickStarter::runtimeLanguages()->TransferFromManager();
    KickStarter::options()->optionsData.language = 1;
    AddLine(2, "Two", {"Deux"});
    AddLine(3, "One", {"Un"});
    manager.separateLines = true;
    manager.separateLinePause = 0.5f;
    // The text is split at a real line break and at a written backslash and n alike. IDs go with
    // the lines in order: One takes 3 and shows Un, Two takes 2 and shows Deux, Six has none and
    // stays untranslated.
    AddList({ActionSpeech::CreateNew(&anna, "One\nTwo\\nSix", {3, 2}), Step("over")}).Interact();

    std::vector<std::string> shown;
    for (double time = 0; time < 3; time += 0.05)
    {
        Run(0.05);
        // Keeps changes only, so an empty entry is a pause or the end; steps of 0.05 can't miss a
        // pause of 0.5.
        if (shown.empty() || shown.back() != Shown()) shown.push_back(Shown());
    }
    EXPECT_EQ(shown, std::vector<std::string>({"Un", "", "Deux", "", "Six", ""}));
    EXPECT_EQ(TakeLog(), Log({"over"}));
}

TEST_F(DialogueStepsTest, SkippingEndsAllLinesAndKeepsThemInTheLog)
{
    // Already playing when the list is skipped, so the skip has to silence it as well.
    dialog.StartDialog(nullptr, "Murmur", true);
    auto& list = AddList({ActionSpeech::CreateNew(&anna, "Hello", 7), Step("over")});
    list.Skip();
    Run(0.1);
    EXPECT_FALSE(dialog.IsAnySpeechPlaying());
    const SpeechLog& last = KickStarter::runtimeVariables()->GetSpeechLog().back();
    EXPECT_EQ(last.fullText, "Hello");
    EXPECT_EQ(last.speakerName, "Anna");
    EXPECT_EQ(last.lineID, 7);

    // As often as if it had been played, also when it has begun.
    manager.separateLines = true;
    for (const bool isSkipped : {false, true})
    {
        KickStarter::runtimeVariables()->ClearSpeechLog();
        AddList({ActionSpeech::CreateNew(&anna, "One\nTwo\nSix")}).Interact();
        // The first line has begun by now; a skip must log the other two without repeating this
        // one.
        Run(0.1);
        if (isSkipped) KickStarter::actionListManager()->EndCutscene();
        Run(3);
        std::string said;
        for (const SpeechLog& line : KickStarter::runtimeVariables()->GetSpeechLog())
            said += line.fullText + " ";
        EXPECT_EQ(said, "One Two Six ");
    }
}

TEST_F(DialogueStepsTest, WaitsForTheNarratorAndSilencesHim)
{
    const auto wait = std::make_shared<ActionSpeechWait>();
    dialog.StartDialog(nullptr, "A very long story about a lighthouse");
    // Longer than the narration and still being spoken at the end: the narrator's silence alone
    // releases the waiting script.
    dialog.StartDialog(&anna, "And a song that is even longer than the whole of it");
    AddList({wait, Step("quiet")}).Interact();
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log());
    AddList({ActionSpeechStop::CreateNew(SpeechMenuLimit::All, SpeechMenuType::NarrationOnly)}, "Stop").Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"quiet"}));
    EXPECT_TRUE(dialog.CharacterIsSpeaking(&anna));
}

TEST_F(DialogueStepsTest, ChangesOptions)
{
    auto& conversation = Add<Conversation>();
    conversation.options = {std::make_shared<ButtonDialog>(1, "Ask", true)};
    using Switch = ActionDialogOption::SwitchType;
    // OffForever wins over the later On. The steps find the option by its ID 1, while the checks
    // below use position 0.
    AddList({ActionDialogOption::CreateNew(&conversation, 1, Switch::OffForever),
             ActionDialogOption::CreateNew(&conversation, 1, Switch::On),
             ActionDialogOptionRename::CreateNew(&conversation, 1, "Demand", 5)})
        .Interact();
    EXPECT_FALSE(conversation.options[0]->isOn);
    EXPECT_EQ(conversation.options[0]->label, "Demand");
    EXPECT_EQ(conversation.GetTranslationID(0), 5);
}
