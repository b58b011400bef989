/*
 * Starts a whole game without a window from a folder with a finished scene, finds the controls by
 * name and works them with touches and typed text. A tap is a touch that begins and ends, with a
 * frame after each and one more to settle.
 */
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Toggle.h"
#include "engine/input/Input.h"
#include "tests/support/CanvasFixture.h"

using namespace engine;

/// The scene that designers can look at. Nothing in it is made by code.
TEST(ControlsSceneTest, DesignersCanMakeEveryControl)
{
    // Made before the game, so that messages from starting it and loading the scene count too.
    const LogCapture log;
    TemporaryFolder folder;
    Application game({.gameFolder = "tests/data/controls", .dataFolder = folder.path, .headless = true});
    ASSERT_TRUE(game.Start());
    const auto run = [&] { game.RunFrame(Application::fixedFrame); };
    run();
    run();

    const auto tap = [&](const char* name)
    {
        const Vector2 place(scenes.FindObject(name)->transform.GetPosition());
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
        {
            input.Report(TouchReport{0, phase, place});
            run();
        }
        run();
    };
    tap("Music");
    // The touch lands on the object's position, here the middle of the slider, so the value is
    // about a half.
    EXPECT_NEAR(scenes.FindObject("Music")->GetComponent<Slider>()->GetValue(), 0.5f, 0.01f);
    tap("Subtitles");
    EXPECT_FALSE(scenes.FindObject("Subtitles")->GetComponent<Toggle>()->IsOn());
    auto& quality = *scenes.FindObject("Quality")->GetComponent<Dropdown>();
    EXPECT_EQ(quality.caption->text, "Middle");
    tap("Quality");
    EXPECT_TRUE(quality.IsOpen());
    tap("Quality");
    tap("Name");
    input.Report(TypedText{"Ann"});
    run();
    EXPECT_EQ(scenes.FindObject("Name")->GetComponent<InputField>()->label->text, "Ann");
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
}
