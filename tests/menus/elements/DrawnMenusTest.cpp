#include "engine/app/Application.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/Options.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>

using namespace Vel;

TEST(DrawnMenusTest, WorkWithoutACanvas)
{
    const TemporaryFolder folder;
    std::filesystem::copy_file("tests/data/menus/clicks.txt", folder.path / "clicks.txt");
    engine::Application game({.gameFolder = "tests/data/menus",
                              .dataFolder = folder.path / "data",
                              .inputScript = folder.path / "clicks.txt",
                              .headless = true});
    ASSERT_TRUE(game.Start());
    for (int frame = 0; frame < 5.8 * 60; ++frame)
        game.RunFrame(engine::Application::fixedFrame);

    const auto find = [](const char* menu, const char* element)
    { return PlayerMenus::GetElementWithName(menu, element); };
    EXPECT_TRUE(KickStarter::options()->optionsData.showSubtitles);
    EXPECT_EQ(engine::Cast<MenuInput>(find("Options", "Name"))->GetContents(), "AnnaZo");
    EXPECT_EQ(engine::Cast<MenuJournal>(find("Lists", "Notes"))->showPage, 2);
    EXPECT_FALSE(find("Lists", "Next")->IsVisible());
    EXPECT_TRUE(KickStarter::runtimeInventory()->IsCarryingItem(3));
    EXPECT_FALSE(KickStarter::runtimeInventory()->IsCarryingItem(1));
}
