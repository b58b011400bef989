/*
 * Plays the sample from the puzzle "story" through the cabinet to the room, by tapping things by
 * name, and checks what stays after changing scenes and loading. The arrow leads one step back,
 * from a puzzle to the cabinet and from there to the room, so the order of taps decides where a
 * test is.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "game/Drawer.h"
#include "kernel/SceneChanger.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
#include "tests/support/PuzzleTest.h"

using namespace Vel;

class CabinetTest : public PuzzleTest
{
protected:
    CabinetTest() : PuzzleTest("story") {}

    // A drawer has the name of its puzzle, and its picture tells whether it is open.
    static bool IsOpen(const std::string& drawer) { return Find<engine::Image>(drawer).sprite->name == "drawer-open"; }
    static bool MayThingsShow() { return !PlayerMenus::GetMenuWithName("Things")->isLocked; }
    void SolveStory()
    {
        // Each stick is tapped before the frame it goes to.
        for (const char* thing : {"Tall", "Frame 1", "Middle", "Frame 2", "Short", "Frame 3"})
            Tap(thing);
        Run(0.2);
    }
};

TEST_F(CabinetTest, WhatIsSolvedStaysOpenAlsoInSavedGames)
{
    EXPECT_EQ(Find<engine::CanvasGroup>("Stars").alpha, 0);
    SolveStory();
    EXPECT_GT(Find<engine::CanvasGroup>("Stars").alpha, 0);
    Tap("Arrow", 1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "cabinet");
    EXPECT_TRUE(IsOpen("story"));
    EXPECT_FALSE(IsOpen("lever"));
    SaveSystem::SaveGame(1);
    Run(0.5);

    // All this happens after the save. Leaving the puzzle and coming back must keep the stick
    // taken, but the load must put it back.
    Tap("lever", 1);
    Tap("Stick", 0.1);
    EXPECT_FALSE(Find<engine::Image>("Stick").IsEnabled());
    EXPECT_TRUE(Find<engine::Image>("Lever C").IsEnabled());
    Tap("Arrow", 1);
    Tap("lever", 1);
    EXPECT_FALSE(Find<engine::Image>("Stick").IsEnabled()) << "the player has it already";
    EXPECT_TRUE(Find<engine::Image>("Lever C").IsEnabled());

    SaveSystem::LoadGame(1);
    Run(1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "cabinet");
    EXPECT_TRUE(IsOpen("story"));
    Tap("lever", 1);
    EXPECT_TRUE(Find<engine::Image>("Stick").IsEnabled());
}

// The menu is locked in a puzzle and in the cabinet, and free in the room. Each load comes while
// the lock is the opposite of what the save needs, so a lock left as it was would show.
TEST_F(CabinetTest, WhatWickCarriesCoversNoPuzzle)
{
    EXPECT_FALSE(MayThingsShow());
    Tap("Arrow", 1);
    EXPECT_FALSE(MayThingsShow());
    SaveSystem::SaveGame(1);
    Run(0.5);
    Tap("Arrow", 1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "room");
    EXPECT_TRUE(MayThingsShow());
    SaveSystem::SaveGame(2);
    Run(0.5);

    SaveSystem::LoadGame(1);
    Run(1);
    EXPECT_FALSE(MayThingsShow());
    SaveSystem::LoadGame(2);
    Run(1);
    EXPECT_TRUE(MayThingsShow());
}

TEST_F(CabinetTest, EachDrawerHasItsPuzzle)
{
    Tap("Arrow", 1);
    std::vector<std::string> puzzles;
    // Keeps the names and not the drawers, which are gone once another scene opens.
    for (const Drawer* drawer : engine::scenes.FindAll<Drawer>())
        puzzles.push_back(drawer->scene);
    EXPECT_EQ(puzzles.size(), 26u);
    for (const std::string& puzzle : puzzles)
    {
        Tap(puzzle, 0.8);
        EXPECT_EQ(SceneChanger::CurrentSceneName(), puzzle);
        Find("CloseUp");
        Tap("Arrow", 0.8);
        // Stops at the first failure, as the next drawer can only be tapped from the cabinet.
        ASSERT_EQ(SceneChanger::CurrentSceneName(), "cabinet") << puzzle;
    }
    Tap("Arrow", 1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "room");
}
