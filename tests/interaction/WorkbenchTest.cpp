/*
 * Starts a whole game without a window, feeds it recorded touches from a script and checks how far
 * three draggable objects have moved, that the lamp kept its scale and that a picture was written.
 */
#include "engine/app/Application.h"
#include "engine/scene/Scenes.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>

TEST(WorkbenchTest, AScenePlayedByFingers)
{
    // Declared before the game and so destroyed after it. The picture is expected beside the
    // copied script, which keeps it out of the test data.
    const TemporaryFolder folder;
    std::filesystem::copy_file("tests/data/workbench/fingers.txt", folder.path / "fingers.txt");
    engine::Application game({.gameFolder = "tests/data/workbench",
                              .dataFolder = folder.path / "data",
                              .inputScript = folder.path / "fingers.txt",
                              .headless = true});
    ASSERT_TRUE(game.Start());
    // 9.5 * 60 gives 570 frames of fixed length.
    for (int frame = 0; frame < 9.5 * 60; ++frame)
        game.RunFrame(engine::Application::fixedFrame);

    const auto valueOf = [](const char* name)
    { return engine::scenes.FindObject(name)->GetComponent<Vel::Moveable_Drag>()->trackValue; };
    EXPECT_GT(valueOf("Drawer"), 0.25f);
    EXPECT_GT(valueOf("Wheel"), 0.05f);
    EXPECT_LT(valueOf("Wheel"), 0.4f);
    EXPECT_NEAR(valueOf("Weight"), 0.5f, 1e-3f);
    EXPECT_EQ(engine::scenes.FindObject("Lamp")->transform.GetLocalScale(), engine::Vector3::One);
    EXPECT_TRUE(std::filesystem::exists(folder.path / "workbench.png"));
}
