/*
 * Checks the painter's pixels, its draw calls and the life of a frame. Drawing calls collect a
 * frame, which Present completes or ReadPixels makes readable. The painter is one global object,
 * so a test must close it before the next one opens it with another size. Most tests paint on 40
 * by 40 pixels in memory, the last one in a window without a real display.
 */
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"

using namespace engine;

namespace
{

constexpr std::uint8_t full = 255;

class PainterTest : public testing::Test
{
protected:
    static constexpr int size = 40;

    PainterTest() { painter.OpenInMemory(size, size); }
    ~PainterTest() override { painter.Close(); }

    /// The red, green and blue of a pixel, read anew.
    static std::array<int, 3> At(int x, int y)
    {
        const std::vector<std::uint8_t> pixels = painter.ReadPixels();
        // Four bytes per pixel, row by row from the top. The place is not checked, so x and y must
        // lie below size.
        const std::uint8_t* pixel = &pixels[static_cast<std::size_t>(y * size + x) * 4];
        return {pixel[0], pixel[1], pixel[2]};
    }
};

} // namespace

TEST_F(PainterTest, DrawsInOrderWithinTheClip)
{
    painter.Clear(Color::Blue);
    painter.DrawRect(nullptr, {10, 10, 20, 20}, Color::Red);
    painter.DrawRect(nullptr, {10, 10, 10, 10}, Color::White.WithAlpha(0.5f));
    const Rect clip = {0, 0, 15, 40};
    painter.SetClip(&clip);
    painter.DrawRect(nullptr, {0, 30, 40, 10}, Color::Green);
    painter.SetClip(nullptr);

    using Pixel = std::array<int, 3>;
    EXPECT_EQ(At(5, 5), (Pixel{0, 0, 255}));
    // Half white over red: green and blue become 255 * 0.5 = 127.5, rounded to 128.
    EXPECT_EQ(At(10, 10), (Pixel{255, 128, 128}));
    EXPECT_EQ(At(29, 29), (Pixel{255, 0, 0}));
    EXPECT_EQ(At(30, 29), (Pixel{0, 0, 255}));
    // The clip is 15 wide, so column 14 is the last one inside. Right and lower edges are left
    // out, as with the red square above, which ends at 29.
    EXPECT_EQ(At(14, 35), (Pixel{0, 255, 0}));
    EXPECT_EQ(At(15, 35), (Pixel{0, 0, 255}));
}

TEST_F(PainterTest, TrianglesThatShareAnEdgeLeaveNoGapAndNoOverlap)
{
    // A fan around a crooked middle; half clear, so that a pixel drawn twice would be brighter.
    const Color half = Color::White.WithAlpha(0.5f);
    std::vector<PaintVertex> vertices = {{{19.3f, 21.7f}, {}, half}};
    std::vector<int> indices;
    const std::vector<Vector2> rim = {{0, 0}, {13.5f, 0}, {40, 0}, {40, 17.2f}, {40, 40}, {22.5f, 40}, {0, 40}};
    for (int i = 0; i < static_cast<int>(rim.size()); i++)
    {
        vertices.push_back({rim[i], {}, half});
        // Vertex 0 is the middle. The remainder closes the fan: for i = 6 the triangle is 0, 7, 1.
        indices.insert(indices.end(), {0, 1 + i, 1 + (i + 1) % static_cast<int>(rim.size())});
    }
    painter.DrawTriangles(nullptr, vertices, indices);

    const std::vector<std::uint8_t> pixels = painter.ReadPixels();
    // One layer of half white on black gives 128. A gap would stay 0 and a second layer would give
    // about 191.
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        ASSERT_EQ(pixels[i], 128) << "pixel " << i / 4;
}

TEST_F(PainterTest, APictureIsDrawnPixelForPixelAndSmoothlyInBetween)
{
    Texture texture;
    texture.SetPixels(2, 1, {0, 0, 0, full, 200, 200, 200, full});

    painter.DrawRect(&texture, {0, 0, 2, 1});
    painter.DrawRect(&texture, {0.5f, 10, 2, 1});
    painter.DrawRect(&texture, {0, 20, 20, 2});
    EXPECT_EQ(At(0, 0)[0], 0);
    EXPECT_EQ(At(1, 0)[0], 200);
    // Pixel 1 has its center at 1.5, which is 1.0 in the shifted picture, right between the two
    // texels: (0 + 200) / 2 = 100.
    EXPECT_NEAR(At(1, 10)[0], 100, 1);
    EXPECT_NEAR(At(4, 20)[0], 0, 1);
    // Ten times as wide, the texel centers lie at 5 and 15. Pixel 9 has its center at 9.5, 0.45 of
    // the way, so it gets 90. Pixels outside the two centers keep the color of the edge.
    EXPECT_NEAR(At(9, 20)[0], 90, 1);
    EXPECT_NEAR(At(15, 20)[0], 200, 1);
}

TEST_F(PainterTest, ClearPixelsLeaveNoFringe)
{
    Texture texture;
    texture.SetPixels(2, 1, {255, 255, 255, full, 0, 0, 0, 0}); // a black that nobody sees
    painter.Clear(Color::White);
    painter.DrawRect(&texture, {0, 0, 40, 40});
    // Colors must be weighted by their alpha when they are mixed. Otherwise the middle would be a
    // half clear gray, which gives about 191 over white.
    for (int x = 0; x < size; x++)
        ASSERT_GE(At(x, 5)[0], 254);
}

TEST_F(PainterTest, FinePatternsDrawnSmallBecomeTheirMean)
{
    constexpr int side = 64;
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < side * side; i++)
    {
        const std::uint8_t part = i % side % 4 == 0 ? full : 0; // a white line in every fourth column
        pixels.insert(pixels.end(), {part, part, part, full});
    }
    Texture texture;
    texture.SetPixels(side, side, pixels);
    painter.DrawRect(&texture, {0, 0, side / 4, side / 4});
    // Four columns fall on one pixel, so the mean is 255 / 4, about 64. Smoothing between the two
    // nearest columns alone would hit two black ones and give 0. The outermost pixels are left
    // out.
    for (int x = 1; x < side / 4 - 1; x++)
        EXPECT_NEAR(At(x, 8)[0], 64, 3);
}

TEST_F(PainterTest, AColorAboveOneBrightens)
{
    Texture texture;
    texture.SetPixels(1, 1, {100, 60, 0, full});
    // The tint must not be cut off at 1: 100 * 1.5 = 150 and 60 * 1.5 = 90.
    painter.DrawRect(&texture, {0, 0, 40, 40}, {1.5f, 1.5f, 1.5f, 1});
    const auto color = At(20, 20);
    EXPECT_NEAR(color[0], 150, 1);
    EXPECT_NEAR(color[1], 90, 1);
    EXPECT_EQ(color[2], 0);
}

TEST_F(PainterTest, NeighboursWithTheSameTextureAreOneDrawCall)
{
    Texture first, second;
    first.SetPixels(1, 1, {1, 2, 3, full});
    second.SetPixels(1, 1, {1, 2, 3, full});
    for (int i = 0; i < 100; i++)
        painter.DrawRect(&first, {0, 0, 5, 5});
    for (int i = 0; i < 100; i++)
        painter.DrawRect(&second, {0, 0, 5, 5});
    painter.Present();
    // The two textures have equal pixels but are still different textures, so they do not share a
    // call.
    EXPECT_EQ(painter.GetDrawCalls(), 2);
}

TEST_F(PainterTest, TheFrameOutlivesItsTexturesAndItsPresentation)
{
    {
        Texture texture;
        texture.SetPixels(1, 1, {9, 0, 0, full});
        painter.DrawRect(&texture, {0, 0, 20, 40});
        texture.SetPixels(1, 1, {200, 0, 0, full});
        painter.DrawRect(&texture, {20, 0, 20, 40});
        // Changing a part reaches what was already drawn, so the second rectangle shows 100 and
        // not 200. Setting the whole picture anew, as above, leaves the first rectangle with its
        // old 9.
        texture.SetPixels(0, 0, 1, 1, std::array<std::uint8_t, 4>{100, 0, 0, full});
    }
    painter.Present();
    EXPECT_EQ(At(5, 5)[0], 9);
    EXPECT_EQ(At(25, 5)[0], 100); // a changed part shows at once

    painter.DrawRect(nullptr, {0, 0, 5, 5}, Color::Green);
    EXPECT_EQ(At(25, 5)[0], 0) << "a new frame begins black";
}

TEST_F(PainterTest, DrawsAFrameAgainInASmallerSize)
{
    painter.Clear(Color::Blue);
    painter.DrawRect(nullptr, {8, 8, 16, 32}, Color::Red);
    const Rect clip = {0, 0, 40, 24};
    painter.SetClip(&clip);
    painter.DrawRect(nullptr, {24, 8, 16, 32}, Color::Green);
    painter.SetClip(nullptr);
    const std::vector<std::uint8_t> before = painter.ReadPixels();

    // Without the margin of 8 pixels, at a quarter of its size.
    const Picture small = painter.DrawAgain({8, 8, 32, 32}, 8, 8);
    const auto at = [&](int x, int y)
    {
        const std::uint8_t* pixel = &small.pixels.at(4 * (static_cast<std::size_t>(y) * 8 + x));
        return Color(pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f);
    };
    EXPECT_EQ(at(0, 0), Color::Red);
    EXPECT_EQ(at(3, 7), Color::Red);
    EXPECT_EQ(at(4, 3), Color::Green);
    EXPECT_EQ(at(7, 4), Color::Blue);
    // Drawing again must not disturb the frame that is being shown.
    EXPECT_EQ(painter.ReadPixels(), before);
}

TEST_F(PainterTest, WhatNobodySeesIsNotDrawn)
{
    painter.DrawRect(nullptr, {0, 0, 30, 30}, Color::Red);
    painter.DrawRect(nullptr, {0, 0, size, size}, Color::Green); // hides it
    painter.DrawRect(nullptr, {0, 0, size, size}, Color::Clear);
    painter.Present();
    // Even the green rectangle costs no call, as it fills the whole picture with one opaque color.
    EXPECT_EQ(painter.GetDrawCalls(), 0);
    EXPECT_EQ(At(5, 5), (std::array<int, 3>{0, 255, 0}));
}

// Does not use the fixture, so it has to close the painter itself, and does so before the video
// driver is reset.
TEST(WindowTest, WithoutAGraphicsCardTheWindowShowsTheSamePicture)
{
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_TRUE(painter.OpenWindow("Test", 64, 48));
    painter.StartCard();
    EXPECT_EQ(painter.GetWidth(), 64);
    painter.DrawRect(nullptr, {0, 0, 64, 48}, Color::Red);
    painter.Present();
    EXPECT_EQ(painter.ReadPixels()[0], 255);
    EXPECT_FALSE(painter.HasCard());

    // A picture that stays is not painted again, unless a part of it changes.
    Texture texture;
    texture.SetPixels(1, 1, {10, 0, 0, full});
    std::vector<bool> isPainted;
    for (int frame = 0; frame < 5; frame++)
    {
        if (frame == 2) texture.SetPixels(0, 0, 1, 1, std::array<std::uint8_t, 4>{20, 0, 0, full});
        if (frame == 4) painter.ShowAgain();
        painter.DrawRect(&texture, {0, 0, 64, 48});
        painter.Present();
        isPainted.push_back(painter.HasPainted());
    }
    // Frame 0 differs from the red one before it, frame 2 has a changed texture and frame 4 is
    // forced by ShowAgain. Frames 1 and 3 repeat their predecessors and are skipped.
    EXPECT_EQ(isPainted, (std::vector<bool>{true, false, true, false, true}));
    painter.Close();
    unsetenv("SDL_VIDEODRIVER");
    EXPECT_FALSE(painter.IsOpen());
}
