/*
 * Draws a room from six places and checks that a graphics card and the painter's drawing in memory
 * give the same pictures. The headless game runs first, so that its scene and main camera are
 * there; then the painter is opened in memory and again as a window, and Draw moves the camera and
 * reads the pixels back for each. The memory pictures are the measure, within a tolerance for a
 * card, and exactly where the window falls back to memory.
 */
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderers.h"
#include "engine/scene/Transform.h"
#include "tests/support/TemporaryGame.h"
#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

using namespace engine;

namespace
{

/// A room with pillars, stairs, coloured glass, and pictures of people, seen from places close to all of that.
class SolidSceneTest : public testing::Test
{
protected:
    struct View
    {
        Vector3 place;
        Vector3 angles;
    };
    static constexpr int width = 320, height = 180;
    static constexpr View views[] = {{{0, 1.6f, -5}, {0, 0, 0}},          // the whole room
                                     {{-5.8f, 1.6f, -5.8f}, {10, 45, 0}}, // from a corner, close to the crates
                                     {{5.8f, 2.8f, 5.8f}, {20, 225, 0}},  // down the stairs
                                     {{0, 1.6f, 5.7f}, {0, 0, 0}},        // through the coloured glass
                                     {{-1, 1.5f, 2.2f}, {0, 20, 0}},      // past a face
                                     {{4.05f, 0.3f, 3}, {-20, 80, 0}}};   // up along the steps

    const LogCapture log;
    const TemporaryFolder folder;
    // Members are built from top to bottom, so the folder exists before the game gets its path,
    // and it outlives the game.
    Application game{
        {.gameFolder = "tests/data/chapel", .dataFolder = folder.path, .scene = "empty", .headless = true}};

    // Needs a started game, for the main camera, and an open painter; how that was opened last
    // decides which way of drawing is tested.
    static std::vector<std::uint8_t> Draw(const View& view)
    {
        Transform& camera = Camera::GetMain()->GetTransform();
        camera.SetPosition(view.place);
        camera.SetEuler(view.angles);
        renderers.Draw();
        painter.Present();
        return painter.ReadPixels();
    }
};

} // namespace

TEST_F(SolidSceneTest, TheGraphicsCardShowsWhatIsDrawnInMemory)
{
    ASSERT_TRUE(game.Start());
    for (int frame = 0; frame < 3; frame++)
        game.RunFrame(Application::fixedFrame);
    painter.OpenInMemory(width, height);
    std::vector<std::vector<std::uint8_t>> inMemory;
    for (const View& view : views)
        inMemory.push_back(Draw(view));

#ifdef __SANITIZE_ADDRESS__
    const __lsan::ScopedDisabler ignoresTheDriver; // which keeps some memory for good
#endif
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    const bool isOpen = painter.OpenWindow("Test", width, height);
    if (isOpen) painter.StartCard();
    unsetenv("SDL_VIDEODRIVER");
    if (!isOpen || !painter.HasCard()) GTEST_SKIP() << "SDL finds no graphics card here, not even one in software.";

    for (std::size_t i = 0; i < std::size(views); i++)
    {
        const std::vector<std::uint8_t> shown = Draw(views[i]);
        ASSERT_EQ(shown.size(), inMemory[i].size());
        int differences = 0; // Fine patterns that are far away differ a little.
        for (std::size_t part = 0; part < shown.size(); part++)
            differences += std::abs(shown[part] - inMemory[i][part]) > 24;
        // The loop counts bytes and not pixels: at most 575 of 230400 may be off by more than 24,
        // about a quarter of a percent.
        EXPECT_LT(differences, width * height / 100) << "view " << i;
        // Given the path of a folder, the variable makes the test write both pictures of each view
        // there, such as "0 card.png" and "0 memory.png", to be compared by eye.
        if (const char* folder = std::getenv("SHOW_VIEWS"))
        {
            const auto write = [&](const char* name, const std::vector<std::uint8_t>& pixels) {
                std::ofstream(folder + ("/" + std::to_string(i)) + name) << EncodePng({width, height, pixels});
            };
            write(" card.png", shown);
            write(" memory.png", inMemory[i]);
        }
    }
    painter.Close();
}

TEST_F(SolidSceneTest, WhereTheCardKnowsNoDepthTheWindowIsDrawnInMemory)
{
    ASSERT_TRUE(game.Start());
    game.RunFrame(Application::fixedFrame);
    painter.OpenInMemory(width, height);
    const std::vector<std::uint8_t> inMemory = Draw(views[0]);

    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_RENDER_DRIVER", "software", 1);
    ASSERT_TRUE(painter.OpenWindow("Test", width, height));
    painter.StartCard();
    EXPECT_TRUE(painter.HasCard());
    // The card counts as present until the first drawing with depth shows that this renderer has
    // none. From then on the window gets the picture made in memory.
    Draw(views[0]);
    EXPECT_FALSE(painter.HasCard());
    EXPECT_EQ(Draw(views[0]), inMemory);
    Draw(views[0]);
    EXPECT_FALSE(painter.HasPainted()) << "a still picture";
    Draw(views[1]);
    EXPECT_TRUE(painter.HasPainted());
    painter.Close();
    unsetenv("SDL_RENDER_DRIVER");
    unsetenv("SDL_VIDEODRIVER");
}
