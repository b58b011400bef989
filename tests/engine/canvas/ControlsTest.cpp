/*
 * Works the controls by touches, mouse, keys and typed text, and compares their state and what
 * they tell their listeners. They are built on the fixture's canvases, and their events are
 * connected to a component that writes each call into a list of strings. Comparing takes the
 * entries out, so an expected empty list means that nothing was told since the last look. Input
 * that a test reports itself takes effect when the next frame runs.
 */
#include "engine/canvas/Controls.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Toggle.h"
#include "engine/graphics/TextLayout.h"
#include "engine/reflect/Register.h"
#include "tests/support/CanvasFixture.h"

using namespace engine;

namespace
{

/// Writes down what the controls tell.
class Notes : public Component
{
    REFLECT(Notes, Component)

public:
    std::vector<std::string> all;

    void OnToggle(bool isOn) { all.push_back(isOn ? "on" : "off"); }
    // In hundredths and rounded, so 0.75 becomes "75" and tiny errors in the value don't show.
    void OnValue(float value) { all.push_back(std::to_string(static_cast<int>(std::lround(value * 100)))); }
    void OnOption(int option) { all.push_back("option " + std::to_string(option)); }
    void OnText(const std::string& text) { all.push_back(text); }
    // The mark tells a submitted text from a changed one.
    void OnSubmit(const std::string& text) { all.push_back(text + "!"); }

    std::vector<std::string> Take() { return std::exchange(all, {}); }
};

} // namespace

REGISTER_TYPE(Notes)

class ControlsTest : public CanvasFixture
{
protected:
    using List = std::vector<std::string>;

    Notes& notes = Add<Notes>();
    SceneObject& root = canvas.Owner();
};

TEST_F(ControlsTest, AToggleIsSwitchedByTaps)
{
    Toggle& toggle = Controls::AddToggle(root, {0, 0}, {200, 40}, "Subtitles");
    toggle.changed.Add(&notes, &Notes::OnToggle);

    Tap(toggle);
    EXPECT_TRUE(toggle.IsOn());
    EXPECT_TRUE(toggle.mark->IsEnabled());
    Tap(toggle);
    EXPECT_EQ(notes.Take(), List({"on", "off"}));

    // It is on already after this, so SetOn(true) changes nothing and must not be told.
    toggle.SetOnSilently(true);
    toggle.SetOn(true);
    EXPECT_TRUE(toggle.mark->IsEnabled());
    toggle.isInteractable = false;
    Tap(toggle);
    EXPECT_TRUE(toggle.IsOn());
    EXPECT_EQ(notes.Take(), List());
}

TEST_F(ControlsTest, KeysDontReachACanvasThatIsSwitchedOff)
{
    Toggle& toggle = Controls::AddToggle(root, {0, 0}, {200, 40}, "Subtitles");
    EventSystem::GetCurrent()->SetSelected(&toggle.Owner());
    auto* canvas = toggle.Owner().GetComponentInParents<Canvas>();
    for (const bool isShown : {false, true})
    {
        canvas->SetEnabled(isShown);
        input.Report(ControlChange{Control::Return});
        input.Report(ControlChange{Control::Return, 0});
        Run(0.1);
        // The first press has to be lost, not kept: were it delivered in the second pass, two
        // presses would switch the toggle on and off again.
        EXPECT_EQ(toggle.IsOn(), isShown);
    }
}

TEST_F(ControlsTest, ArrowKeysNeitherLeadWithinNorToACanvasInsideOneThatIsOff)
{
    // Just the outer canvas is switched off below. This one stays enabled itself and must still
    // count as off.
    SceneObject& inner = Add<Canvas>({0, 0}, {400, 400}).Owner();
    Slider& slider = Controls::AddSlider(inner, {0, 0}, {200, 30});
    Button& outside = Controls::AddButton(Add<Canvas>("Other").Owner(), {0, -200}, {200, 40}, "Back");
    for (const bool isShown : {false, true})
    {
        canvas.SetEnabled(isShown);
        slider.Select();
        Press(Control::Right);
        EXPECT_EQ(slider.GetValue() > 0, isShown);

        outside.Select();
        // The slider lies above the button, so Up leads to it as soon as its canvas is shown.
        Press(Control::Up);
        EXPECT_EQ(slider.IsSelected(), isShown);
    }
}

TEST_F(ControlsTest, NothingIsTypedOnACanvasThatIsSwitchedOff)
{
    InputField& field = Controls::AddInputField(root, {0, 0}, {200, 40}, "Name");
    for (const bool isPhone : {false, true})
    {
        // An empty corner, which ends the editing of the pass before.
        Tap({20, 20});
        input.screenKeyboard.isAvailable = isPhone;
        field.SetText("Ann");
        Tap(field);
        canvas.SetEnabled(false);
        input.Report(TypedText{"ie"});
        RunFrame();
        Press(Control::Backspace);
        EXPECT_FALSE(input.screenKeyboard.IsOpen());

        canvas.SetEnabled(true);
        RunFrame();
        // Compared after the canvas is back, so typing that was merely held back would show as
        // well.
        EXPECT_EQ(field.GetText(), "Ann") << isPhone;
    }
    input.screenKeyboard.isAvailable = false;
}

TEST_F(ControlsTest, ASliderFollowsTheFinger)
{
    Slider& slider = Controls::AddSlider(root, {0, 0}, {226, 30});
    slider.changed.Add(&notes, &Notes::OnValue);
    const Vector2 middle = ScreenPlaceOf(slider);

    Touch(TouchPhase::Began, middle);
    // 50 is a quarter of the 200 units that the handle can travel, so 50 becomes 75, and the 80
    // upwards don't matter. The next place is far past the end and gives 100, told once although
    // the touch also ends there.
    Touch(TouchPhase::Moved, middle + Vector2(50, 80));
    Touch(TouchPhase::Moved, middle + Vector2(500, 0));
    Touch(TouchPhase::Ended, middle + Vector2(500, 0));
    EXPECT_EQ(notes.Take(), List({"50", "75", "100"}));
    EXPECT_EQ(ScreenPlaceOf(*slider.handle), middle + Vector2(100, 0));

    slider.SetValueSilently(0.25f);
    // Pulls the 0.25 down to the new upper limit without telling anyone.
    slider.SetLimits(0, 0.1f);
    EXPECT_EQ(slider.GetValue(), 0.1f);
    EXPECT_EQ(notes.Take(), List());
    // Both values are cut to 0, so the second is no change and isn't told.
    slider.SetValue(-1);
    slider.SetValue(-2);
    EXPECT_EQ(notes.Take(), List({"0"}));
}

TEST_F(ControlsTest, ALongListStaysOnTheScreen)
{
    // At y = 60 the dropdown covers 380 to 460 of 720 pixels, which leaves 260 above it and 380
    // below; at -60 it is the other way round. A list of at least 270 therefore has to take the
    // roomier side, or it would cover the dropdown.
    for (const float y : {300.0f, 60.0f, -60.0f, -300.0f})
    {
        Dropdown& dropdown = Controls::AddDropdown(root, {0, y}, {200, 80}, std::vector<std::string>(20, "Option"));
        dropdown.Open();
        const auto corners =
            dropdown.Owner().GetComponentInChildren<ScrollArea>()->GetComponent<RectTransform>()->GetWorldCorners();
        EXPECT_GE(corners[0].y, 0) << y;
        EXPECT_LE(corners[2].y, 720) << y;
        EXPECT_GE(corners[2].y - corners[0].y, 270) << y;
        dropdown.Close();
    }
}

TEST_F(ControlsTest, ADropdownOffersItsOptions)
{
    Dropdown& dropdown = Controls::AddDropdown(root, {0, 0}, {200, 40}, {"Low", "Middle", "High"});
    dropdown.changed.Add(&notes, &Notes::OnOption);
    // Added later, so it would lie in front of the list.
    Button& below = Controls::AddButton(root, {0, -100}, {400, 200}, "Below");
    const Vector2 place = ScreenPlaceOf(dropdown);

    Tap(dropdown);
    ASSERT_TRUE(dropdown.IsOpen());
    // The first option lies 44 below the dropdown's middle and each further one 40 lower, so 124
    // is the third, whose number is 2.
    Tap(place - Vector2(0, 44 + 2 * 40));
    EXPECT_FALSE(dropdown.IsOpen());
    EXPECT_EQ(dropdown.GetValue(), 2);
    EXPECT_EQ(dropdown.caption->text, "High");
    EXPECT_FALSE(below.IsSelected());

    Tap(dropdown);
    // The button's middle is 100 below the dropdown's, where the second option covers it, so this
    // tap picks option 1 instead of pressing the button.
    Tap(below);
    Tap(dropdown);
    Tap({20, 20});
    EXPECT_FALSE(dropdown.IsOpen()) << "a tap beside the list closes it";
    EXPECT_EQ(notes.Take(), List({"option 2", "option 1"}));

    // With the keys
    dropdown.Select();
    Press(Control::Return);
    ASSERT_TRUE(dropdown.IsOpen());
    Press(Control::Down);
    // The steps end at the last option, number 2, and don't go on to the button that lies below
    // the list.
    Press(Control::Down);
    Press(Control::Return);
    EXPECT_EQ(notes.Take(), List({"option 2"}));
    Press(Control::Return);
    Press(Control::Escape);
    EXPECT_FALSE(dropdown.IsOpen());

    dropdown.SetValueSilently(0);
    dropdown.options = {"A", "B"};
    // options is a plain field, so the caption follows a new list when this is called.
    dropdown.Refresh();
    EXPECT_EQ(dropdown.caption->text, "A");
    EXPECT_EQ(notes.Take(), List());
}

TEST_F(ControlsTest, AnInputFieldTakesWhatIsTyped)
{
    InputField& field = Controls::AddInputField(root, {0, 0}, {200, 40}, "Name");
    field.characterLimit = 4;
    field.changed.Add(&notes, &Notes::OnText);
    field.submitted.Add(&notes, &Notes::OnSubmit);
    const auto type = [this](const char* text)
    {
        input.Report(TypedText{text});
        RunFrame();
    };

    type("x");
    EXPECT_EQ(field.GetText(), "");
    Tap(field);
    type("Zoé");
    EXPECT_FALSE(field.hint->IsEnabled());
    Press(Control::Left);
    // The caret is before the é. Of these letters r fills the limit of four, and the others are
    // dropped without being told. The é counts once, though it takes two bytes in UTF-8.
    type("rest");
    Press(Control::Backspace);
    Press(Control::End);
    Press(Control::Return);
    EXPECT_EQ(notes.Take(), List({"Z", "Zo", "Zoé", "Zoré", "Zoé", "Zoé!"}));

    Tap({20, 20});
    type("x");
    field.SetTextSilently("long before");
    EXPECT_EQ(notes.Take(), List());
}

TEST_F(ControlsTest, ShowsAWordWhileAnInputMethodComposesIt)
{
    InputField& field = Controls::AddInputField(root, {0, 0}, {200, 40}, "Name");
    field.SetText("ab");
    Tap(field);
    // Puts the caret between a and b, where the word has to appear.
    Press(Control::Left);
    input.Report(Composition{"に"});
    RunFrame();
    // The label shows the unfinished word, while the text waits for the typed one.
    EXPECT_EQ(field.label->text, "aにb");
    EXPECT_EQ(field.GetText(), "ab");
    input.Report(Composition{""});
    input.Report(TypedText{"日"});
    RunFrame();
    EXPECT_EQ(field.label->text, "a日b");
    EXPECT_EQ(field.GetText(), "a日b");
}

TEST_F(ControlsTest, TheCaretGoesTheWayOfTheText)
{
    InputField& field = Controls::AddInputField(root, {0, 0}, {200, 40}, "Name");
    Tap(field);
    const auto caret = [&] { return field.caret->GetAnchoredPosition().x; };
    const auto type = [this](const char* text)
    {
        input.Report(TypedText{text});
        RunFrame();
    };
    type("ab");
    EXPECT_GT(caret(), 5);
    Press(Control::Left);
    type("x");
    EXPECT_EQ(field.GetText(), "axb");

    field.SetText("");
    type("אב");
    EXPECT_NEAR(caret(), 0, 1) << "the next letter comes to the left of the others";
    // Back over one letter, towards the start, which is on the right here. The next letter
    // therefore goes between the two.
    Press(Control::Right);
    EXPECT_GT(caret(), 5);
    type("ג");
    EXPECT_EQ(field.GetText(), "אגב");
    Press(Control::Backspace);
    EXPECT_EQ(field.GetText(), "אב");
}

TEST_F(ControlsTest, TypingBeginsOnTheSideOfTheLanguage)
{
    TextLayout::languageReadsFromRight = true;
    InputField& field = Controls::AddInputField(root, {0, 0}, {200, 40}, "Name");
    RectTransform& area = field.label->GetRectTransform();
    const float width = area.GetSize().x;
    // The text's area itself moves when the text is too long, so its place is added to that of the
    // caret within it.
    const auto caret = [&] { return area.GetAnchoredPosition().x + field.caret->GetAnchoredPosition().x; };
    Tap(field);
    EXPECT_NEAR(caret(), width, 1);

    input.Report(TypedText{"אב"});
    RunFrame();
    EXPECT_NEAR(caret(), width - 25, 10);
    input.Report(TypedText{"אבגדהוזחטיאבגדהוזחטי"});
    RunFrame();
    EXPECT_NEAR(caret(), 0, 1) << "a long text moves aside";
    // The start of this text is its right end, so the area has to move back to show it.
    Press(Control::Home);
    EXPECT_NEAR(caret(), width, 1);
}

TEST_F(ControlsTest, APhoneShowsItsKeyboardForAnInputField)
{
    InputField& field = Controls::AddInputField(root, {0, 0}, {200, 40}, "Code");
    field.onlyDigits = true;
    field.submitted.Add(&notes, &Notes::OnSubmit);
    input.screenKeyboard.isAvailable = true;

    Tap(field);
    EXPECT_TRUE(input.screenKeyboard.IsOpen());
    // onlyDigits drops the a, while the digits on both sides of it are taken.
    input.Report(TypedText{"1a2"});
    RunFrame();
    EXPECT_EQ(field.GetText(), "12");
    Press(Control::Return);
    EXPECT_EQ(notes.Take(), List({"12!"}));
    EXPECT_FALSE(field.IsSelected());

    Tap(field);
    Tap({20, 20});
    EXPECT_FALSE(input.screenKeyboard.IsOpen());

    // Closed in the middle of a word, it begins anew.
    Tap(field);
    field.Owner().SetActive(false);
    EXPECT_FALSE(input.screenKeyboard.IsOpen());
    // Emptied while the field is inactive; the 12 from before must not return once it is shown
    // again.
    field.SetTextSilently("");
    field.Owner().SetActive(true);
    RunFrame();
    EXPECT_EQ(field.GetText(), "");
    EXPECT_EQ(notes.Take(), List());
    input.screenKeyboard.isAvailable = false;
}

TEST_F(ControlsTest, AContentIsPushedWithoutPressingWhatItHolds)
{
    ScrollArea& area = Controls::AddScrollArea(root, {0, 0}, {200, 200}, 500);
    Button& button = Controls::AddButton(area.content->Owner(), {0, 200}, {180, 60}, "First");
    RunFrame();
    // The content's top starts at the window's, and the button's middle is 50 below it: 360 + 100
    // - 50 = 410.
    const Vector2 start = ScreenPlaceOf(button);
    EXPECT_EQ(start, Vector2(640, 410));

    Touch(TouchPhase::Began, start);
    Touch(TouchPhase::Moved, start + Vector2(0, 50));
    EXPECT_EQ(ScreenPlaceOf(button), start + Vector2(0, 50));
    EXPECT_EQ(button.GetState(), SelectableState::Selected) << "it was no tap";
    // Pulls the content down far past its top; within the second that follows it has to return by
    // itself.
    Touch(TouchPhase::Moved, start - Vector2(0, 500));
    Touch(TouchPhase::Ended, start - Vector2(0, 500));
    Run(1);
    EXPECT_EQ(ScreenPlaceOf(button), start) << "not beyond its end";

    // What lies outside of the window can't be tapped.
    Button& last = Controls::AddButton(area.content->Owner(), {0, -200}, {180, 60}, "Last");
    RunFrame();
    // The button is 450 below the content's top at 460, so at y = 10, while the window ends at
    // 260.
    EXPECT_TRUE(EventSystem::Raycast(ScreenPlaceOf(last)).empty());
    MoveMouse(start);
    // The content can move up by 500 - 200 = 300 at most, which brings the last button to y = 310,
    // within the window.
    input.Report(ControlChange{Control::WheelDown, 20});
    RunFrame();
    EXPECT_EQ(EventSystem::Raycast(ScreenPlaceOf(last)).front().object.Get(), &last.Owner());
}
