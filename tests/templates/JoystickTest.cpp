/*
 * Tests the touch controls: two joysticks, a button between them, and a finger that stands in for
 * the cursor. The fixture lays out the areas at fixed places on a canvas, so touches can be given
 * in pixels and the results read from the input as axes, buttons or the cursor's position. Each
 * finger keeps its number from beginning to end, which is how several can be down at once.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "templates/JoystickUI.h"
#include "templates/SyncTouchAndCursorPosition.h"
#include "tests/interaction/InputTest.h"

using namespace Vel;
using namespace Vel::Templates;
using engine::TouchPhase;
using engine::Vector2;

/// Two joysticks of 200 pixels, and a button between them.
class JoystickTest : public InputTest
{
protected:
    MobileJoystick::JoystickUI* ui = nullptr;

    JoystickTest()
    {
        engine::SceneObject& canvas = AddObject("Canvas");
        // Inactive while the areas are being assigned, so that the joysticks start only when all
        // of them are there.
        canvas.SetActive(false);
        canvas.AddComponent<engine::Canvas>();
        ui = &canvas.AddComponent<MobileJoystick::JoystickUI>();
        ui->playerJoystick.boundary = &AddArea(canvas, {100, 100});
        ui->cameraJoystick.boundary = &AddArea(canvas, {600, 100});
        ui->cameraJoystick.horizontalAxis = "CursorHorizontal";
        ui->cameraJoystick.verticalAxis = "CursorVertical";
        ui->ResizeButtonArray(1);
        ui->buttons[0].boundary = &AddArea(canvas, {350, 100});
        ui->buttons[0].inputName = "Journal";
        canvas.SetActive(true);
        Run(0.1);
    }

    static engine::RectTransform& AddArea(engine::SceneObject& canvas, Vector2 place)
    {
        auto& object = AddObject("Area");
        object.SetParent(&canvas, false);
        auto& area = object.AddComponent<engine::RectTransform>();
        area.SetAnchors({0, 0}, {0, 0});
        area.SetSize({200, 200});
        area.SetAnchoredPosition(place);
        return area;
    }
};

TEST_F(JoystickTest, EachThumbMovesItsOwn)
{
    int stops = 0;
    // The listener has to be an engine object and, having no reflected type of its own, answers
    // with that of `JoystickUI`. A local struct can't use the test's variables directly, so it
    // counts through a pointer.
    struct Counter : engine::Object
    {
        int* stops;
        const engine::Type& GetType() const override { return MobileJoystick::JoystickUI::StaticType(); }
        void OnStop(MobileJoystick::Joystick&) { ++*stops; }
    } counter;
    counter.stops = &stops;
    MobileJoystick::Joystick::OnJoystickStopMoving.Add(&counter, &Counter::OnStop);

    Touch(TouchPhase::Began, {100, 100}, 1);
    Touch(TouchPhase::Began, {600, 100}, 2);
    RunFrame();
    Touch(TouchPhase::Moved, {150, 100}, 1);
    Touch(TouchPhase::Moved, {600, 20}, 2);
    RunFrame();
    // An area reaches 100 pixels from its centre: 50 to the right gives 0.5, and 80 down gives
    // -0.8.
    EXPECT_FLOAT_EQ(input.InputGetAxis("Horizontal"), 0.5f);
    EXPECT_FLOAT_EQ(input.InputGetAxis("CursorVertical"), -0.8f);
    // Fingers on the joysticks must not count as a click of the mouse as well.
    EXPECT_FALSE(input.InputGetMouseButtonDown(0));

    Touch(TouchPhase::Ended, {150, 100}, 1);
    Run(0.1);
    // Lifting one finger brings only its own axis back to 0 and is reported once; the other
    // joystick keeps its value.
    EXPECT_EQ(input.InputGetAxis("Horizontal"), 0);
    EXPECT_FLOAT_EQ(input.InputGetAxis("CursorVertical"), -0.8f);
    EXPECT_EQ(stops, 1);
}

TEST_F(JoystickTest, AButtonPressesOnceUnlessItGoesOn)
{
    const auto countPresses = [&]
    {
        int presses = 0;
        Touch(TouchPhase::Began, {350, 100}, 1);
        // The finger stays down for five frames, and each frame in which the button counts as
        // newly pressed adds one.
        for (int frame = 0; frame < 5; ++frame)
        {
            RunFrame();
            presses += input.InputGetButtonDown("Journal");
        }
        Touch(TouchPhase::Ended, {350, 100}, 1);
        // Lets the button come to rest, so that the next count starts afresh.
        Run(0.1);
        return presses;
    };
    EXPECT_EQ(countPresses(), 1);
    ui->buttons[0].isContinuous = true;
    // A continuous button is pressed anew while it is held, so at least four of the five frames
    // must count.
    EXPECT_GE(countPresses(), 4);
}

TEST_F(JoystickTest, WithoutItTheDevicesAnswerAgain)
{
    engine::DestroyNow(&ui->Owner());
    Press(engine::Control::Right);
    Run(0.2);
    EXPECT_GT(input.InputGetAxis("Horizontal"), 0);
}

TEST_F(InputTest, OneFingerIsTheCursorUntilItIsLifted)
{
    engine::Ref<MobileJoystick::SyncTouchAndCursorPosition> sync = &Add<MobileJoystick::SyncTouchAndCursorPosition>();
    RunFrame();
    Touch(TouchPhase::Began, {100, 50}, 4);
    RunFrame();
    // A second finger comes down while the first moves on. The cursor must stay with finger 4,
    // which was there first.
    Touch(TouchPhase::Began, {300, 50}, 5);
    Touch(TouchPhase::Moved, {120, 60}, 4);
    RunFrame();
    EXPECT_EQ(input.InputMousePosition(false), Vector2(120, 60));

    engine::DestroyNow(&sync->Owner());
    // Finger 4 was never lifted, yet without the component the position must come from the pointer
    // again.
    MoveTo(7, 8);
    RunFrame();
    EXPECT_EQ(input.InputMousePosition(false), engine::input.GetPointerPosition());
}
