/*
 * Plays touches, mouse moves and controller input through the game's own input actions and looks
 * at what the framework makes of them. Connect loads a scene whose bridge has a few controls
 * bound, with or without following the device in use. The tests then check hotspots, the current
 * input method, the simulated cursor and canvas buttons, running frames between inputs so that
 * each is noticed.
 */
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "game/services/input/Gamepad_Cursor.h"
#include "game/services/input/InputSystemIntegration.h"
#include "tests/interaction/HotspotTest.h"

/// The framework reads the game's own input actions.
class InputBridgeTest : public HotspotTest
{
protected:
    Vel::InputSystemIntegration* bridge = nullptr;

    void Connect(bool isUseGamepad)
    {
        WriteScene("Second", std::string(R"({"name": "Input", "components": [{"type": "Gamepad_Cursor"},
            {"type": "InputSystemIntegration", "isUseGamepad": )") +
                                 (isUseGamepad ? "true" : "false") + R"(,
             "interactionAAction": {"controls": ["ButtonSouth", "MouseLeft"]},
             "interactionBAction": {"controls": ["ButtonEast"]},
             "movementAction": {"left": ["A"], "right": ["D"], "up": ["W"], "down": ["S"]},
             "cursorMovementAction": {"left": ["RightStickLeft"], "right": ["RightStickRight"]}}]},
            {"name": "EventSystem", "components": [{"type": "EventSystem"}]})");
        OpenScene("Second");
        // Looked up after every Connect, because a bridge belongs to its scene and a test may
        // connect twice.
        bridge = engine::scenes.FindFirst<Vel::InputSystemIntegration>();
        Run(0.1);
    }

    static Vel::PlayerInput& Input() { return *Vel::KickStarter::playerInput(); }
    static void Tap(InputBridgeTest& test, engine::Vector2 place)
    {
        Touch(engine::TouchPhase::Began, place);
        // The touch needs a frame between its beginning and its end, or the press would not be
        // seen before the release. The longer run afterwards lets the interaction finish.
        test.RunFrame();
        Touch(engine::TouchPhase::Ended, place);
        test.Run(0.4);
    }
};

TEST_F(InputBridgeTest, ATapActsWhereTheFingerIs)
{
    Connect(false);
    AddHotspot("Left", {-2, 0}, {5});
    AddHotspot("Right", {2, 0}, {3});
    RunFrame();

    Tap(*this, ToScreen({-2, 0}));
    EXPECT_EQ(TakeLog(), Log{"use5"});
    Tap(*this, ToScreen({2, 0}));
    EXPECT_EQ(TakeLog(), Log{"use3"});
    // Touches don't change the method while isUseGamepad is false.
    EXPECT_EQ(settings->inputMethod, Vel::InputMethod::KeyboardOrController);
}

class PressCounter : public engine::Object
{
public:
    int count = 0;
    const engine::Type& GetType() const override { return Vel::Action::StaticType(); }
    void OnB(engine::Object*, const Tinmoor2::Helpers::GamepadInteractionBEvent&) { ++count; }
    void OnClicked() { ++count; }
};

TEST_F(InputBridgeTest, TheMethodFollowsTheDevicesWhereThatIsWanted)
{
    Connect(false);
    // Moving the mouse doesn't either, though the same move switches the method once isUseGamepad
    // is true.
    MoveTo(10, 10);
    Run(0.1);
    EXPECT_EQ(settings->inputMethod, Vel::InputMethod::KeyboardOrController);

    Connect(true);
    // Even when the method follows the devices, a touch leaves it as it is; the mouse move after
    // it is what switches.
    Touch(engine::TouchPhase::Began);
    RunFrame();
    Touch(engine::TouchPhase::Ended);
    Run(0.1);
    EXPECT_EQ(settings->inputMethod, Vel::InputMethod::KeyboardOrController);
    MoveTo(300, 200);
    RunFrame();
    EXPECT_EQ(settings->inputMethod, Vel::InputMethod::MouseAndKeyboard);
    MoveTo(310, 220);
    Run(0.1);
    EXPECT_EQ(Input().GetMousePosition(), engine::Vector2(310, 220));
    Push(engine::Control::RightStickRight, 1);
    RunFrame();
    EXPECT_EQ(settings->inputMethod, Vel::InputMethod::KeyboardOrController);
    // The stick pushes the cursor on from where the mouse left it, at x = 310.
    EXPECT_GT(Input().GetMousePosition().x, 310);

    PressCounter presses;
    EventAggregator::Subscribe(&presses, &PressCounter::OnB);
    // Switching the bridge off and on must not connect its actions twice, or one press would be
    // counted as 2.
    bridge->SetEnabled(false);
    bridge->SetEnabled(true);
    Press(engine::Control::ButtonEast);
    Run(0.1);
    EXPECT_EQ(presses.count, 1);
}

TEST_F(InputBridgeTest, AControllerPressesWhatLiesBelowTheCursor)
{
    Connect(true);
    engine::SceneObject& canvas = Add<engine::Canvas>("Canvas").Owner();
    engine::Button& button = engine::Controls::AddButton(canvas, {}, {100, 40}, "Open");
    PressCounter clicks;
    button.clicked.Add(&clicks, &PressCounter::OnClicked);
    RunFrame();
    const auto corners = button.GetComponent<engine::RectTransform>()->GetWorldCorners();
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle of the button.
    Input().SetSimulatedCursorPosition(engine::Vector2(corners[0] + corners[2]) / 2);

    RunFrame();
    // Press and release fall into different frames, and together make exactly one click.
    Press(engine::Control::ButtonSouth);
    RunFrame();
    Release(engine::Control::ButtonSouth);
    Run(0.1);
    EXPECT_EQ(clicks.count, 1);

    engine::DestroyNow(bridge); // what it has installed answers as if nothing were pressed
    // D is bound to "right" in Connect, so the axis would move if the bridge were still read.
    Press(engine::Control::D);
    RunFrame();
    EXPECT_EQ(Input().InputGetAxis("Horizontal"), 0);
}
