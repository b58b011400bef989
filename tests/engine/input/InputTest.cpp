/*
 * Checks the rules of the input system by reporting raw changes and looking at the state after
 * each frame. Reports wait in a queue until Update takes them, and a change that would hide an
 * earlier one of the same button or finger waits for a later frame. RunFrame moves the clock
 * before it updates, since touches and named inputs measure time. The tests with devices push SDL
 * events into a window of the dummy driver, so that the way from SDL to a report is covered as
 * well.
 */
#include "engine/input/Input.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Painter.h"
#include "engine/gui/Gui.h"
#include <SDL.h>

using namespace engine;

class InputTest : public testing::Test
{
protected:
    InputTest() { engine::clock = {}; }
    ~InputTest() override
    {
        input.Close();
        gui.Close();
    }

    void RunFrame(double seconds = 1.0 / 60)
    {
        engine::clock.Advance(seconds);
        input.Update();
    }

    void RunFor(double seconds)
    {
        // Rounding the count keeps a product just below a whole number from losing a frame.
        for (int frame = 0; frame < std::lround(seconds * 100); frame++)
            RunFrame(0.01);
    }

    // A change without a value is a full press, and 0 lets go.
    void Press(Control control) { input.Report(ControlChange{control}); }
    void Release(Control control) { input.Report(ControlChange{control, 0}); }
    void TouchScreen(int finger, TouchPhase phase, Vector2 position)
    {
        input.Report(TouchReport{finger, phase, position});
    }
};

TEST_F(InputTest, ChangesOnlyBetweenFrames)
{
    Press(Control::Space);
    input.Report(PointerMove{{10, 20}});
    // The press has been reported but not taken, so code asking in the middle of a frame sees
    // nothing change.
    EXPECT_FALSE(input.IsHeld(Control::Space));
    EXPECT_EQ(input.GetPointerPosition(), Vector2::Zero);

    RunFrame();
    EXPECT_TRUE(input.WentDown(Control::Space) && input.IsHeld(Control::Space));
    EXPECT_TRUE(input.WentAnyDown());
    EXPECT_EQ(input.GetPointerPosition(), Vector2(10, 20));

    // Without a new report the key stays held, but going down lasts a single frame.
    RunFrame();
    EXPECT_TRUE(input.IsHeld(Control::Space));
    EXPECT_FALSE(input.WentAnyDown());
}

TEST_F(InputTest, FastClicksAreAllSeenAndWhereTheyWereMade)
{
    // All six reports arrive before one frame. If they were taken at once, the first click would
    // be lost or seem to be at 300, 300.
    input.Report(PointerMove{{100, 100}});
    Press(Control::MouseLeft);
    Release(Control::MouseLeft);
    input.Report(PointerMove{{300, 300}});
    Press(Control::MouseLeft);
    Release(Control::MouseLeft);

    std::vector<Vector2> clicks;
    int releases = 0;
    for (int frame = 0; frame < 6; frame++)
    {
        RunFrame();
        if (input.WentDown(Control::MouseLeft)) clicks.push_back(input.GetPointerPosition());
        if (input.WentUp(Control::MouseLeft)) releases++;
        // A release never shares its frame with the next press, so "went up" and "is held" can't
        // both be true.
        EXPECT_FALSE(input.WentUp(Control::MouseLeft) && input.IsHeld(Control::MouseLeft));
    }
    EXPECT_EQ(clicks, (std::vector<Vector2>{{100, 100}, {300, 300}}));
    EXPECT_EQ(releases, 2);
}

TEST_F(InputTest, TouchGoesThroughItsPhases)
{
    // The start of a touch has a frame of its own, while the two moves join into one: from 10, 10
    // to 30, 15 is a movement of 20, 5.
    TouchScreen(7, TouchPhase::Began, {10, 10});
    TouchScreen(7, TouchPhase::Moved, {20, 10});
    TouchScreen(7, TouchPhase::Moved, {30, 15});

    RunFrame();
    ASSERT_EQ(input.GetTouches().size(), 1u);
    // The reference is read again after later frames, which relies on the touch keeping its place
    // in the list. It must not be used after the last frame, when the list is empty.
    const Touch& touch = input.GetTouches()[0];
    EXPECT_EQ(touch.finger, 7);
    EXPECT_EQ(touch.phase, TouchPhase::Began);
    EXPECT_EQ(touch.position, Vector2(10, 10));

    RunFrame();
    EXPECT_EQ(touch.phase, TouchPhase::Moved);
    EXPECT_EQ(touch.movement, Vector2(20, 5));

    RunFrame(0.1);
    RunFrame(0.1);
    EXPECT_EQ(touch.phase, TouchPhase::Stationary);
    EXPECT_EQ(touch.movement, Vector2::Zero);

    TouchScreen(7, TouchPhase::Ended, {30, 15});
    RunFrame(0.1);
    EXPECT_EQ(touch.phase, TouchPhase::Ended);
    // Three frames of 0.1 have passed since the frame with the movement; ending in the same place
    // doesn't start the time again.
    EXPECT_NEAR(touch.time, 0.3, 1e-5) << "since the finger last moved";

    RunFrame();
    EXPECT_TRUE(input.GetTouches().empty());
}

TEST_F(InputTest, TapsWithTheSameFingerStayApart)
{
    // Both taps are reported before the first frame. The second start has to wait until the end of
    // the first tap has been seen, so the four phases take a frame each.
    for (int tap = 0; tap < 2; tap++)
    {
        TouchScreen(0, TouchPhase::Began, {10, 10});
        TouchScreen(0, TouchPhase::Ended, {10, 10});
    }

    std::vector<TouchPhase> phases;
    for (int frame = 0; frame < 6; frame++)
    {
        RunFrame();
        for (const Touch& touch : input.GetTouches())
            phases.push_back(touch.phase);
    }
    using enum TouchPhase;
    EXPECT_EQ(phases, (std::vector{Began, Ended, Began, Ended}));
}

TEST_F(InputTest, FirstFingerIsThePointer)
{
    TouchScreen(1, TouchPhase::Began, {10, 10});
    TouchScreen(2, TouchPhase::Began, {50, 50});
    RunFrame();
    // The first finger also acts as the left mouse button and moves the pointer; the second finger
    // does neither.
    EXPECT_TRUE(input.WentDown(Control::MouseLeft));
    EXPECT_EQ(input.GetPointerPosition(), Vector2(10, 10));

    // The place where the finger lifts still moves the pointer. The second finger doesn't take
    // over, and the ended touch stays in the list for this frame, which makes two.
    TouchScreen(1, TouchPhase::Ended, {12, 10});
    TouchScreen(2, TouchPhase::Moved, {60, 60});
    RunFrame();
    EXPECT_TRUE(input.WentUp(Control::MouseLeft));
    EXPECT_EQ(input.GetPointerPosition(), Vector2(12, 10));
    EXPECT_EQ(input.GetTouches().size(), 2u);
}

TEST_F(InputTest, NamedInputIsAButtonAndAnAxis)
{
    // For keys, sensitivity is how fast the value moves toward the pushed side per second, and
    // gravity how fast it falls back to 0.
    input.Define({{.name = "Walk",
                   .controls = {Control::Right, Control::LeftStickRight},
                   .opposite = {Control::Left, Control::LeftStickLeft},
                   .sensitivity = 2,
                   .gravity = 4}});
    EXPECT_EQ(input.Find("Fly"), nullptr);
    const Input::State* walk = input.Find("Walk");
    ASSERT_TRUE(walk);

    Press(Control::Right);
    RunFrame(0.01);
    EXPECT_TRUE(walk->wentDown && walk->isHeld);
    EXPECT_EQ(walk->rawValue, 1);
    RunFor(0.24);
    // 0.01 and 0.24 seconds at a sensitivity of 2 make 0.5.
    EXPECT_NEAR(walk->value, 0.5, 1e-4);
    RunFor(1);
    EXPECT_EQ(walk->value, 1);

    // Both sides hold each other up.
    Press(Control::Left);
    RunFor(0.1);
    EXPECT_EQ(walk->rawValue, 0);
    // The raw value is 1 - 1 = 0, so gravity pulls the value down: 1 - 4 * 0.1 = 0.6.
    EXPECT_NEAR(walk->value, 0.6, 1e-4);

    // The other side alone starts from the middle.
    Release(Control::Right);
    RunFrame(0.01);
    // Going up is about the input's own controls, so it is true although the opposite key is still
    // held. The value drops from 0.6 to 0 and then moves by 2 * 0.01 to the other side.
    EXPECT_TRUE(walk->wentUp);
    EXPECT_NEAR(walk->value, -0.02, 1e-4);

    Release(Control::Left);
    RunFor(1);
    EXPECT_EQ(walk->value, 0);

    input.Report(ControlChange{Control::LeftStickLeft, 0.1f});
    RunFrame();
    EXPECT_EQ(walk->value, 0) << "within the dead zone";
    // A stick's value skips sensitivity: at 2 per second, one frame would only have reached about
    // 0.03.
    input.Report(ControlChange{Control::LeftStickLeft, 0.7f});
    RunFrame();
    EXPECT_FLOAT_EQ(walk->value, -0.7f) << "at once";
}

TEST_F(InputTest, OfSeveralControllersTheStrongestPushCounts)
{
    // Each push runs a frame, so the value returned already includes it. The calls below build on
    // each other, because each controller's last push is remembered.
    const auto push = [this](float value, int controller)
    {
        input.Report(ControlChange{Control::LeftStickUp, value, controller});
        RunFrame();
        return input.GetValue(Control::LeftStickUp);
    };
    EXPECT_EQ(push(1, 1), 1);
    EXPECT_EQ(push(0.03f, 2), 1);
    EXPECT_EQ(push(0, 2), 1);
    EXPECT_EQ(push(0.6f, 2), 1);
    // The 0.6 of controller 2 was hidden behind the full push of controller 1 and shows once that
    // one lets go.
    EXPECT_EQ(push(0, 1), 0.6f);
    EXPECT_EQ(push(0, 2), 0);
}

TEST_F(InputTest, WheelTurnsForOneFrame)
{
    input.Define({{.name = "Wheel", .controls = {Control::WheelUp}, .opposite = {Control::WheelDown}, .scale = 0.1f}});
    input.Report(Movement(Control::WheelUp, Control::WheelDown, -1));
    input.Report(Movement(Control::WheelUp, Control::WheelDown, -2));
    RunFrame();
    // Turns within one frame add up: -1 and -2 make 3 on the opposite side, and the scale of 0.1
    // makes that -0.3.
    EXPECT_FLOAT_EQ(input.Find("Wheel")->rawValue, -0.3f);
    // Nobody reports the end of a turn, so the value has to go back to 0 by itself.
    RunFrame();
    EXPECT_EQ(input.Find("Wheel")->rawValue, 0);
}

TEST_F(InputTest, ScreenKeyboardKeepsToItsLimit)
{
    EXPECT_FALSE(input.screenKeyboard.Open("", 5)) << "there is none on this platform";

    input.screenKeyboard.isAvailable = true;
    ASSERT_TRUE(input.screenKeyboard.Open("Zoé", 5));
    // The limit counts characters, not bytes: "Zoé" leaves room for two more, so "é" and "a" fit
    // and the rest is dropped.
    input.Report(TypedText{"éabc"});
    RunFrame();
    EXPECT_EQ(input.screenKeyboard.GetText(), "Zoééa");

    // Repeats of a held key count here, unlike for WentDown. Each one removes a whole character,
    // even one of two bytes such as "é".
    Press(Control::Backspace);
    Press(Control::Backspace); // the held key repeats
    RunFrame();
    RunFrame();
    EXPECT_EQ(input.screenKeyboard.GetText(), "Zoé");

    // Return closes the keyboard but leaves the text to be read.
    Press(Control::Return);
    RunFrame();
    EXPECT_FALSE(input.screenKeyboard.IsOpen());
    EXPECT_EQ(input.screenKeyboard.GetText(), "Zoé");
}

/// With a window that only its program knows of.
class InputDevicesTest : public InputTest
{
protected:
    void SetUp() override
    {
        // SDL reads this variable when its video starts, so it has to be set before the window is
        // opened.
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        ASSERT_TRUE(painter.OpenWindow("Test", 200, 100));
        painter.StartCard();
        input.OpenDevices();
        RunFrame();
    }
    void TearDown() override
    {
        // The base class closes the input again in its destructor, so Close has to bear a second
        // call.
        input.Close();
        painter.Close();
        unsetenv("SDL_VIDEODRIVER");
    }

    static void PressKey(SDL_Scancode scancode, SDL_Keycode keycode)
    {
        SDL_Event event = {};
        event.type = SDL_KEYDOWN;
        event.key.keysym.scancode = scancode;
        event.key.keysym.sym = keycode;
        SDL_PushEvent(&event);
    }
};

TEST_F(InputDevicesTest, KeysAreNamedByWhatTheyType)
{
    // A Latin letter is named by what the key types, here A in the place of Q. Where the key types
    // something else, such as a minus or a Cyrillic letter, its place decides, which gives Alpha6
    // and W.
    PressKey(SDL_SCANCODE_Q, SDLK_a);                          // French
    PressKey(SDL_SCANCODE_6, SDLK_MINUS);                      // French, a digit with Shift
    PressKey(SDL_SCANCODE_W, static_cast<SDL_Keycode>(0x446)); // Russian
    PressKey(SDL_SCANCODE_KP_7, SDLK_KP_7);
    PressKey(SDL_SCANCODE_RETURN, SDLK_RETURN);
    RunFrame();

    std::vector<std::string_view> pressed;
    // The loop follows the order of the enum and not that of the presses, and so does the expected
    // list.
    for (Control control = Control::A; control != Control::Count; control = control + 1)
    {
        if (input.WentDown(control)) pressed.push_back(NameOf(control));
    }
    EXPECT_EQ(pressed, (std::vector<std::string_view>{"A", "W", "Alpha6", "Keypad7", "Return"}));
}

TEST_F(InputDevicesTest, PointerCountsFromTheBottomLeft)
{
    // SDL counts window numbers up, and earlier tests may have used some, so the number is
    // searched for. The search ends because SetUp has made sure that a window is open.
    Uint32 window = 1;
    while (!SDL_GetWindowFromID(window))
        window++;

    SDL_Event event = {};
    event.type = SDL_MOUSEMOTION;
    event.motion.windowID = window;
    event.motion.x = 30;
    event.motion.y = 20;
    event.motion.yrel = 5;
    SDL_PushEvent(&event);
    RunFrame();
    // The window is 100 high, so 20 from the top is 80 from the bottom.
    EXPECT_EQ(input.GetPointerPosition(), Vector2(30, 80));

    input.LockPointer(true);
    // A locked pointer stays where it is, and only the relative movement counts. SDL's yrel grows
    // downward, so 5 comes out as PointerDown.
    event.motion.y = 25;
    SDL_PushEvent(&event);
    RunFrame();
    EXPECT_EQ(input.GetPointerPosition(), Vector2(30, 80));
    EXPECT_EQ(input.GetValue(Control::PointerDown), 5);
}
