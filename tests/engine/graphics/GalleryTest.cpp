/*
 * Runs a whole game without a window and judges the scene by the colors of single pixels and the
 * places of a few objects. Time passes only through run, in fixed steps, so the frame counts
 * decide what has happened at each check. The colors are compared with each other or with an
 * earlier picture, which leaves room for small changes in shading.
 */
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/graphics/BlendShapes.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/tweens/TweenTo.h"
#include "tests/support/TemporaryGame.h"
#include <gtest/gtest.h>

using namespace engine;

/// A scene to look at: clips, skeletons, tweens, materials, a mesh and a texture that a camera draws into.
TEST(GalleryTest, WhatMovesAndShinesIsSeen)
{
    // Made before the game, so that messages from its start are caught too. The last check demands
    // that there were none.
    const LogCapture log;
    const TemporaryFolder folder;
    Application game({.gameFolder = "tests/data/gallery", .dataFolder = folder.path, .headless = true});
    ASSERT_TRUE(game.Start());
    const auto run = [&](int frames)
    {
        for (int frame = 0; frame < frames; ++frame)
            game.RunFrame(Application::fixedFrame);
    };
    const auto find = [](const char* name) -> SceneObject& { return *scenes.FindObject(name); };
    const auto at = [](float x, float y)
    {
        const Texture& screen = Screen::Capture({0, 0, 1280, 720});
        // One unit is 100 pixels, and rows count downwards while y points up: (-4.5, 1.1) is read
        // at pixel (190, 250).
        return screen.GetPixel(static_cast<int>(640 + x * 100), static_cast<int>(360 - y * 100));
    };

    const std::pair<const char*, Ease> balls[] = {
        {"Ball 1", Ease::Linear}, {"Ball 2", Ease::Default}, {"Ball 3", Ease::InOutFlash}};
    for (const auto& [ball, ease] : balls)
        TweenPositionX(find(ball).transform, -2.6f, 1)->ease = ease;
    run(1);
    const Color dimWindow = at(-4.5f, 1.1f);

    run(29);
    // After 30 frames the linear ball is halfway through its tween, while the one with the default
    // ease is already further on.
    EXPECT_NEAR(find("Ball 1").transform.GetPosition().x, -4.1f, 0.1f);
    EXPECT_GT(find("Ball 2").transform.GetPosition().x, -4);
    // This makes 61 frames, enough for the tweens of one second to end. The places must then be
    // exact, whatever the ease.
    run(31);
    for (const auto& [ball, ease] : balls)
        EXPECT_EQ(find(ball).transform.GetPosition().x, -2.6f);

    EXPECT_GT(at(-4.5f, 1.1f).b, dimWindow.b + 0.2f) << "the window glows";
    EXPECT_GT(at(-1.9f, 1.1f).r, at(-1.9f, 1.1f).b + 0.2f) << "wood";
    EXPECT_LT(at(0.9f, 1.1f).r, at(0.9f, 1.1f).b) << "iron";
    EXPECT_GT(at(0.5f, -2.5f).r, at(0.5f, -2.5f).g * 1.5f) << "the red mill";
    EXPECT_GT(at(3.6f, -3).b, at(3.6f, -3).r) << "the sky of the painting";

    // Taken before the roof changes: the point shows sky now and must be covered by the roof
    // afterwards.
    const Color sky = at(4.1f, 2.7f);
    find("House").GetComponent<BlendShapes>()->SetWeight(0, 100);
    run(1);
    EXPECT_LT(at(4.1f, 2.7f).g, sky.g - 0.3f) << "a steeper roof";
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
}
