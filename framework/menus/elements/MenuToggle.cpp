/*
 * Switches the subtitles, a global Boolean variable or a state of its own on and off. PreDisplay
 * reads the source into isOn and brings the text and the canvas control in line with it;
 * ProcessClick flips isOn, writes it back and runs the action list. A change of the canvas control
 * comes in through OnChanged as a click, so pointer and keys share one path.
 */
#include "menus/elements/MenuToggle.h"
#include "engine/canvas/Toggle.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::MenuToggle)

namespace Vel
{

MenuToggle::MenuToggle()
{
    slotSize = {15, 5};
    isClickable = true;
    anchor = engine::TextAnchor::Left;
}

// Null when no control is linked; the framework then draws the toggle.
engine::Toggle* MenuToggle::GetToggle() const
{
    return engine::Cast<engine::Toggle>(GetUIElement(0));
}

void MenuToggle::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    auto* toggle = LinkUIElement<engine::Toggle>(canvas);
    if (!toggle) return;

    FindText(*menu, toggle);
    toggle->isInteractable = isClickable;
    if (isClickable && addEventListeners) toggle->changed.Add(this, &MenuToggle::OnChanged);
    CreateHoverSoundHandler(toggle, menu, 0);
}

// --- The state ---

GVar* MenuToggle::FindVariable() const
{
    // A negative ID stands for no variable and gives no warning.
    if (varID < 0) return nullptr;

    GVar* variable = GlobalVariables::GetVariable(varID);
    // A variable that doesn't exist ends in the same warning as one of another type.
    if (variable && variable->type == VariableType::Boolean) return variable;

    VelDebug::LogWarning("Cannot link MenuToggle " + title + " to Variable " + std::to_string(varID) +
                         " as it is not a Boolean.");
    return nullptr;
}

void MenuToggle::CalculateValue()
{
    if (toggleType == Vel_ToggleType::Subtitles) isOn = KickStarter::options()->optionsData.showSubtitles;
    else if (toggleType == Vel_ToggleType::Variable)
    {
        // Without a usable variable, isOn keeps its last value, as it does for a custom script.
        if (const GVar* variable = FindVariable()) isOn = variable->BooleanValue();
    }
}

void MenuToggle::OnChanged(bool /*isOn*/)
{
    const PlayerInput* input = KickStarter::playerInput();
    ProcessClickUI(ParentMenu(), 0, input ? input->GetMouseState() : MouseState::Normal);
}

bool MenuToggle::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (!menu->IsClickable()) return false;
    // A right click doesn't switch anything; only the base class handles it.
    if (mouseState == MouseState::RightClick) return MenuTextElement::ProcessClick(menu, slot, mouseState);

    // Flips its own state rather than reading the control. When the control was clicked, both come
    // out the same, because PreDisplay had set it to isOn before.
    isOn = !isOn;
    if (engine::Toggle* toggle = GetToggle()) toggle->SetOnSilently(isOn); // a key has not moved it
    if (toggleType == Vel_ToggleType::Subtitles) Options::SetSubtitles(isOn);
    else if (toggleType == Vel_ToggleType::Variable)
    {
        if (GVar* variable = FindVariable())
        {
            variable->SetBooleanValue(isOn);
            // After the change, so that the new value is the one uploaded.
            variable->Upload(VariableLocation::Global);
        }
    }
    // The state is written by now, so the list finds the new one.
    AdvGame::RunActionListAsset(actionListOnClick);
    return MenuTextElement::ProcessClick(menu, slot, mouseState);
}

// --- Texts ---

std::string MenuToggle::GetLabel(int /*slot*/, int language) const
{
    return GetLabelFor(isOn, language);
}

std::string MenuToggle::GetLabelFor(bool state, int language) const
{
    std::string text = TranslateLabel(language);
    if (!appendState) return text;

    // The suffix only parts label and state: "Music" gives "Music : On", while an empty label
    // gives just "On".
    if (!text.empty()) text += labelSuffix;
    const int stateLineID = state ? onTextLineID : offTextLineID;
    return text +
           RuntimeLanguages::Translate(state ? onText : offText, stateLineID, language, Vel_TextType::MenuElement);
}

void MenuToggle::OverrideLabel(const std::string& newLabel, int newLineID)
{
    label = newLabel;
    lineID = newLineID;
    // The cached text was made from the old label.
    ClearCache();
}

std::string MenuToggle::GetTranslatableString(int index) const
{
    // 0 is the label, 1 the text for on, and anything else the text for off. GetTranslationID must
    // keep the same order, or texts get each other's translations.
    if (index == 0) return label;
    return index == 1 ? onText : offText;
}

int MenuToggle::GetTranslationID(int index) const
{
    if (index == 0) return lineID;
    return index == 1 ? onTextLineID : offTextLineID;
}

// --- Showing ---

void MenuToggle::PreDisplay(int slot, int language, bool isActive)
{
    // Must come before the text is made, since the label contains the state.
    CalculateValue();
    MenuTextElement::PreDisplay(slot, language, isActive);
    SetText(ShownText());
    if (engine::Toggle* toggle = GetToggle())
    {
        // Silently, or showing the state would count as a click and flip it.
        toggle->SetOnSilently(isOn);
        UpdateUISelectable(toggle, uiSelectableHideStyle);
    }
}

void MenuToggle::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    const engine::Ref<engine::Texture>& stateTexture = isOn ? onTexture : offTexture;
    // A copy and not a reference, because backgroundTexture is replaced for the base class's
    // drawing and has to be put back afterwards. A state without a texture of its own shows the
    // usual background.
    const engine::Ref<engine::Texture> background = backgroundTexture;
    if (stateTexture) backgroundTexture = stateTexture;
    MenuTextElement::Display(style, slot, zoom, isActive);
    backgroundTexture = background;
    DrawText(relativeRect, ShownText(), style, zoom);
}

engine::Vector2 MenuToggle::MeasureSlot(int /*slot*/)
{
    // It keeps its size when it is clicked.
    const int language = Options::GetLanguage();
    // Measures the label in both states, such as "Toggle : On" and "Toggle : Off", and takes the
    // larger.
    return Larger(Measure(GetLabelFor(true, language)), Measure(GetLabelFor(false, language)));
}

} // namespace Vel
