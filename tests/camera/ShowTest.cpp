/*
 * Plays a whole small game without a window, led by an input script, and records which cameras the
 * main camera shows in turn. It passes only if the order is right, the log has no warnings or
 * errors, and the script has left its picture behind.
 */
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>

TEST(ShowTest, EachKindOfCameraHasItsTurn)
{
    const TemporaryFolder folder;
    // The script runs from a copy in the temporary folder, where the picture checked at the end is
    // also expected.
    std::filesystem::copy_file("tests/data/cameras/show.txt", folder.path / "show.txt");
    const engine::LogCapture log;
    engine::Application game({.gameFolder = "tests/data/cameras",
                              .dataFolder = folder.path / "data",
                              .inputScript = folder.path / "show.txt",
                              .headless = true});
    ASSERT_TRUE(game.Start());

    std::vector<std::string> views;
    for (int frame = 0; frame < 17 * 60; ++frame)
    {
        game.RunFrame(engine::Application::fixedFrame);
        const Vel::MainCamera* mainCamera = Vel::KickStarter::mainCamera();
        const Vel::_Camera* view = mainCamera ? mainCamera->attachedCamera() : nullptr;
        // A name is added only when it differs from the last one, so a view counts once however
        // long it lasts, yet "Follows" can appear again later.
        if (view && (views.empty() || views.back() != view->Owner().name)) views.push_back(view->Owner().name);
    }
    EXPECT_EQ(views, (std::vector<std::string>{"Follows", "Looks", "Flies", "Goes round", "Eyes", "Painted", "Follows",
                                               "Is dragged"}));
    for (const std::string& line : log.Lines())
        EXPECT_FALSE(line.starts_with("Warning") || line.starts_with("Error")) << line;
    EXPECT_TRUE(std::filesystem::exists(folder.path / "dragged.png"));
}
