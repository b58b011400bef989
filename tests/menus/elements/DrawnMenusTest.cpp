/*
 * Plays one scripted session in a headless game, once for each of two scenes, and expects the same
 * results from both. The script does the clicking, while the test moves time on and then looks at
 * menus, elements and the player's inventory. The times given to playUntil therefore have to fit
 * the times in the script.
 */
#include "engine/app/Application.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuJournal.h"
#include "menus/elements/MenuLabel.h"
#include "persistence/Options.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>

using namespace Vel;

/// The same menus, with the same clicks, as the framework draws them and on canvases.
TEST(DrawnMenusTest, WorkAsCanvasesDo)
{
    for (const std::string scene : {"drawn", "canvas"})
    {
        SCOPED_TRACE(scene);
        // Declared before the game and so destroyed after it, which keeps the folder there as long
        // as the game lives.
        const TemporaryFolder folder;
        std::filesystem::copy_file("tests/data/menus/clicks.txt", folder.path / "clicks.txt");
        engine::Application game({.gameFolder = "tests/data/menus",
                                  .dataFolder = folder.path / "data",
                                  .scene = scene,
                                  .inputScript = folder.path / "clicks.txt",
                                  .headless = true});
        ASSERT_TRUE(game.Start());
        // The frame count stays in the lambda between calls, so times run from the start and not
        // from the last call: 0.4 plays 24 frames, and 1.5 then plays 66 more, up to 90.
        auto playUntil = [&, frame = 0](double seconds) mutable
        {
            for (; frame < seconds * 60; ++frame)
                game.RunFrame(engine::Application::fixedFrame);
        };
        const auto find = [](const char* menu, const char* element)
        { return PlayerMenus::GetElementWithName(menu, element); };

        playUntil(0.4);
        EXPECT_TRUE(PlayerMenus::GetMenuWithName("Answers")->IsOn());
        playUntil(1.5);
        EXPECT_FALSE(PlayerMenus::GetMenuWithName("Answers")->IsOn());
        EXPECT_TRUE(PlayerMenus::GetMenuWithName("Subtitles")->IsOn());

        playUntil(5.8);
        EXPECT_TRUE(KickStarter::options()->optionsData.showSubtitles);
        EXPECT_TRUE(engine::Cast<MenuInput>(find("Options", "Name"))->GetContents().ends_with("Zo"));
        EXPECT_EQ(engine::Cast<MenuJournal>(find("Lists", "Notes"))->showPage, 2);
        EXPECT_FALSE(find("Lists", "Next")->IsVisible());
        EXPECT_TRUE(KickStarter::runtimeInventory()->IsCarryingItem(3));
        EXPECT_FALSE(KickStarter::runtimeInventory()->IsCarryingItem(1));
    }
}
