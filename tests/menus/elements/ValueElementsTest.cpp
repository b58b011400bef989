/*
 * Checks the elements that show or change a value: sliders, toggles, cycles, drags and timers.
 * Values travel both ways, from options, variables and timers to the element and its canvas
 * control, and from clicks, keys and drags back again. Tests design and tie their elements before
 * Open and set the variables or languages that these rely on. A click counter shared by the
 * fixture tells a change by the player from a mere refresh of the display.
 */
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/DropdownItem.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Toggle.h"
#include "engine/input/Input.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "menus/MenuManager.h"
#include "menus/elements/MenuCycle.h"
#include "menus/elements/MenuDrag.h"
#include "menus/elements/MenuSlider.h"
#include "menus/elements/MenuTimer.h"
#include "menus/elements/MenuToggle.h"
#include "persistence/Options.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/Timer.h"
#include "speech/RuntimeLanguages.h"
#include "tests/menus/elements/ElementFixture.h"

using namespace Vel;

class ValueElementsTest : public ElementFixture
{
protected:
    // Static because the handler below is a plain function pointer and can't capture the fixture.
    // It therefore outlives a test and is set back to 0 in the constructor.
    inline static int clicks = 0;

    ValueElementsTest()
    {
        clicks = 0;
        // The plus turns the lambda into a function pointer.
        EventManager::OnMenuElementClick.Add(+[](Menu*, MenuElement*, int, int) { ++clicks; });
    }
};

TEST_F(ValueElementsTest, ASliderTakesTheNearestStep)
{
    auto& design = Design<MenuSlider>("Music");
    design.sliderType = Vel_SliderType::Music;
    design.numberOfSteps = 10;
    design.useFullWidth = true;
    Open();
    auto& slider = Get<MenuSlider>("Music");
    const engine::Rect bar = slider.relativeRect;
    // 0.46 of the way is 4.6 of 10 steps, and the nearest one is 5, so the volume becomes 0.5.
    slider.Change({bar.x + bar.width * 0.46f, bar.y});
    EXPECT_FLOAT_EQ(KickStarter::options()->optionsData.musicVolume, 0.5f);
    // Left of the bar counts as its start, not as a negative volume.
    slider.Change({bar.x - 50, bar.y});
    EXPECT_FLOAT_EQ(KickStarter::options()->optionsData.musicVolume, 0);

    // Also where it was dragged
    slider.dragOffset = {90, 30};
    const engine::Rect shown = slider.GetSlotRectAbsolute(*menu, 0);
    // The slot's rect already includes the drag offset. The subtraction flips the vertical axis,
    // as pointer positions and menu rects run in opposite directions. 0.3 of the width is step 3
    // of 10.
    engine::input.Report(engine::PointerMove{{shown.x + shown.width * 0.3f, 720 - shown.Center().y}});
    RunFrame();
    Click(slider);
    EXPECT_FLOAT_EQ(KickStarter::options()->optionsData.musicVolume, 0.3f);
}

TEST_F(ValueElementsTest, KeysMoveASliderAlsoWhileTheGameIsPaused)
{
    GVar& variable = AddVariable(1, VariableType::Float);
    variable.SetFloatValue(7);
    auto& design = Design<MenuSlider>("Speed");
    design.sliderType = Vel_SliderType::FloatVariable;
    design.varID = 1;
    design.maxValue = 5;
    Open();
    EXPECT_FLOAT_EQ(variable.FloatValue(), 5) << "brought within the limits";

    auto& slider = Get<MenuSlider>("Speed");
    // The slider keeps an amount of its own, so it goes back to 0 together with the variable.
    slider.amount = 0;
    variable.SetFloatValue(0);
    // Game time stands still from here, so the slider has to move by real time. Thirty frames make
    // half a second, and half of the maximum of 5 is 2.5.
    engine::clock.timeScale = 0;
    for (int frame = 0; frame < 30; ++frame)
    {
        RunFrame();
        EXPECT_TRUE(slider.KeyboardControl({1, 0}));
    }
    // Up and down are of no use to this slider, and false leaves them to whoever asks next.
    EXPECT_FALSE(slider.KeyboardControl({0, 1}));
    // The clock is shared, so its scale is put back before the test ends.
    engine::clock.timeScale = 1;
    EXPECT_NEAR(variable.FloatValue(), 2.5f, 0.1f) << "half of the way in half a second";
}

TEST_F(ValueElementsTest, ShowingAValueOnACanvasClicksNothing)
{
    GVar& level = AddVariable(1, VariableType::Float);
    GVar& flag = AddVariable(2, VariableType::Boolean);
    GVar& choice = AddVariable(3, VariableType::PopUp);
    choice.popUps = {"Low", "Middle", "High"};

    auto& sliderDesign = Design<MenuSlider>("Level");
    sliderDesign.sliderType = Vel_SliderType::FloatVariable;
    sliderDesign.varID = 1;
    auto& slider = Tie(sliderDesign.linkedUiID, engine::Controls::AddSlider(CanvasObject(), {}, {100, 20}));
    auto& toggleDesign = Design<MenuToggle>("Flag");
    toggleDesign.toggleType = Vel_ToggleType::Variable;
    toggleDesign.varID = 2;
    auto& toggle = Tie(toggleDesign.linkedUiID, engine::Controls::AddToggle(CanvasObject(), {}, {100, 20}, ""));
    auto& cycleDesign = Design<MenuCycle>("Choice");
    cycleDesign.cycleType = Vel_CycleType::Variable;
    cycleDesign.varID = 3;
    cycleDesign.cycleUIBasis = CycleUIBasis::Dropdown;
    auto& dropdown = Tie(cycleDesign.linkedUiID, engine::Controls::AddDropdown(CanvasObject(), {}, {100, 20}, {}));
    Open();
    EXPECT_EQ(dropdown.options, (std::vector<std::string>{"Low", "Middle", "High"}));

    level.SetFloatValue(0.25f);
    flag.SetBooleanValue(true);
    choice.SetIntegerValue(2);
    // Brings the values from the variables to the controls. Setting a control this way mustn't
    // come back as a change by the player, so the counter stays at 0.
    menu->Recalculate();
    RunFrame();
    EXPECT_FLOAT_EQ(slider.GetValue(), 0.25f);
    EXPECT_TRUE(toggle.IsOn());
    EXPECT_EQ(dropdown.GetValue(), 2);
    EXPECT_EQ(clicks, 0);

    // Now the controls are changed as a player would, which writes to the variables and counts as
    // one click each.
    slider.SetValue(0.75f);
    toggle.SetOn(false);
    dropdown.SetValue(1);
    RunFrame();
    EXPECT_FLOAT_EQ(level.FloatValue(), 0.75f);
    EXPECT_FALSE(flag.BooleanValue());
    EXPECT_EQ(choice.IntegerValue(), 1);
    EXPECT_EQ(clicks, 3);

    // The items of an open list were made from the old names, so renaming an option has to reach
    // them as well and not just dropdown.options.
    dropdown.Open();
    choice.popUps[1] = "Half";
    menu->Recalculate();
    ASSERT_TRUE(dropdown.IsOpen());
    std::vector<std::string> shown;
    for (const auto* item : dropdown.Owner().GetComponentsInChildren<engine::DropdownItem>())
        shown.push_back(item->Owner().GetComponentInChildren<engine::Label>()->text);
    EXPECT_EQ(shown, (std::vector<std::string>{"Low", "Half", "High"}));
}

TEST_F(ValueElementsTest, AToggleNamesItsState)
{
    AddLine(9, "On", {"An"}, Vel_TextType::MenuElement);
    KickStarter::speechManager()->Languages = {{"English"}, {"Deutsch"}};
    // Hands the languages on to the runtime, so it comes after they have been set.
    KickStarter::runtimeLanguages()->TransferFromManager();
    auto& design = Design<MenuToggle>("Subtitles");
    design.toggleType = Vel_ToggleType::Subtitles;
    design.onTextLineID = 9;
    Open();
    auto& toggle = Get<MenuToggle>("Subtitles");
    Options::SetSubtitles(false);
    Click(toggle);
    RunFrame();
    EXPECT_TRUE(KickStarter::options()->optionsData.showSubtitles);
    EXPECT_EQ(toggle.GetLabel(0, 0), "Toggle : On");
    EXPECT_EQ(toggle.GetLabel(0, 1), "Toggle : An");
    // Without a label the separator goes too, leaving just the state.
    toggle.OverrideLabel("", -1);
    EXPECT_EQ(toggle.GetLabel(0, 0), "On");
    Click(toggle, 0, MouseState::RightClick);
    EXPECT_TRUE(KickStarter::options()->optionsData.showSubtitles);
}

TEST_F(ValueElementsTest, ACycleGoesRound)
{
    auto& design = Design<MenuCycle>("Colour");
    design.optionsArray = {"Red", "Green", "Blue"};
    design.rightClickGoesBack = true;
    Open();
    auto& cycle = Get<MenuCycle>("Colour");
    // Starts at "Red", so going back wraps round to "Blue", and the next click wraps forward to
    // "Red" again.
    Click(cycle, 0, MouseState::RightClick);
    EXPECT_EQ(cycle.GetLabel(0, 0), "Cycle : Blue");
    Click(cycle);
    EXPECT_EQ(cycle.GetLabel(0, 0), "Cycle : Red");
}

TEST_F(ValueElementsTest, ACycleOffersOnlyLanguagesThatAreEnabled)
{
    KickStarter::speechManager()->Languages = {{"English"}, {"Deutsch"}, {"Polski"}};
    KickStarter::speechManager()->Languages[1].isDisabled = true;
    KickStarter::runtimeLanguages()->TransferFromManager();
    Design<MenuCycle>("Language").cycleType = Vel_CycleType::Language;
    Open();
    auto& cycle = Get<MenuCycle>("Language");
    EXPECT_EQ(cycle.optionsArray, (std::vector<std::string>{"English", "Polski"}));
    Click(cycle);
    // "Polski" is the second option but language 2, as the disabled one keeps its index. The cycle
    // must turn the place in its own list into the index among all languages.
    EXPECT_EQ(Options::GetLanguage(), 2);
}

TEST_F(ValueElementsTest, ADragGoesOnWhereTheLastOneEnded)
{
    design.sizeType = Vel_SizeType::Manual;
    design.manualSize = {80, 80};
    auto& handle = Design<MenuDrag>("Handle");
    handle.dragType = DragElementType::SingleElement;
    handle.elementName = "Map";
    handle.sizeType = Vel_SizeType::AbsolutePixels;
    handle.dragRect = {0, 0, 500, 300};
    auto& map = Design<MenuToggle>("Map");
    map.positionType = Vel_PositionType2::AbsolutePixels;
    map.sizeType = Vel_SizeType::AbsolutePixels;
    map.slotSize = {100, 50};
    Open();

    auto& drag = Get<MenuDrag>("Handle");
    const auto move = [&](engine::Vector2 way)
    {
        // The click starts a new drag, and the way given to DoDrag counts from there. So {10, 10}
        // is added to the {120, 40} reached before.
        Click(drag);
        EXPECT_TRUE(drag.DoDrag(way));
        return Get<MenuToggle>("Map").dragOffset;
    };
    EXPECT_EQ(move({120, 40}), engine::Vector2(120, 40));
    EXPECT_EQ(move({10, 10}), engine::Vector2(130, 50));
    // The map is 100 by 50 within bounds of 500 by 300, so its offset can be at most {400, 250}.
    // 130 + 900 is cut to 400, and 50 - 900 to 0.
    EXPECT_EQ(move({900, -900}), engine::Vector2(400, 0)) << "it stays within its bounds";

    const auto& shownMap = Get<MenuToggle>("Map");
    const engine::Vector2 designed = menu->GetRectAbsolute(shownMap.relativeRect).Center();
    // The slot is hit where it is shown: 400 pixels are more than its width, so its designed place
    // no longer counts.
    EXPECT_FALSE(menu->IsPointerOverSlot(shownMap, 0, designed));
    EXPECT_TRUE(menu->IsPointerOverSlot(shownMap, 0, designed + engine::Vector2(400, 0)));
}

TEST_F(ValueElementsTest, ATimerShowsHowFarItIs)
{
    const auto timer = std::make_shared<Timer>();
    timer->id = 2;
    KickStarter::variablesManager()->timers = {timer};
    const auto add = [&](const char* title, bool doInvert, float smoothing) -> engine::Slider&
    {
        auto& design = Design<MenuTimer>(title);
        design.timerType = Vel_TimerType::Timer;
        design.timerID = 2;
        design.doInvert = doInvert;
        design.smoothingFactor = smoothing;
        return Tie(design.linkedUiID, engine::Controls::AddSlider(CanvasObject(), {}, {100, 20}));
    };
    auto& plain = add("Plain", false, 0);
    auto& inverted = add("Inverted", true, 0);
    auto& smooth = add("Smooth", true, 0.5f);
    auto& ofWholeNumbers = add("Stepped", false, 0);
    // Rounding to whole numbers would turn 0.25 into 0, yet the share of the timer has to show
    // here as well.
    ofWholeNumbers.SetIsWhole(true);
    timer->SetValue(2.5f);
    Open();
    EXPECT_FLOAT_EQ(ofWholeNumbers.GetValue(), 0.25f);
    EXPECT_FLOAT_EQ(plain.GetValue(), 0.25f);
    EXPECT_FLOAT_EQ(inverted.GetValue(), 0.75f);
    // Smoothing doesn't apply on opening: the slider starts at its target, 1 - 0.25, instead of
    // creeping up to it.
    EXPECT_FLOAT_EQ(smooth.GetValue(), 0.75f);

    timer->SetValue(7.5f);
    Run(0.1);
    EXPECT_FLOAT_EQ(plain.GetValue(), 0.75f);
    // On its way from 0.75 to 0.25 it must have left the start without having arrived, while the
    // plain slider is already there.
    EXPECT_GT(smooth.GetValue(), 0.3f);
    EXPECT_LT(smooth.GetValue(), 0.7f);
    Run(1);
    EXPECT_FLOAT_EQ(smooth.GetValue(), 0.25f) << "it comes to rest where it should";
}

TEST_F(ValueElementsTest, AKeySwitchesAToggleOnACanvas)
{
    GVar& flag = AddVariable(2, VariableType::Boolean);
    auto& design = Design<MenuToggle>("Flag");
    design.toggleType = Vel_ToggleType::Variable;
    design.varID = 2;
    design.alternativeInputButton = "Lamp";
    const auto& toggle = Tie(design.linkedUiID, engine::Controls::AddToggle(CanvasObject(), {}, {100, 20}, ""));
    Open();
    for (const bool isOn : {true, false})
    {
        KickStarter::playerInput()->SimulateInputButton("Lamp");
        Run(0.1);
        EXPECT_EQ(flag.BooleanValue(), isOn);
        EXPECT_EQ(toggle.IsOn(), isOn);
    }
    // One click for each press, although each ran for several frames and also moved the canvas
    // toggle, which mustn't be counted as a click of its own.
    EXPECT_EQ(clicks, 2);
}
