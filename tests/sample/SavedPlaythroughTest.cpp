#include "effects/SpriteFader.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActiveList.h"
#include "scripting/GlobalVariables.h"
#include "tests/sample/SampleGame.h"
#include "tests/support/Rounds.h"
#include <fstream>
#include <random>

using namespace Vel;

/// The player stops now and then, and goes on another day.
class SavedPlaythroughTest : public SampleGame
{
protected:
    static constexpr double wholeTime = 57;
    std::vector<double> clicks;

    /// What is left to do after this time, for a program that has yet to load the game.
    std::filesystem::path WriteRestOfScript(double time)
    {
        const std::filesystem::path file = folder.path / "rest.txt";
        std::ofstream rest(file);
        clicks.clear();
        std::error_code error;
        for (const std::string& line : engine::Split(*engine::ReadFile("tests/sample/playthrough.txt", error), "\n"))
        {
            const std::size_t end = line.find(' ');
            const std::optional<double> when = engine::ParseDouble(line.substr(0, end));
            if (when) clicks.push_back(*when);
            if (when && *when > time && *when < wholeTime)
                rest << engine::ToText(*when - time + startingTime) << line.substr(end) << "\n";
        }
        return file;
    }

    /// A click that is under way ends with the program, and so does a script: who stops while the drawer glides, has to
    /// open it once more.
    bool CanStopHere(double time) const
    {
        const auto& lists = KickStarter::actionListManager()->ActiveLists();
        if (std::ranges::any_of(lists, [](const auto& list) { return list->IsRunning(); })) return false;

        const bool isClicking =
            std::ranges::any_of(clicks, [=](double click) { return std::abs(click - time) < 0.12; });
        return !isClicking && !KickStarter::playerMenus()->IsSavingLocked();
    }
};

TEST_F(SavedPlaythroughTest, AGameThatIsSavedAndLoadedEndsAsAnyOther)
{
    Start(WriteRestOfScript(0));
    Run(0.1);
    seen.clear(); // where it begins
    Run(wholeTime + startingTime);
    const std::vector<std::string> story = seen;
    ASSERT_EQ(story.back(), "Forty years, and not one dark night.\nTonight I have you to thank for it.");

    std::mt19937 random(7);
    for (int round = 0; round < Rounds(1); ++round)
    {
        Start(WriteRestOfScript(0));
        Run(startingTime);
        seen.clear();
        std::string days;
        int dayCount = 0;
        for (double time = 0; time < wholeTime;)
        {
            const double earliest = time + 1 + random() % 200 / 20.0;
            int calmSteps = 0; // a scene that has just opened may have something to say
            for (; time < wholeTime && (time < earliest || calmSteps < 2); time += 0.05)
            {
                Run(0.05);
                calmSteps = CanStopHere(time + 0.05) ? calmSteps + 1 : 0;
            }
            if (time >= wholeTime) break;

            SaveSystem::SaveGame(1);
            application->RunFrame(0);
            // A script that has just begun is saved once it is over, and the player stays for it.
            if (KickStarter::playerMenus()->IsSavingLocked()) continue;

            ++dayCount;
            days += engine::ToText(time) + " ";
            GoOnAnotherDay(1, WriteRestOfScript(time));
        }
        EXPECT_GT(dayCount, 0);
        EXPECT_EQ(seen, story) << "saved at " << days;
        EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 10) << "saved at " << days;
    }
}

TEST_F(SavedPlaythroughTest, TheStoryCanBeginOnceMore)
{
    Start(WriteRestOfScript(0));
    Run(wholeTime + startingTime);
    const auto isVisible = [](const char* name)
    { return engine::scenes.FindObject(name)->GetComponent<SpriteFader>()->GetAlpha() == 1; };
    ASSERT_FALSE(isVisible("Cat"));

    ASSERT_TRUE(PlayerMenus::GetMenuWithName("The end")->IsOn());
    Tap(1100, 540); // to the title
    Run(1);
    Tap(240, 436); // a new game
    Tap(498, 490); // in place of this one
    Run(1);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 0);
    EXPECT_TRUE(isVisible("Cat"));
    EXPECT_FALSE(isVisible("Beam"));
}
