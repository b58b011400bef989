/*
 * Checks screen sizes, quality levels and the opening of addresses, the first in a window of SDL's
 * dummy driver, which needs no display. A new size is read back after Present, which lets the
 * window take it over. Painter and quality are shared, so the tests that change them close or
 * empty them again.
 */
#include "engine/app/OpenAddress.h"
#include "engine/core/Log.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "tests/support/SceneTest.h"

using namespace engine;

TEST(ScreenSettingsTest, AWindowTakesSizesAndFillsTheScreen)
{
    // SDL reads the variable when its video part starts, so it must be set before the window is
    // opened.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_TRUE(painter.OpenWindow("Test", 64, 48));
    painter.StartCard();
    const std::vector<Resolution> offered = Screen::GetResolutions();
    ASSERT_FALSE(offered.empty());
    EXPECT_GT(offered.back().width, 64);

    Screen::SetResolution(100, 80, false);
    painter.Present();
    EXPECT_EQ(Screen::GetResolution().width, 100);
    EXPECT_EQ(Screen::GetResolution().height, 80);

    Screen::SetResolution(offered.back().width, offered.back().height, true);
    painter.Present();
    EXPECT_TRUE(Screen::IsFullScreen());
    painter.Present();
    EXPECT_EQ(Screen::GetResolution(), offered.back());

    // Another window for another anti-aliasing is like the old one.
    quality.SetAntiAliasing(4);
    painter.Present();
    painter.Present();
    EXPECT_TRUE(Screen::IsFullScreen());
    EXPECT_EQ(Screen::GetWidth(), offered.back().width);
    painter.Close();
    quality.SetLevels({});
    unsetenv("SDL_VIDEODRIVER");
}

class QualityTest : public SceneTest
{
};

TEST_F(QualityTest, LevelsComeFromTheGame)
{
    WriteFile("assets/Quality.json", R"({"type": "QualityLevels", "levels": [
        {"name": "Fast", "textureLimit": 1, "verticalSync": 0}, {"name": "Fine", "antiAliasing": 4}]})");
    Start();
    EXPECT_EQ(quality.GetLevels().size(), 2u);
    // Without a choice the last level is used, here the second of two.
    EXPECT_EQ(quality.GetLevel(), 1);
    EXPECT_EQ(quality.GetAntiAliasing(), 4);

    // With false the cheap settings apply at once while the anti-aliasing of 4 stays; the call
    // without it brings that down to 1, as this level names none.
    quality.SetLevel(0, false);
    EXPECT_EQ(quality.GetTextureLimit(), 1);
    EXPECT_EQ(quality.GetVerticalSync(), 0);
    EXPECT_EQ(quality.GetAntiAliasing(), 4) << "too expensive to change at once";
    quality.SetLevel(0);
    EXPECT_EQ(quality.GetAntiAliasing(), 1);
    quality.SetLevels({});
}

TEST_F(QualityTest, AnAddressIsOnlyLoggedWithoutAScreen)
{
    LogCapture log;
    EXPECT_TRUE(OpenAddress("https://example.com/a b;ls"));
    EXPECT_TRUE(log.Contains("https://example.com/a b;ls"));
}
