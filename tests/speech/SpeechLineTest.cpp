/*
 * Follows single lines of speech from their first letter to their end: waiting, scrolling,
 * skipping, tokens, moods, and the conditions under which a line stays or goes. Each test sets the
 * manager's options before it starts a line, since they decide how the line behaves. It then
 * alternates between letting time pass and pressing skip, and compares the text shown so far,
 * whether the line is alive and whether the script may continue.
 */
#include "engine/reflect/Register.h"
#include "tests/speech/SpeechTest.h"

using namespace Vel;

TEST_F(SpeechTest, WaitsWithinTheTextAndThenForItsLength)
{
    const auto speech = Say("Hello [wait:2]world");
    EXPECT_EQ(speech->displayText, "Hello ");
    Run(1.9);
    EXPECT_EQ(speech->displayText, "Hello ");
    Run(0.2);
    EXPECT_EQ(speech->displayText, "Hello world");
    // At about 0.1 seconds for a character, nine of them take 0.9 after the wait of 2 seconds. The
    // line is therefore alive at 2.8 and gone at 3.0.
    Run(0.7); // (11 - 2) characters
    EXPECT_TRUE(speech->isAlive);
    Run(0.2);
    EXPECT_FALSE(speech->isAlive);
    EXPECT_FALSE(dialog.IsAnySpeechPlaying());
}

TEST_F(SpeechTest, TokensWithoutAnEndArePlainText)
{
    // With ring as a known key, the unfinished [ring:bell is a real candidate for a token and not
    // just an unknown word.
    dialog.SetSpeechEventTokenKeys({"ring"});
    for (const char* text : {"A [wait:2", "A [expression:sad", "A [ring:bell", "A [", "]"})
        EXPECT_EQ(Say(text)->FullText(), text);
    // The narrator has no face to change, so the token stays in the text even though it is
    // complete.
    EXPECT_EQ(dialog.StartDialog(nullptr, "[expression:sad] no")->FullText(), "[expression:sad] no");
}

TEST_F(SpeechTest, AnEmptyTextEnds)
{
    manager.scrollSubtitles = true;
    // With the clock standing still the line gets updates without any time passing. It must
    // neither hang on its empty text nor miss its end once time goes on.
    engine::clock.timeScale = 0;
    const auto speech = Say("[wait:0]");
    Run(0.1);
    engine::clock.timeScale = 1;
    Run(2);
    EXPECT_FALSE(speech->isAlive);
}

// Replaces tokens with a fixed answer and writes down those it is told of. The record keeps order
// and number, so a token reported twice would show.
struct TokenListener : engine::Component
{
    REFLECT(TokenListener, engine::Component)

public:
    std::string answer;
    std::string heard;

    std::string Replace(Speech* /*speech*/, const std::string& /*key*/, const std::string& /*value*/) { return answer; }
    void Hear(Char* /*speaker*/, int /*lineID*/, const std::string& key, const std::string& value)
    {
        heard += key + "=" + value + " ";
    }

protected:
    void OnEnabled() override
    {
        Listen(EventManager::OnRequestSpeechTokenReplacement, &TokenListener::Replace);
        Listen(EventManager::OnSpeechToken, &TokenListener::Hear);
    }
};
REGISTER_TYPE(TokenListener)

TEST_F(SpeechTest, ListenersReplaceTheGamesOwnTokens)
{
    auto& listener = Add<TokenListener>();
    dialog.SetSpeechEventTokenKeys({"ring"});

    listener.answer = "ding";
    const auto speech = Say("A [ring:bell]!");
    EXPECT_EQ(speech->FullText(), "A ding!");
    Run(0.1);
    // The token is reported under its own key and value although the text shows ding in its place.
    EXPECT_EQ(listener.heard, "ring=bell ");

    // One that leaves the token as it is, and one that never comes to an end
    listener.answer = "[ring:bell]";
    EXPECT_EQ(Say("A [ring:bell]!")->FullText(), "A [ring:bell]!");
    // The answer contains the token again, so each replacement adds an a and leaves a new token to
    // replace. The service has to give up at some point and keep the rest as text.
    listener.answer = "a[ring:bell]";
    EXPECT_TRUE(Say("[ring:bell]")->FullText().ends_with("a[ring:bell]"));
}

TEST_F(SpeechTest, RevealsRichTextLetterByLetter)
{
    manager.scrollSubtitles = true;
    manager.textScrollSpeed = 120; // one character in each frame
    const auto speech = Say("<b>Hé</b> <color=red>ho</color>[continue]!");
    std::vector<std::string> shown;
    // Six characters are visible, so the seventh frame adds nothing. Tags are not counted and are
    // closed in each partial text, and é counts as one letter although it takes two bytes.
    for (int frame = 0; frame < 7; ++frame)
    {
        RunFrame();
        if (shown.empty() || shown.back() != speech->displayText) shown.push_back(speech->displayText);
        // The script goes on once the fifth letter shows.
        EXPECT_EQ(speech->continueState == ContinueState::Pending, speech->CurrentCharIndex() >= 5) << frame;
    }
    EXPECT_EQ(shown, std::vector<std::string>({"<b>H</b>", "<b>Hé</b>", "<b>Hé</b> ", "<b>Hé</b> <color=red>h</color>",
                                               "<b>Hé</b> <color=red>ho</color>", "<b>Hé</b> <color=red>ho</color>!"}));
}

TEST_F(SpeechTest, TextInAnyLanguageAppearsFromItsBeginning)
{
    manager.Languages = {{.name = "Hebrew", .isRightToLeft = true}};
    KickStarter::runtimeLanguages()->TransferFromManager();
    manager.scrollSubtitles = true;
    manager.textScrollSpeed = 120;
    const auto speech = Say("abc[wait]def");
    // Enough time for 24 characters, so it is the wait and not the speed that stops the text after
    // abc.
    Run(0.2);
    EXPECT_EQ(speech->displayText, "abc");
    PressSkip();
    Run(0.2);
    EXPECT_EQ(speech->displayText, "abcdef");
}

TEST_F(SpeechTest, APlayerSkipsAsTheSettingsSay)
{
    struct Case
    {
        IfSkipWhileScrolling mode;
        const char* shown;
        bool isAlive;
    };
    manager.scrollSubtitles = true;
    manager.allowSpeechSkipping = true;
    manager.minimumDisplayTime = 1;
    manager.textScrollSpeed = 1;
    // One character per second means that nothing shows before the press. The press also comes
    // long before the minimum display time of 1 second, which doesn't hold it back while the text
    // scrolls. Showing the full text passes over the wait of 5 seconds as well.
    for (const Case& test :
         {Case{IfSkipWhileScrolling::DisplayFullText, "One two three", true},
          Case{IfSkipWhileScrolling::SkipToNextWaitToken, "One ", true},
          Case{IfSkipWhileScrolling::DoNothing, "", true}, Case{IfSkipWhileScrolling::EndLine, "", false}})
    {
        manager.ifSkipWhileScrolling = test.mode;
        const auto speech = Say("One [wait:5]two three");
        RunFrame();
        PressSkip();
        RunFrame();
        EXPECT_EQ(speech->displayText, test.shown) << static_cast<int>(test.mode);
        EXPECT_EQ(speech->isAlive, test.isAlive) << static_cast<int>(test.mode);
    }
}

TEST_F(SpeechTest, APressDuringAPauseSkipsNothing)
{
    manager.allowSpeechSkipping = true;
    // The time after the pause matters: a press that was merely stored would take effect there. It
    // is tried once at an open wait and once with the whole text shown.
    const auto pressInPause = [this]
    {
        KickStarter::stateHandler()->SetEnforcePauseMode(true);
        PressSkip();
        Run(0.1);
        KickStarter::stateHandler()->SetEnforcePauseMode(false);
        Run(0.1);
    };
    const auto speech = Say("One [wait]two");
    Run(0.1);
    pressInPause();
    EXPECT_EQ(speech->displayText, "One ");
    PressSkip();
    Run(0.1);
    EXPECT_EQ(speech->displayText, "One two");
    pressInPause();
    EXPECT_TRUE(speech->isAlive);
    PressSkip();
    RunFrame();
    EXPECT_FALSE(speech->isAlive);
}

TEST_F(SpeechTest, EachTokenIsToldOfOnceWhenTheTextIsSkipped)
{
    auto& listener = Add<TokenListener>();
    dialog.SetSpeechEventTokenKeys({"ring"});
    manager.scrollSubtitles = true;
    manager.allowSpeechSkipping = true;
    manager.textScrollSpeed = 1;
    for (const auto mode : {IfSkipWhileScrolling::DisplayFullText, IfSkipWhileScrolling::SkipToNextWaitToken})
    {
        manager.ifSkipWhileScrolling = mode;
        listener.heard.clear();
        Say("One [ring:a]two [ring:b]three");
        // More presses than the line needs, so that a skip that reported tokens again would be
        // noticed. A jump over both tokens still has to report them in the order of the text.
        for (int press = 0; press < 4; ++press)
        {
            PressSkip();
            Run(0.1);
        }
        EXPECT_EQ(listener.heard, "ring=a ring=b ");
    }
}

TEST_F(SpeechTest, AnOpenWaitInTheBackgroundEndsWhenSkipped)
{
    KickStarter::stateHandler()->SetEnforceCutsceneMode(false);
    manager.scrollSubtitles = true;
    // Lines in the background have a setting of their own for skipping, and both are on here.
    // Without a way to answer, a background line would not stay at its wait for the 3 seconds
    // below.
    manager.allowSpeechSkipping = manager.allowGameplaySpeechSkipping = true;
    manager.textScrollSpeed = 1000;
    const auto speech = Say("One [wait]two");
    Run(3);
    EXPECT_EQ(speech->displayText, "One ");
    PressSkip();
    Run(0.1);
    EXPECT_EQ(speech->displayText, "One two");
}

TEST_F(SpeechTest, AnOpenWaitEndsAlsoWhereLinesCannotBeSkipped)
{
    const auto speech = Say("One [wait]two");
    Run(3);
    EXPECT_EQ(speech->displayText, "One ");
    PressSkip();
    Run(0.1);
    EXPECT_EQ(speech->displayText, "One two");
    // The first press only released the wait. Skipping is not allowed here, so this one must leave
    // the line alive.
    PressSkip();
    RunFrame();
    EXPECT_TRUE(speech->isAlive);
}

TEST_F(SpeechTest, AHeldLineStaysAndLetsTheScriptGoOn)
{
    manager.allowSpeechSkipping = true;
    const auto speech = Say("Wait here[hold]");
    Run(2);
    EXPECT_TRUE(speech->isAlive);
    EXPECT_EQ(speech->continueState, ContinueState::Pending);
    // The hold outlasts a press even though skipping is allowed. Anna's next line is what ends it.
    PressSkip();
    Run(0.1);
    EXPECT_TRUE(speech->isAlive);
    Say("Now");
    EXPECT_FALSE(speech->isAlive);
}

TEST_F(SpeechTest, ShowsMoodsOnTheirWay)
{
    for (const char* label : {"calm", "sad"})
    {
        auto& expression = *anna.expressions.emplace_back(std::make_shared<Expression>());
        // Taken after the element was added, so calm gets 1 and sad gets 2, while 0 stands for no
        // expression.
        expression.ID = static_cast<int>(anna.expressions.size());
        expression.label = label;
    }
    // The mood changes when the text reaches the token: not yet at 0.5 seconds, but at 1.1, after
    // the wait of 1. The next line starts again without a mood.
    Say("Oh[wait:1][expression:sad] dear");
    Run(0.5);
    EXPECT_EQ(anna.GetExpressionID(), 0);
    Run(0.6);
    EXPECT_EQ(anna.GetExpressionID(), 2);
    Say("Well");
    EXPECT_EQ(anna.GetExpressionID(), 0);
}

TEST_F(SpeechTest, ChoosesLinesByKindAndSpeaker)
{
    const auto line = Say("Hm");
    const auto narration = dialog.StartDialog(nullptr, "Night falls");
    const auto all = SpeechMenuLimit::All;
    // The names are separated by semicolons and compared whole, so Annabel doesn't match Anna.
    // Narration is refused by the exception list too, since it has no character to be let through.
    EXPECT_TRUE(line->HasConditions(all, SpeechMenuType::SpecificCharactersOnly, "Bob;Anna"));
    EXPECT_FALSE(line->HasConditions(all, SpeechMenuType::SpecificCharactersOnly, "Annabel"));
    EXPECT_FALSE(line->HasConditions(all, SpeechMenuType::AllExceptSpecificCharacters, "Anna"));
    EXPECT_FALSE(narration->HasConditions(all, SpeechMenuType::AllExceptSpecificCharacters, "Anna"));
    EXPECT_FALSE(line->HasConditions(SpeechMenuLimit::BackgroundOnly, SpeechMenuType::All, ""));

    // The distance to the player lies between the limits 4 and 6, so the first refuses the line
    // and the second admits it.
    AddPlayer({5, 0});
    const auto nearPlayer = SpeechProximityLimit::LimitByDistanceToPlayer;
    EXPECT_FALSE(line->HasConditions(all, SpeechMenuType::All, "", nearPlayer, 4));
    EXPECT_TRUE(line->HasConditions(all, SpeechMenuType::All, "", nearPlayer, 6));
}

TEST_F(SpeechTest, ALineNeverWaitsForAPlayerWhoCannotAnswer)
{
    struct Case
    {
        const char* text;
        bool isInBackground;
        bool hasInput;
        bool isDisplayedForever;
    };
    // Each case would wait for good if it depended on the player: an open wait in the background,
    // an open wait without input, a line shown forever without input, and a wait without any text.
    // They all have to end within 3 seconds.
    for (const Case& test : {Case{"One [wait]two", true, true, false}, Case{"One [wait]two", false, false, false},
                             Case{"One two", false, false, true}, Case{"[wait]", true, true, true}})
    {
        SCOPED_TRACE(test.text);
        manager.displayForever = test.isDisplayedForever;
        KickStarter::stateHandler()->SetInputSystem(test.hasInput);
        const auto speech = dialog.StartDialog(&anna, test.text, test.isInBackground);
        Run(3);
        EXPECT_FALSE(speech->isAlive);
    }
    KickStarter::stateHandler()->SetInputSystem(true);
}

TEST_F(SpeechTest, NarrationInTheBackgroundStaysWhereNarrationDoes)
{
    // Narration has its own setting, and it holds in the background too, where the general one for
    // lines doesn't keep a line from ending.
    manager.displayNarrationForever = true;
    const auto speech = dialog.StartDialog(nullptr, "Long ago", true);
    Run(5);
    EXPECT_TRUE(speech->isAlive);
}

TEST_F(SpeechTest, AHeldLineLetsTheScriptGoOnAlsoWhereLinesStay)
{
    manager.displayNarrationForever = true;
    // The hold comes before the text, and yet the script may go on while the narration stays on
    // the screen.
    const auto speech = dialog.StartDialog(nullptr, "[hold]Long ago", false);
    Run(2);
    EXPECT_TRUE(speech->isAlive);
    EXPECT_EQ(speech->continueState, ContinueState::Pending);
}
