/*
 * Lets the player step through options with a button, or pick one from a dropdown, and passes the
 * choice on to the language settings, a global variable or a script. The state shared by all of
 * this is selected, an index into the options. Clicks change it and Apply sends it outwards, while
 * RecalculateSize first reads it back through CalculateValue, so for languages and variables the
 * outside value wins. A variable has to be looked up in OnMenuTurnOn before its values can be read
 * or set.
 */
#include "menus/elements/MenuCycle.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RawImage.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/MenuSystem.h"
#include "menus/UISlotClickRight.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::MenuCycle)

namespace Vel
{

MenuCycle::MenuCycle()
{
    slotSize = {15, 5};
    isClickable = true;
    anchor = engine::TextAnchor::Left;
}

// --- On the canvas ---

engine::Dropdown* MenuCycle::GetDropdown() const
{
    // Null when the linked control is a button or there is none. The other methods go by this
    // result, not by cycleUIBasis, to tell the two cases apart.
    return engine::Cast<engine::Dropdown>(GetUIElement(0));
}

void MenuCycle::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    if (cycleUIBasis == CycleUIBasis::Button) LinkButton(menu, canvas, addEventListeners);
    else LinkDropdown(menu, canvas, addEventListeners);
}

void MenuCycle::LinkButton(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    auto* button = LinkUIElement<engine::Button>(canvas);
    if (!button) return;

    FindText(*menu, button);
    rawImage = button->Owner().GetComponentInChildren<engine::RawImage>(true);
    if (addEventListeners) CreateUIEvent(button, menu, UIPointerState::PointerClick, 0);
    // Added only where it is missing, so that loading the menu again doesn't put a second one on
    // the same button.
    if (!button->GetComponent<UISlotClickRight>()) button->Owner().AddComponent<UISlotClickRight>();
    CreateHoverSoundHandler(button, menu, 0);
}

void MenuCycle::LinkDropdown(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    auto* dropdown = LinkUIElement<engine::Dropdown>(canvas);
    if (!dropdown) return;

    // Set before the listener is added, and silently, because a change that reaches OnChanged
    // counts as a click by the player.
    dropdown->SetValueSilently(selected);
    if (addEventListeners) dropdown->changed.Add(this, &MenuCycle::OnChanged);
    CreateHoverSoundHandler(dropdown, menu, 0);
}

void MenuCycle::FillDropdown(engine::Dropdown& dropdown) const
{
    std::vector<std::string> options(GetNumOptions());
    for (int i = 0; i < std::ssize(options); ++i)
        options[i] = GetOptionLabel(i);
    if (dropdown.options.size() < options.size())
        VelDebug::Log("Cycle element '" + title +
                      " is linked to a UI Dropdown with fewer options - adding them in automatically.");
    // Has to be worked out before the move below, which replaces the old labels and leaves the
    // local list without its contents.
    const bool isOldListOpen = dropdown.IsOpen() && dropdown.options != options;
    dropdown.options = std::move(options);
    dropdown.SetValueSilently(selected);
    dropdown.Refresh();
    if (!isOldListOpen) return;

    // An open list is closed and opened again to take in the new labels. With unchanged labels it
    // is left alone, so a recalculation doesn't disturb a player who is choosing.
    dropdown.Close();
    dropdown.Open();
}

// The value isn't needed, as ProcessClick reads it from the dropdown itself. From here on, a
// choice in a dropdown takes the same way as a click on a button.
void MenuCycle::OnChanged(int /*value*/)
{
    const PlayerInput* input = KickStarter::playerInput();
    ProcessClickUI(ParentMenu(), 0, input ? input->GetMouseState() : MouseState::Normal);
}

// --- The options ---

void MenuCycle::OnMenuTurnOn(Menu* menu)
{
    MenuTextElement::OnMenuTurnOn(menu);
    // The other types have no use for a variable. When none is found, there is only a warning:
    // CalculateValue then keeps selected as it is, and Apply sets nothing.
    if (cycleType != Vel_CycleType::Variable) return;

    linkedVariable = GlobalVariables::GetVariable(varID);
    if (!linkedVariable)
        VelDebug::LogWarning("Cannot find the variable with ID=" + std::to_string(varID) +
                             " to link to the Cycle element '" + title + "'");
    else if (linkedVariable->type != VariableType::Integer && linkedVariable->type != VariableType::PopUp)
        VelDebug::LogWarning("Cannot link the variable '" + linkedVariable->label + "' to Cycle element '" + title +
                             "' because it is not an Integer or PopUp.");
}

// Decides for both the number of options and their labels, so that the two come from the same
// list.
bool MenuCycle::HasPopUps() const
{
    return cycleType == Vel_CycleType::Variable && linkedVariable && linkedVariable->type == VariableType::PopUp;
}

int MenuCycle::GetNumOptions() const
{
    return HasPopUps() ? linkedVariable->GetNumPopUpValues() : static_cast<int>(optionsArray.size());
}

std::string MenuCycle::GetOptionLabel(int index) const
{
    // With three options, 0 to 2 are valid. Any other index, or an empty list, ends in the
    // placeholder below instead of a read outside the list.
    if (index >= 0 && index < GetNumOptions())
        return HasPopUps() ? linkedVariable->GetPopUpForIndex(index, Options::GetLanguage())
                           : AdvGame::ConvertTokens(optionsArray[index]);

    VelDebug::Log("Could not gather options for MenuCycle " + label);
    return "Default option";
}

void MenuCycle::CycleOption()
{
    // With three options, 2 becomes 3 and wraps to 0. An empty list also gives 0.
    if (++selected >= GetNumOptions()) selected = 0;
}

void MenuCycle::CycleOptionBack()
{
    // With three options, 0 becomes -1 and wraps to 2. The max keeps an empty list at 0, where the
    // count less one would be -1.
    if (--selected < 0) selected = std::max(GetNumOptions() - 1, 0);
}

// Doesn't call Apply, so no language or variable changes. For those two types, the next
// CalculateValue puts the outside value back.
void MenuCycle::SetValue(int value)
{
    selected = value;
    if (engine::Dropdown* dropdown = GetDropdown()) dropdown->SetValueSilently(selected);
}

void MenuCycle::CalculateValue()
{
    // A custom script has no outside value to read, so its selected stays as it is.
    if (cycleType == Vel_CycleType::Language) CalculateLanguage();
    else if (cycleType == Vel_CycleType::Variable && linkedVariable)
        selected = std::max(std::min(linkedVariable->IntegerValue(), GetNumOptions() - 1), 0);
}

void MenuCycle::CalculateLanguage()
{
    const RuntimeLanguages& languages = *KickStarter::runtimeLanguages();
    // Built anew each time, so for languages whatever optionsArray held before is lost.
    optionsArray.clear();
    for (const Language& language : languages.Languages())
    {
        // Leaving out disabled languages shifts the places: if the second of three is disabled,
        // the third is at 1 here, though its true index is 2. That is why the index is converted
        // below, and back again in ApplyLanguage.
        if (!language.isDisabled) optionsArray.push_back(language.name);
    }
    // Only a pure voice choice follows the voice language. A choice for both shows the text
    // language.
    const bool isOfVoice = KickStarter::speechManager()->separateVoiceAndTextLanguages &&
                           splitLanguageType == SplitLanguageType::VoiceOnly;
    selected =
        languages.TrueLanguageIndexToEnabledIndex(isOfVoice ? Options::GetVoiceLanguage() : Options::GetLanguage());
}

// --- Clicks ---

bool MenuCycle::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (!menu->IsClickable()) return false;

    const bool isRightClick = mouseState == MouseState::RightClick;
    // The dropdown has already moved to the new option, so its value is taken over. Stepping on
    // from selected would skip past the player's choice.
    if (const engine::Dropdown* dropdown = GetDropdown()) selected = dropdown->GetValue();
    else if (!isRightClick) CycleOption();
    else if (rightClickGoesBack) CycleOptionBack();
    else
    {
        // A right click that doesn't go back leaves selected alone, applies nothing and starts no
        // action list, but a script still hears of it.
        if (cycleType == Vel_CycleType::CustomScript)
            MenuSystem::OnElementClick(menu, this, slot, static_cast<int>(mouseState));
        return MenuTextElement::ProcessClick(menu, slot, mouseState);
    }
    // Comes before the action list, so that its actions find the new language or value already
    // set.
    Apply(menu, slot, mouseState);
    AdvGame::RunActionListAsset(actionListOnClick);
    return MenuTextElement::ProcessClick(menu, slot, mouseState);
}

void MenuCycle::Apply(Menu* menu, int slot, MouseState mouseState)
{
    switch (cycleType)
    {
    case Vel_CycleType::Language: ApplyLanguage(); break;
    case Vel_CycleType::CustomScript: MenuSystem::OnElementClick(menu, this, slot, static_cast<int>(mouseState)); break;
    case Vel_CycleType::Variable:
        if (!linkedVariable) break;
        // The value is set first, since the upload is there to pass it on.
        linkedVariable->SetIntegerValue(selected);
        linkedVariable->Upload(VariableLocation::Global);
        break;
    }
}

void MenuCycle::ApplyLanguage() const
{
    const int language = KickStarter::runtimeLanguages()->EnabledLanguageToTrueIndex(selected);
    const bool isSplit = KickStarter::speechManager()->separateVoiceAndTextLanguages;
    // Without separate languages, splitLanguageType is ignored and just this call is made. With
    // them, TextOnly sets the text, VoiceOnly the voice, and TextAndVoice both.
    if (!isSplit || splitLanguageType != SplitLanguageType::VoiceOnly) Options::SetLanguage(language);
    if (isSplit && splitLanguageType != SplitLanguageType::TextOnly) Options::SetVoiceLanguage(language);
}

// --- Texts ---

std::string MenuCycle::GetLabel(int /*slot*/, int language) const
{
    return GetLabelFor(selected, language);
}

std::string MenuCycle::GetLabelFor(int option, int language) const
{
    std::string text = TranslateLabel(language);
    // The suffix needs a label before it: "Cycle" and an option "Low" give "Cycle : Low", while an
    // empty label gives just "Low".
    if (!text.empty()) text += labelSuffix;
    return text + GetOptionLabel(option);
}

void MenuCycle::OverrideLabel(const std::string& newLabel, int newLineID)
{
    label = newLabel;
    lineID = newLineID;
    ClearCache();
}

// --- Showing ---

void MenuCycle::RecalculateSize(MenuSource source)
{
    // Has to come first: for languages it fills optionsArray, which the dropdown and the measuring
    // in the base class's call then read.
    CalculateValue();
    if (engine::Dropdown* dropdown = GetDropdown()) FillDropdown(*dropdown);
    MenuTextElement::RecalculateSize(source);
}

ElementSource MenuCycle::FindSource() const
{
    // Adds to the base's source whatever the options and the selection depend on for this type.
    ElementSource source = MenuTextElement::FindSource();
    switch (cycleType)
    {
    case Vel_CycleType::Language:
        source.Add(Options::GetLanguage());
        source.Add(Options::GetVoiceLanguage());
        source.Add(KickStarter::runtimeLanguages()->GetNumEnabledLanguages());
        break;
    case Vel_CycleType::CustomScript:
        for (const std::string& option : optionsArray)
            source.Add(option);
        break;
    case Vel_CycleType::Variable:
        if (linkedVariable) source.Add(linkedVariable->IntegerValue());
        break;
    }
    return source;
}

void MenuCycle::PreDisplay(int slot, int language, bool isActive)
{
    // There may be fewer textures than options, or gaps among them. In that case the background
    // stays as it was.
    if (selected >= 0 && selected < std::ssize(optionTextures) && optionTextures[selected])
    {
        backgroundTexture = optionTextures[selected];
        if (rawImage) rawImage->texture = backgroundTexture;
    }
    auto* control = engine::Cast<engine::Selectable>(GetUIElement(0));
    if (control) UpdateUISelectable(control, uiSelectableHideStyle);
    // A dropdown shows its own labels, so it needs only the index, and the text handling below is
    // left to buttons.
    if (engine::Dropdown* dropdown = GetDropdown()) return dropdown->SetValueSilently(selected);

    MenuTextElement::PreDisplay(slot, language, isActive);
    SetText(ShownText());
}

void MenuCycle::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuTextElement::Display(style, slot, zoom, isActive);
    DrawText(relativeRect, ShownText(), style, zoom);
}

engine::Vector2 MenuCycle::MeasureSlot(int slot)
{
    // It keeps its size when it is clicked.
    engine::Vector2 size = MenuTextElement::MeasureSlot(slot);
    // Measures the full label of each option, not just the selected one, so the longest decides
    // the size.
    for (int option = 0; option < GetNumOptions(); ++option)
        size = Larger(size, Measure(GetLabelFor(option, Options::GetLanguage())));
    return size;
}

} // namespace Vel
