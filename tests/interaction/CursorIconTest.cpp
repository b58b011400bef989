/*
 * Checks how a cursor icon plays its frames, gives up pictures it has cut out, and names its
 * input. The fixture's sheet has one pixel per frame, whose red value is the frame's number, so a
 * single byte tells which frame shows. ShowFrames runs the engine for a while and reduces what it
 * saw to a list of these numbers, which the tests compare after changing a few fields of the icon.
 */
#include "interaction/cursor/CursorIcon.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "speech/Vel_TextType.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class CursorIconTest : public FrameworkTest
{
protected:
    CursorIcon icon;

    /// Four frames of one pixel, each of another colour: 1, 2 in the upper row, 3, 4 below.
    CursorIconTest()
    {
        auto& sheet = engine::resources.Create<engine::Texture>("sheet");
        std::vector<std::uint8_t> pixels;
        for (const std::uint8_t color : {1, 2, 3, 4})
            pixels.insert(pixels.end(), {color, 0, 0, 255});
        sheet.SetPixels(2, 2, pixels);

        icon.texture = &sheet;
        icon.isAnimated = true;
        icon.numFrames = 4;
        icon.numCols = icon.numRows = 2;
        // Ten frames a second: each shows for 0.1 seconds, so 0.55 seconds end on the sixth, which
        // is frame 2 of the second round.
        icon.animSpeed = 10;
    }

    /// That of the frame which shows.
    int Color() { return icon.GetAnimatedTexture()->GetPixels()[0]; }

    std::vector<int> ShowFrames(double seconds)
    {
        std::vector<int> shown;
        for (double time = 0; time < seconds; time += engine::Application::fixedFrame)
        {
            RunFrame();
            const int color = Color();
            if (shown.empty() || shown.back() != color) shown.push_back(color);
        }
        return shown;
    }
};

TEST_F(CursorIconTest, GoesThroughItsFramesAlsoWhilePaused)
{
    engine::clock.timeScale = 0;
    EXPECT_EQ(ShowFrames(0.55), (std::vector{1, 2, 3, 4, 1, 2}));

    icon.skipFirstFrameWhenLooping = true;
    icon.Reset(true);
    EXPECT_EQ(ShowFrames(0.55), (std::vector{1, 2, 3, 4, 2, 3}));

    icon.endAnimOnLastFrame = true;
    icon.Reset(true);
    EXPECT_EQ(ShowFrames(1), (std::vector{1, 2, 3, 4}));

    // However often it is drawn, time passes once.
    icon.Reset(true);
    RunFrame();
    for (int time = 0; time < 20; ++time)
        EXPECT_EQ(Color(), 1);
}

TEST_F(CursorIconTest, AFrameCanHaveItsOwnSpeed)
{
    // The first frame keeps its 0.1 seconds, and the second, at a quarter of the speed, takes 0.4.
    // Frame 3 thus comes at 0.5, between the ends of the two calls at 0.45 and 0.55.
    icon.frameSpeeds = {1, 0.25f};
    EXPECT_EQ(ShowFrames(0.45), (std::vector{1, 2}));
    EXPECT_EQ(ShowFrames(0.1), (std::vector{2, 3}));
}

TEST_F(CursorIconTest, ASheetWithTooFewFramesStartsAgain)
{
    icon.numFrames = 6;
    EXPECT_EQ(ShowFrames(0.55), (std::vector{1, 2, 3, 4, 1, 2}));
    EXPECT_EQ(icon.GetAnimatedSprite(3)->part, (engine::Rect{1, 1, 1, 1}));
}

TEST_F(CursorIconTest, DropsWhatItHasCutOutOfAnOldPicture)
{
    const engine::Ref<engine::Texture> frame = icon.GetAnimatedTexture();
    const engine::Ref<engine::Sprite> sprite = icon.GetSprite();
    icon.ReplaceTexture(&engine::resources.Create<engine::Texture>());
    RunFrame();
    EXPECT_FALSE(frame);
    EXPECT_FALSE(sprite);
}

TEST_F(CursorIconTest, AVerbHasANamedInputAndAFreeID)
{
    icon.label = "Pick up";
    EXPECT_EQ(icon.GetButtonName(), "Icon_Pickup");
    icon.label.clear();
    icon.id = 3;
    EXPECT_EQ(icon.GetButtonName(), "Icon_3");

    const CursorIcon added(std::vector{3, 0, 1});
    // With 0, 1 and 3 taken, 2 is the gap to fill. The label counts from one and so says 3.
    EXPECT_EQ(added.id, 2);
    EXPECT_EQ(added.label, "Icon 3");
}
