/*
 * Checks how buttons answer to touches, the mouse and keys, from the hit test on the canvas up to
 * the click. Input is simulated at places on the screen, the EventSystem finds what lies there,
 * and the button passes a click on to its listeners. Counter is the usual listener, so a test
 * mostly compares its number of clicks before and after. VirtualMouse takes the place of the usual
 * input module where a test sets the state of the pointer itself.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/canvas/InputModule.h"
#include "engine/reflect/Register.h"
#include "tests/support/CanvasFixture.h"

using namespace engine;

namespace
{

/// Counts the taps of the buttons that it listens to, and the presses on its own object.
class Counter : public Component, public PointerDownHandler
{
    REFLECT(Counter, Component)

public:
    int clicks = 0;
    int presses = 0;
    // A copy of the event, so it can still be sent on to another object after the press is over.
    PointerEvent lastPress;

    void OnClicked() { clicks++; }
    void OnPointerDown(PointerEvent& event) override
    {
        presses++;
        lastPress = event;
    }
};

/// Presses with what the game says instead of the mouse.
class VirtualMouse : public InputModule
{
    REFLECT(VirtualMouse, InputModule)

public:
    MousePointer pointer;

    // Handles the mouse and nothing else. Touches go unheard while this is the only module.
    void Process() override { ProcessMouse(); }

protected:
    // Gives the same pointer for any id. A test changes it between frames, and the next Process
    // sees the new state.
    const MousePointer& GetMousePointerEventData(int /*id*/) override { return pointer; }
};

} // namespace

REGISTER_TYPE(VirtualMouse)
REGISTER_TYPE(Counter)

class ButtonTest : public CanvasFixture
{
protected:
    Button& button = AddButton({0, 0});
    Counter& counter = Add<Counter>();

    ButtonTest() { button.clicked.Add(&counter, &Counter::OnClicked); }

    // Gives only the clicks that this tap caused, so several taps can be checked in a row without
    // a reset.
    int TapAt(Vector2 place)
    {
        const int before = counter.clicks;
        Tap(place);
        return counter.clicks - before;
    }
    int TapIt() { return TapAt(ScreenPlaceOf(button)); }
};

TEST_F(ButtonTest, HearsTapsWhereThePlayerSeesIt)
{
    // At the lower right corner of the picture, whatever its size and shape
    auto& rect = *button.GetComponent<RectTransform>();
    // Anchored to the lower right corner of a picture of 1280 by 720, the button has its centre at
    // 1280 - 60 = 1220 and 30. It is 100 wide, so its left edge is at 1170, between the two taps
    // at 1171 and 1169.
    rect.SetAnchors({1, 0}, {1, 0});
    rect.SetAnchoredPosition({-60, 30});

    EXPECT_EQ(TapAt({1220, 30}), 1);
    EXPECT_EQ(TapAt({1171, 11}), 1);
    EXPECT_EQ(TapAt({1169, 11}), 0);

    // Twice the size doubles the offsets too: 2560 - 120 = 2440 and 60.
    SetScreen(2560, 1440);
    EXPECT_EQ(TapAt({2440, 60}), 1);
    EXPECT_EQ(TapAt({1220, 30}), 0);

    SetScreen(800, 720); // scaled by its width: 0.625
    // The offsets shrink to 60 * 0.625 = 37.5 and 30 * 0.625 = 18.75. The right edge is 10 * 0.625
    // = 6.25 from the border, so a tap 5 from it misses.
    EXPECT_EQ(TapAt({800 - 37.5f, 18.75f}), 1);
    EXPECT_EQ(TapAt({800 - 5, 18.75f}), 0);
}

TEST_F(ButtonTest, AClickIsAPressAndAReleaseOverIt)
{
    const Vector2 on = ScreenPlaceOf(button), beside = on + Vector2(200, 0);
    // Press and release must both be over the button. In the last case the finger moves by 30, but
    // the edge is 50 from the centre, so it still counts.
    struct
    {
        Vector2 press, release;
        int clicks;
    } const cases[] = {{on, on, 1}, {on, beside, 0}, {beside, on, 0}, {on, on + Vector2(30, 0), 1}};
    for (const auto& [press, release, clicks] : cases)
    {
        counter.clicks = 0;
        Touch(TouchPhase::Began, press);
        Touch(TouchPhase::Moved, release);
        Touch(TouchPhase::Ended, release);
        EXPECT_EQ(counter.clicks, clicks);
    }

    counter.clicks = 0;
    Touch(TouchPhase::Began, on);
    Touch(TouchPhase::Canceled, on);
    EXPECT_EQ(counter.clicks, 0);
    Click(on);
    EXPECT_EQ(counter.clicks, 1);
    Click(on, Control::MouseRight);
    EXPECT_EQ(counter.clicks, 1);
}

TEST_F(ButtonTest, EachFlagCountsByItself)
{
    auto& group = Add<CanvasGroup>({0, 0}, {400, 400});
    button.Owner().SetParent(&group.Owner());
    auto& image = *button.GetComponent<Image>();
    Button& behind = AddButton({0, 0}, {400, 400});
    // The first sibling lies at the bottom, so behind only gets the taps that the button lets
    // through.
    behind.Owner().SetSiblingIndex(0);
    Counter& below = Add<Counter>();
    behind.clicked.Add(&below, &Counter::OnClicked);

    const auto tap = [&]
    {
        below.clicks = 0;
        const int clicks = TapIt();
        return std::pair(clicks, below.clicks);
    };
    // The pairs hold the clicks of the button and of the one behind it. Refused means that the
    // button kept the tap without using it, passed that the tap went through to the one behind.
    const std::pair hit(1, 0), refused(0, 0), passed(0, 1);

    EXPECT_EQ(tap(), hit);
    group.alpha = 0;
    EXPECT_EQ(tap(), hit) << "what can't be seen can still be tapped";
    group.isInteractable = false;
    EXPECT_EQ(tap(), refused) << "and keeps taps back, also when it can't be used";
    group.blocksRaycasts = false;
    EXPECT_EQ(tap(), passed);
    group.isInteractable = true;
    EXPECT_EQ(tap(), passed);
    group.blocksRaycasts = true;
    group.SetEnabled(false);
    EXPECT_EQ(tap(), hit);

    button.isInteractable = false;
    EXPECT_EQ(tap(), refused);
    button.isInteractable = true;
    image.isRaycastTarget = false;
    EXPECT_EQ(tap(), passed);
    image.isRaycastTarget = true;
    image.SetEnabled(false);
    EXPECT_EQ(tap(), passed);
    EXPECT_TRUE(button.CanBeUsed()) << "a disabled image is no disabled button";
    button.Click();
    // Three taps above were hits, and Click adds the fourth. It needs no image, since it doesn't
    // go through the hit test.
    EXPECT_EQ(counter.clicks, 4);
}

TEST_F(ButtonTest, TheLastSiblingLiesOnTop)
{
    Button& other = AddButton({10, 0});
    Counter& ofOther = Add<Counter>();
    other.clicked.Add(&ofOther, &Counter::OnClicked);

    const Vector2 both = ScreenPlaceOf(button);
    EXPECT_EQ(TapAt(both), 0);
    EXPECT_EQ(ofOther.clicks, 1);
    // The hit test reports both buttons, though only the upper one got the tap.
    EXPECT_EQ(EventSystem::Raycast(both).size(), 2u);

    // Takes over the index of the other, which moves the button behind it in the order and thereby
    // on top.
    button.Owner().SetSiblingIndex(other.Owner().GetSiblingIndex());
    EXPECT_EQ(TapAt(both), 1);
    EXPECT_EQ(ofOther.clicks, 1);
}

TEST_F(ButtonTest, APressCanBeHandedOn)
{
    auto& top = Add<Image>({300, 0}, {100, 100}).Owner().AddComponent<Counter>();
    auto& below = Add<Image>({300, 0}, {100, 100}).Owner().AddComponent<Counter>();
    below.Owner().SetSiblingIndex(0);

    Tap(top);
    EXPECT_EQ(top.presses, 1);
    EXPECT_EQ(below.presses, 0);
    EXPECT_EQ(top.lastPress.position, ScreenPlaceOf(top));

    const std::vector<PointerHit> hits = EventSystem::Raycast(ScreenPlaceOf(top));
    ASSERT_EQ(hits.size(), 2u);
    // The hits run from top to bottom, so the second one is the object that the upper image
    // covered. It doesn't get the press by itself, only when it is sent on.
    EXPECT_TRUE(Send(hits[1].object, &PointerDownHandler::OnPointerDown, top.lastPress));
    EXPECT_EQ(below.presses, 1);
}

TEST_F(ButtonTest, OthersCanListenWithWhatTheyCarry)
{
    std::string heard;
    // Each reaction is tied to counter, though it only writes to heard. That tie is what silences
    // them all below, once counter is destroyed.
    const auto add = [&](const char* what) { return Reaction(&counter, [&heard, what] { heard += what; }); };
    button.reactions.push_back(add("click "));
    auto& trigger = button.Owner().AddComponent<EventTrigger>();
    trigger.Add(TriggerMoment::PointerEnter, add("enter "));
    trigger.Add(TriggerMoment::PointerDown, add("down "));
    trigger.Add(TriggerMoment::Select, add("select "));

    Tap(button);
    EXPECT_EQ(heard, "enter select down click ");
    DestroyNow(&counter);
    Tap(button);
    EXPECT_EQ(heard, "enter select down click ");
}

TEST_F(ButtonTest, MayDestroyAnythingWhenItIsClicked)
{
    // Takes away the canvas, and the button with it, in the middle of the button's own click. The
    // second tap goes to the middle of the screen, where the button was.
    button.clicked.Add(+[] { DestroyNow(scenes.FindObject("Canvas")); });
    Tap(button);
    EXPECT_EQ(counter.clicks, 1);
    Tap({640, 360});
    EXPECT_EQ(counter.clicks, 1);
}

TEST_F(ButtonTest, IsFoundByTheKeysToo)
{
    Button& right = AddButton({200, 20});
    Button& far = AddButton({600, 0});
    // Lies far above the row, so the key for right must not pick it.
    AddButton({100, 300});
    right.clicked.Add(&counter, &Counter::OnClicked);

    button.Select();
    Press(Control::Right);
    EXPECT_TRUE(right.IsSelected());
    Press(Control::Return);
    EXPECT_EQ(counter.clicks, 1);
    // A button that can't be used is skipped: coming from the first one, the key now leads on to
    // far.
    right.isInteractable = false;
    Press(Control::Left);
    Press(Control::Right);
    EXPECT_TRUE(far.IsSelected());

    Tap({100, 100});
    EXPECT_FALSE(EventSystem::GetCurrent()->GetSelected()) << "a tap beside everything ends the selection";
}

TEST_F(ButtonTest, LightsUpBelowTheMouseButNotAfterAFinger)
{
    const Vector2 place = ScreenPlaceOf(button);
    MoveMouse(place);
    EXPECT_EQ(button.GetState(), SelectableState::Highlighted);
    Touch(TouchPhase::Began, place);
    EXPECT_EQ(button.GetState(), SelectableState::Pressed);
    Touch(TouchPhase::Ended, place);
    // Without this the button would still count as selected after the tap and wouldn't go back to
    // normal.
    EventSystem::GetCurrent()->SetSelected(nullptr);
    RunFrame();
    EXPECT_EQ(button.GetState(), SelectableState::Normal);
    // Finger 0 has been lifted, while the call without a number asks about the mouse, which still
    // rests on the button. The highlight only comes back when the mouse moves again.
    EXPECT_FALSE(EventSystem::IsPointerOver(0));
    EXPECT_TRUE(EventSystem::IsPointerOver());
    MoveMouse(place + Vector2(1, 0));
    EXPECT_EQ(button.GetState(), SelectableState::Highlighted);
}

TEST_F(ButtonTest, AnotherPointerCanTakeTheMousesPlace)
{
    SceneObject& system = EventSystem::GetCurrent()->Owner();
    // Leaves VirtualMouse as the only module, so that nothing else reads the input.
    DestroyNow(system.GetComponent<InputModule>());
    auto& mouse = system.AddComponent<VirtualMouse>();
    mouse.pointer.position = ScreenPlaceOf(button);

    mouse.pointer.buttons[0] = PressState::Pressed;
    RunFrame();
    mouse.pointer.buttons[0] = PressState::Released;
    RunFrame();
    EXPECT_EQ(counter.clicks, 1);
    // Press and release within a single frame must make a full click as well.
    mouse.pointer.buttons[0] = PressState::PressedAndReleased;
    RunFrame();
    EXPECT_EQ(counter.clicks, 2);
    // Ends the press, which would otherwise be read again in every frame. The tap that follows is
    // a touch, and this module doesn't look at those.
    mouse.pointer.buttons[0] = PressState::NotChanged;
    Tap(button);
    EXPECT_EQ(counter.clicks, 2);
}
