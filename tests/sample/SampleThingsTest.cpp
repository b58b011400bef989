/*
 * Pulls, turns and taps things in the scenes by reporting pointer events frame by frame, and reads
 * how far they have moved along their tracks. Each test runs once with the mouse and once with
 * touch; Point is the one place that knows the difference. Drag, Tap and TurnWheel build on it,
 * and take their places from the objects through the camera. Unlike in the base class, heights
 * here are counted from the bottom, as the input expects them.
 */
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/SettingsManager.h"
#include "persistence/SaveSystem.h"
#include "scripting/GlobalVariables.h"
#include "tests/sample/SampleGame.h"
#include <numbers>

using namespace Vel;

/// The player pulls, turns and pushes things, with a mouse or with a finger.
class SampleThingsTest : public SampleGame, public testing::WithParamInterface<InputMethod>
{
protected:
    /// When the story has come this far.
    void Enter(const std::string& sceneName, int story)
    {
        Start();
        // Start has just made new settings, so the method must be set after it and before the
        // first frame.
        KickStarter::settingsManager()->inputMethod = GetParam();
        Run(0.1);
        GlobalVariables::SetPopupValue(1, story);
        KickStarter::sceneChanger()->ChangeScene(sceneName, false);
        Run(1.5);
    }

    // The offset is in the world's units and is added before the camera turns the place into
    // pixels.
    static engine::Vector2 OnScreen(const char* object, engine::Vector2 offset = {})
    {
        const engine::Vector3 place = engine::scenes.FindObject(object)->transform.GetPosition();
        return engine::Vector2(KickStarter::CameraMain()->WorldToScreen(place + engine::Vector3(offset)));
    }

    // The mouse is moved in each phase, and its button changes only at the beginning and the end.
    // The 0.05 seconds are one step of Run, so each report gets a frame of its own.
    void Point(engine::Vector2 place, engine::TouchPhase phase)
    {
        using enum engine::TouchPhase;
        if (GetParam() == InputMethod::TouchScreen) engine::input.Report(engine::TouchReport{0, phase, place});
        else
        {
            engine::input.Report(engine::PointerMove{place});
            const engine::Control button = engine::Control::MouseLeft;
            if (phase == Began) engine::input.Report(engine::ControlChange{button});
            else if (phase == Ended) engine::input.Report(engine::ControlChange{button, 0});
        }
        Run(0.05);
    }

    void Tap(const char* object)
    {
        const engine::Vector2 place = OnScreen(object);
        Point(place, engine::TouchPhase::Began);
        Point(place, engine::TouchPhase::Ended);
    }

    void Drag(const char* object, engine::Vector2 way)
    {
        // Both ends are worked out before the press, because the object follows the pointer and
        // its place would shift during the drag.
        const engine::Vector2 from = OnScreen(object);
        const engine::Vector2 to = OnScreen(object, way);
        Point(from, engine::TouchPhase::Began);
        for (int step = 1; step <= 10; ++step)
            Point(from + (to - from) * (static_cast<float>(step) / 10), engine::TouchPhase::Moved);
        Point(to, engine::TouchPhase::Ended);
    }

    /// By its rim, at a part of a turn clockwise from the top.
    void PointAtWheel(float part, engine::TouchPhase phase)
    {
        const float angle = part * 2 * std::numbers::pi_v<float>;
        // Part 0 gives (0, 55), straight above the middle, and part 0.25 gives (55, 0), to the
        // right.
        Point(OnScreen("Wheel") + engine::Vector2(std::sin(angle), std::cos(angle)) * 55, phase);
    }

    void TurnWheel(float from, float to)
    {
        // A turn is made in 24 steps of 15 degrees. A leap of more than half a turn would look
        // like a shorter one the other way. Less than a 24th makes no step.
        const int steps = static_cast<int>(std::abs(to - from) * 24);
        for (int step = 1; step <= steps; ++step)
            PointAtWheel(engine::Lerp(from, to, static_cast<float>(step) / steps), engine::TouchPhase::Moved);
    }

    static Moveable_Drag& Thing(const char* name)
    {
        return *engine::scenes.FindObject(name)->GetComponent<Moveable_Drag>();
    }

    static bool IsUsable(const char* name) { return engine::scenes.FindObject(name)->GetComponent<Hotspot>()->IsOn(); }
};

TEST_P(SampleThingsTest, TheDrawerIsPulledOpenAndStaysOpen)
{
    Enter("room", 3);
    EXPECT_FALSE(IsUsable("Letter"));

    Drag("Drawer", {0, -0.2f});
    EXPECT_GT(Thing("Sliding drawer").trackValue, 0.4f);
    // Pulled past 0.4 and let go, the drawer slides to its end by itself.
    Run(2);
    EXPECT_NEAR(Thing("Sliding drawer").trackValue, 1, 0.01f);
    EXPECT_TRUE(IsUsable("Letter"));

    SaveSystem::SaveGame(1);
    // Lets the save be written before the restart.
    Run(0.2);
    Start();
    Run(0.1);
    ASSERT_TRUE(SaveSystem::ContinueGame()) << ::testing::PrintToString(log.Lines());
    Run(1);
    EXPECT_NEAR(Thing("Sliding drawer").trackValue, 1, 0.01f);
    EXPECT_TRUE(IsUsable("Letter"));
}

TEST_P(SampleThingsTest, TheCurtainIsPushedAlongItsRail)
{
    Enter("lamp-room", 6);
    Drag("Curtain", {-1, 0});
    // The drag ends about halfway; the rest of the way is left to the curtain.
    EXPECT_NEAR(Thing("Sliding curtain").trackValue, 0.5f, 0.15f);
    Run(2);
    EXPECT_NEAR(Thing("Sliding curtain").trackValue, 1, 0.01f);
}

TEST_P(SampleThingsTest, TheWheelIsTurnedRoundAndRound)
{
    Enter("lamp-room", 7);
    Thing("Wheel").TurnOn(); // as the oil does
    // The wheel is held from here to the last line, so the turns add up within one grip.
    PointAtWheel(0, engine::TouchPhase::Began);
    TurnWheel(0, -0.8f);
    EXPECT_LT(Thing("Wheel").GetPositionAlong(), 0.1f) << "it only turns one way";
    // The turn back to -0.8 counted for nothing, so the way from there to 1.7 counts in full: 2.5
    // turns. The story waits still.
    TurnWheel(-0.8f, 1.7f);
    EXPECT_NEAR(Thing("Wheel").GetPositionAlong(), 2.5f, 0.2f);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 7);
    // Another 0.8 makes about 3.3 turns, and somewhere on the way the story moves on to 8.
    TurnWheel(1.7f, 2.5f);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 8);
    PointAtWheel(2.5f, engine::TouchPhase::Ended);
}

TEST_P(SampleThingsTest, ATapIsEnough)
{
    Enter("room", 3);
    Tap("Drawer");
    // Nothing is dragged: the three seconds are for the thing to move to its end by itself.
    Run(3);
    EXPECT_TRUE(IsUsable("Letter"));

    Enter("lamp-room", 7);
    Tap("Curtain");
    Run(3);
    EXPECT_NEAR(Thing("Sliding curtain").trackValue, 1, 0.01f);
    Tap("Wheel");
    Run(3);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 8);
}

INSTANTIATE_TEST_SUITE_P(Pointers, SampleThingsTest,
                         testing::Values(InputMethod::MouseAndKeyboard, InputMethod::TouchScreen));
