/*
 * Ties a bar that the player moves to a sound volume, to a global variable or to an amount kept in
 * the element itself. Before each showing, CalculateValue reads the source into amount and
 * visualAmount; clicks, drags and keys change visualAmount, and UpdateValue turns it back into
 * amount and writes it to the source. With a control on a canvas, both hold the same number;
 * otherwise visualAmount is the part of the bar from 0 to 1. As the next showing reads the source
 * again, a move lasts only if it goes through UpdateValue.
 */
#include "menus/elements/MenuSlider.h"
#include "engine/canvas/Slider.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/AdvGame.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Vel::MenuSlider)

namespace Vel
{

MenuSlider::MenuSlider()
{
    slotSize = {10, 5};
    isClickable = true;
    anchor = engine::TextAnchor::Left;
}

// Null when no control is linked, which the other methods take to mean that the framework draws
// the bar itself.
engine::Slider* MenuSlider::GetSlider() const
{
    return engine::Cast<engine::Slider>(GetUIElement(0));
}

void MenuSlider::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    auto* slider = LinkUIElement<engine::Slider>(canvas);
    if (!slider) return;

    FindText(*menu, slider);
    slider->isInteractable = isClickable;
    // Listens only where the player may move it.
    if (isClickable && addEventListeners) slider->changed.Add(this, &MenuSlider::OnChanged);
    CreateHoverSoundHandler(slider, menu, 0);
}

void MenuSlider::OverrideLabel(const std::string& newLabel, int newLineID)
{
    label = newLabel;
    lineID = newLineID;
    // The cached text was made from the old label.
    ClearCache();
}

// --- The value ---

void MenuSlider::CalculateValue()
{
    const OptionsData& options = KickStarter::options()->optionsData;
    switch (sliderType)
    {
    case Vel_SliderType::Speech: amount = options.speechVolume; break;
    case Vel_SliderType::Music: amount = options.musicVolume; break;
    case Vel_SliderType::SFX: amount = options.sfxVolume; break;
    case Vel_SliderType::FloatVariable: TakeVariable(); break;
    case Vel_SliderType::CustomScript: break;
    }
    // Where the framework draws it, 15 between limits of 10 and 20 becomes 0.5. Equal limits give
    // 0 instead of a division by zero.
    const float range = maxValue - minValue;
    if (GetSlider()) visualAmount = amount;
    else visualAmount = range != 0 ? (amount - minValue) / range : 0;
}

void MenuSlider::TakeVariable()
{
    // A negative ID stands for no variable, so amount stays as it is, without a warning.
    if (varID < 0) return;

    GVar* variable = GlobalVariables::GetVariable(varID);
    if (!variable)
    {
        VelDebug::LogWarning("Slider " + label + " is referencing Gloval Variable " + std::to_string(varID) +
                             ", which does not exist.");
        return;
    }
    if (variable->type != VariableType::Float)
    {
        VelDebug::LogWarning("Cannot link MenuSlider " + title + " to Variable " + std::to_string(varID) +
                             " as it is not a Float.");
        return;
    }
    // The variable itself is brought within the limits, not just what shows: with limits of 0 and
    // 10, showing the slider turns a variable of 12 into 10.
    amount = std::max(minValue, std::min(variable->FloatValue(), maxValue));
    variable->SetFloatValue(amount);
}

void MenuSlider::UpdateValue()
{
    // The control keeps to its own limits and steps, so its value is taken as it is.
    if (GetSlider()) amount = visualAmount;
    else
    {
        visualAmount = engine::Clamp01(visualAmount);
        const auto steps = static_cast<float>(numberOfSteps);
        // Rounds to the nearest step: with 4 steps, 0.6 becomes 2.4, then 2, then 0.5. Between
        // limits of 10 and 20, amount is then 15.
        if (numberOfSteps >= 1) visualAmount = std::nearbyint(visualAmount * steps) / steps;
        amount = minValue + visualAmount * (maxValue - minValue);
    }
    switch (sliderType)
    {
    case Vel_SliderType::Speech: Options::SetSpeechVolume(amount); break;
    case Vel_SliderType::Music: Options::SetMusicVolume(amount); break;
    case Vel_SliderType::SFX: Options::SetSFXVolume(amount); break;
    case Vel_SliderType::FloatVariable:
        if (varID >= 0) GlobalVariables::SetFloatValue(varID, amount);
        break;
    case Vel_SliderType::CustomScript: break;
    }
    // Runs after the value is set, so the list finds the new one. During a drag this comes up
    // again and again, so a list that is still running isn't started a second time.
    if (actionListOnChange && !KickStarter::actionListAssetManager()->IsListRunning(actionListOnChange))
        AdvGame::RunActionListAsset(actionListOnChange);
}

// --- The pointer ---

void MenuSlider::OnChanged(float /*value*/)
{
    // The new value isn't passed on, as TakeFrom reads it from the control. Without an input, it
    // counts as a normal click.
    const PlayerInput* input = KickStarter::playerInput();
    ProcessClickUI(ParentMenu(), 0, input ? input->GetMouseState() : MouseState::Normal);
}

bool MenuSlider::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (!menu->IsClickable()) return false;

    // A right click leaves the value alone but still goes on to the base class.
    if (mouseState != MouseState::RightClick) TakeFrom(*menu);
    return MenuTextElement::ProcessClick(menu, slot, mouseState);
}

bool MenuSlider::ProcessContinuousClick(Menu* menu, MouseState mouseState)
{
    if (KickStarter::stateHandler()->gameState() == GameState::Cutscene) return false;
    if (mouseState == MouseState::RightClick) return sliderType == Vel_SliderType::CustomScript;

    const float oldAmount = visualAmount;
    TakeFrom(*menu);
    // UpdateValue has rounded visualAmount by now, so with steps the sound plays only when the
    // drag reaches another one: with 4 steps, going from 0.5 to 0.6 lands on 0.5 again and is
    // silent.
    if (visualAmount != oldAmount) PlayClickSound();
    return true;
}

/// The value to which the player has moved it.
void MenuSlider::TakeFrom(const Menu& menu)
{
    if (const engine::Slider* slider = GetSlider())
    {
        visualAmount = slider->GetValue();
        return UpdateValue();
    }
    // Keys move it otherwise.
    const PlayerInput* input = KickStarter::playerInput();
    // relativeRect is measured from the menu's corner, so the menu's position and the offset of
    // the drag come off the pointer's.
    if (input && !menu.CanCurrentlyKeyboardControl(KickStarter::stateHandler()->gameState()))
        Change(input->GetInvertedMouse() - menu.GetRectAbsolute({}).Position() - dragOffset);
}

// The right half, unless the bar has the full width: an element at 10 that is 40 wide has its bar
// at 30, 20 wide. The width is halved first, as the shift uses the half.
engine::Rect MenuSlider::GetBar() const
{
    engine::Rect bar = relativeRect;
    if (!useFullWidth)
    {
        bar.width /= 2;
        bar.x += bar.width;
    }
    return bar;
}

void MenuSlider::Change(engine::Vector2 mousePos)
{
    const engine::Rect bar = GetBar();
    // A bar without an area has no place to point at, and would mean dividing by zero.
    if (bar.width <= 0 || bar.height <= 0) return;

    // On a bar from 30 to 50, a pointer at 35 gives 0.25. An upright bar counts from its lower
    // end, as y grows downwards. A pointer beyond the ends is brought back by UpdateValue.
    visualAmount = sliderOrientation == SliderOrientation::Horizontal ? (mousePos.x - bar.x) / bar.width
                                                                      : (bar.YMax() - mousePos.y) / bar.height;
    UpdateValue();
}

// --- Keys and controllers ---

bool MenuSlider::KeyboardControl(engine::Vector2 direction)
{
    // Up raises an upright slider, so y changes its sign.
    const float way = sliderOrientation == SliderOrientation::Horizontal ? direction.x : -direction.y;
    if (way == 0) return false;

    // Without steps, it takes a second from end to end.
    float step = engine::clock.GetRealFrameTime();
    if (numberOfSteps >= 1)
    {
        step = 1 / static_cast<float>(numberOfSteps);
        const double now = engine::clock.GetRealTime();
        // Holding a key would otherwise race through the steps, one each frame. With 10 steps,
        // 0.15 seconds must pass between two of them.
        if (now - timeSinceStepChange < 1.5 * step) return false;
        timeSinceStepChange = now;
    }
    PlayClickSound();
    visualAmount += way > 0 ? step : -step;
    UpdateValue();
    return true;
}

// --- Showing ---

void MenuSlider::PreDisplay(int slot, int language, bool isActive)
{
    // Read again each time, so changes made elsewhere show too.
    CalculateValue();
    MenuTextElement::PreDisplay(slot, language, isActive);
    SetText(ShownText());
    if (engine::Slider* slider = GetSlider())
    {
        // Silently, as this isn't a move by the player and must not come back through OnChanged.
        slider->SetValueSilently(visualAmount);
        UpdateUISelectable(slider, uiSelectableHideStyle);
    }
}

void MenuSlider::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuTextElement::Display(style, slot, zoom, isActive);
    if (sliderTexture) DrawBar(zoom);

    engine::Rect place = relativeRect;
    // Leaves the right half to the bar, as GetBar does; the two must agree.
    if (!useFullWidth) place.width /= 2;
    DrawText(place, ShownText(), style, zoom);
}

void MenuSlider::DrawBar(float zoom) const
{
    const bool isHorizontal = sliderOrientation == SliderOrientation::Horizontal;
    engine::Rect shown = GetBar();
    if (sliderDisplayType == SliderDisplayType::MoveableBlock)
    {
        // The block moves within the room it leaves free, so it stays on the bar at both ends. On
        // a bar 20 wide, a block of 0.05 is 1 wide and has 19 to move in; at 0.5 it starts 9.5
        // from the left. Across the bar it is centred.
        const engine::Vector2 size = blockSize * shown.Size();
        const engine::Vector2 room = shown.Size() - size;
        const engine::Vector2 part =
            isHorizontal ? engine::Vector2(visualAmount, 0.5f) : engine::Vector2(0.5f, 1 - visualAmount);
        shown = {shown.x + room.x * part.x, shown.y + room.y * part.y, size.x, size.y};
    }
    else if (isHorizontal) shown.width *= visualAmount;
    else
    {
        // Fills from the lower end: at 0.25, a bar 20 high is drawn 15 further down and 5 high.
        shown.y += shown.height * (1 - visualAmount);
        shown.height *= visualAmount;
    }
    engine::gui.DrawTexture(ZoomRect(shown, zoom), sliderTexture);
}

void MenuSlider::AutoSize()
{
    // Without a label, nothing says how long the bar is to be.
    if (!ShownText().empty() || backgroundTexture) MenuTextElement::AutoSize();
}

engine::Vector2 MenuSlider::MeasureSlot(int slot)
{
    const engine::Vector2 text = MenuTextElement::MeasureSlot(slot);
    // The label gets only half the width, so the element must be twice as wide as its text.
    return useFullWidth ? text : text * engine::Vector2(2, 1);
}

} // namespace Vel
