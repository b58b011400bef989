/*
 * Plays the sample game's story by mouse, touch and controller and expects the same scenes, lines
 * and final state from each. The three share one script of timed clicks: the mouse test hands it
 * over as it is, WriteTouchScript() rewrites it as taps, and PlayWithAController() turns its
 * clicks into cursor positions and button presses. Two further tests write short scripts of their
 * own, one for a key that can't be taken yet and one for skipping.
 */
#include "effects/SpriteFader.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "scripting/GlobalVariables.h"
#include "tests/sample/SampleGame.h"
#include <fstream>
#include <regex>

using namespace Vel;

class PlaythroughTest : public SampleGame
{
protected:
    // A relative path, so the tests must run from the folder that contains "tests".
    static constexpr const char* script = "tests/sample/playthrough.txt";

    // Seconds spent on the title, by which the touch script delays everything in the shared one.
    static constexpr double titleTime = 2;

    /// With fingers instead of a mouse, from the title.
    std::filesystem::path WriteTouchScript() const
    {
        std::ofstream touches(folder.path / "touch.txt");
        touches << "1 tap 240 436\n"; // New game
        std::error_code error;
        for (const std::string& line : engine::Split(*engine::ReadFile(script, error), "\n"))
        {
            // "1.5 click 444 490" becomes "3.5 tap 444 490". Other commands only move in time, and
            // a line that doesn't start with a number is dropped.
            const std::size_t end = line.find(' ');
            if (const std::optional<double> time = engine::ParseDouble(line.substr(0, end)))
                touches << engine::ToText(*time + titleTime)
                        << std::regex_replace(line.substr(end), std::regex(" click "), " tap ") << "\n";
        }
        // The stream closes as this returns, so the file is complete before the caller passes it
        // to Start().
        return folder.path / "touch.txt";
    }

    /// The cursor goes where a click would have been, and a button presses there.
    void PlayWithAController()
    {
        engine::input.Report(engine::ControlChange{engine::Control::LeftShoulder});
        double passed = 0;
        std::error_code error;
        for (const std::string& line : engine::Split(*engine::ReadFile(script, error), "\n"))
        {
            double time = 0;
            engine::Vector2 place;
            // Lines that don't give all 3 values, such as key presses, are skipped; their time
            // becomes part of the wait for the next click.
            if (std::sscanf(line.c_str(), "%lf click %f %f", &time, &place.x, &place.y) != 3) continue;

            // After a click at 1.5, passed is 1.6, so one at 1.8 waits 0.2 seconds. Clicks must be
            // at least 0.1 apart, or the wait turns negative.
            Run(time - passed);
            // The script counts y from the top, the cursor from the bottom: 490 becomes 230.
            KickStarter::playerInput()->SetSimulatedCursorPosition({place.x, 720 - place.y});
            Run(0.1);
            engine::input.Report(engine::ControlChange{engine::Control::ButtonSouth});
            engine::input.Report(engine::ControlChange{engine::Control::ButtonSouth, 0});
            passed = time + 0.1;
        }
    }

    // The 57 seconds in all have to cover the script and the story's last lines.
    void ExpectTheWholeStory()
    {
        Run(1);
        const engine::Ref<StateHandler> services = KickStarter::stateHandler();
        Run(56);
        EXPECT_EQ(KickStarter::stateHandler(), services); // one for all scenes
        ExpectTheEnd();
    }

    void ExpectTheEnd()
    {
        const std::vector<std::string> story = {
            "shore",
            "The lamp is dark tonight, and Grandmother's boat is still out at sea.",
            "Somebody has to light it. And the only somebody here is me.",
            "Sorry! ... And what have we here?",
            "The key to the house! Still warm from the cat.",
            "room",
            "It smells of tea and lamp oil. And somebody has left me a letter.",
            "Dear Wick, should I be late, the lamp must not be.\nThe oil is in the sea chest.",
            "Its key is in the pocket of my yellow coat. Don't tell the cat.",
            "Two toffees, a fish hook, and a little key.\nI'll take the key. And a toffee.",
            "Ropes, maps, a wooden leg, and oil! Where is that can?",
            "The can is full. Its oil goes into the lamp, up in the tower.",
            "lamp-room",
            "Drink up.\nThe lamp has its oil. Now the clockwork below wants winding.",
            "Tick, tick, tick. The clockwork ticks. Now for the matches beside it.",
            "One match left. So, no sneezing now.",
            "One flame, and the whole sea can find its way home.",
            "shore",
            "There! She has seen it. She is turning!",
            "Ahoy, Wick! Was that our lamp, or has the moon come down?",
            "I'll put the kettle on. And find the cat, and say sorry.",
            "Forty years, and not one dark night.\nTonight I have you to thank for it.",
        };
        // Scenes and spoken lines are compared as one list, so a missing, repeated or misplaced
        // line fails too.
        EXPECT_EQ(seen, story);
        EXPECT_EQ(log.Lines(), std::vector<std::string>());

        EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 10);
        EXPECT_TRUE(PlayerMenus::GetMenuWithName("The end")->IsOn());
        EXPECT_TRUE(IsVisible("Grandmother"));
        EXPECT_TRUE(IsVisible("Beam"));
        EXPECT_TRUE(IsVisible("Lamp light"));
        EXPECT_FALSE(IsVisible("Cat"));
        EXPECT_FALSE(IsVisible("Key"));
    }

    // The object must exist and have a SpriteFader. Only an alpha of exactly 1 counts, so
    // EXPECT_TRUE needs a finished fade, while EXPECT_FALSE also accepts something half faded.
    static bool IsVisible(const char* object)
    {
        return engine::scenes.FindObject(object)->GetComponent<SpriteFader>()->GetAlpha() == 1;
    }
};

TEST_F(PlaythroughTest, TheMousePlaysTheStoryToItsEnd)
{
    Start(script);
    ExpectTheWholeStory();
}

TEST_F(PlaythroughTest, FingersPlayTheStoryFromTheTitleToItsEnd)
{
    Start(WriteTouchScript(), "");
    // Set before Run(), so that it holds when the script taps "New game" at 1 second.
    KickStarter::settingsManager()->inputMethod = InputMethod::TouchScreen;
    Run(titleTime);
    EXPECT_EQ(seen.front(), "title");
    // The expected story begins at the shore, so the title has to go.
    seen.erase(seen.begin());
    ExpectTheWholeStory();
}

TEST_F(PlaythroughTest, AGameControllerPlaysTheStoryToItsEnd)
{
    Start();
    PlayWithAController();
    // Time for the last lines, which follow after the last click.
    Run(9);
    ExpectTheEnd();
}

TEST_F(PlaythroughTest, TheKeyIsOutOfReachUntilTheCatHasLeft)
{
    std::ofstream(folder.path / "steal.txt") << "1 key Escape\n"
                                                "1.5 click 527 515\n";
    Start(folder.path / "steal.txt");
    Run(5);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 0);
    EXPECT_TRUE(IsVisible("Key"));
}

TEST_F(PlaythroughTest, SkippingAScriptLeadsToTheSameEnd)
{
    // The clicks hit the bell, at 720 - 490 = 230 from the bottom. The second Escape comes while
    // the events after the ring are still under way.
    std::ofstream(folder.path / "skip.txt") << "1 key Escape\n"
                                               "1.5 click 444 490\n"
                                               "1.8 click 444 490\n"
                                               "3.0 key Escape\n";
    Start(folder.path / "skip.txt");
    // Stops 0.1 seconds before that Escape, to show that the cat is still there. The next 0.3
    // seconds lead to 3.2, so it is the skipping that brings the changes.
    Run(2.9);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 0);
    EXPECT_TRUE(IsVisible("Cat"));
    Run(0.3);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 1);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 1);
    EXPECT_FALSE(IsVisible("Cat"));
    EXPECT_TRUE(KickStarter::stateHandler()->IsInGameplay());
}
