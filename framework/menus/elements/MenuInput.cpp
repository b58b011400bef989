/*
 * Keeps a text that the player types, either through an input field on a canvas or key by key
 * where the framework draws the menu. A click makes this the selected box; CheckForInput then
 * takes the keys, lets Accepts filter them by input type, and changes label through AddText and
 * RemoveCharacter. GetField tells the two ways apart: with a field, its text is the contents and
 * CheckForInput does nothing. Deselect ends the state in which the box shows its text cursor.
 */
#include "menus/elements/MenuInput.h"
#include "engine/canvas/InputField.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::MenuInput)

namespace Vel
{

MenuInput::MenuInput()
{
    slotSize = {10, 5};
    isClickable = true;
}

engine::InputField* MenuInput::GetField() const
{
    return engine::Cast<engine::InputField>(GetUIElement(0));
}

void MenuInput::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    CreateHoverSoundHandler(LinkUIElement<engine::InputField>(canvas), menu, 0);
}

const std::string& MenuInput::GetContents() const
{
    const engine::InputField* field = GetField();
    return field ? field->GetText() : label;
}

void MenuInput::OverrideLabel(const std::string& newLabel, int newLineID)
{
    label = newLabel;
    lineID = newLineID;
    ClearCache();
    // Field and label are set together, because GetContents prefers the field while Display may
    // draw the label.
    if (engine::InputField* field = GetField()) field->SetTextSilently(newLabel);
}

bool MenuInput::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (!menu->IsClickable()) return false;

    KickStarter::playerMenus()->SelectInputBox(this);
    return MenuTextElement::ProcessClick(menu, slot, mouseState);
}

// --- Typing, where the framework draws it ---

void MenuInput::CheckForInput(const std::string& keycode, const std::string& character, bool shift,
                              const std::string& menuName)
{
    if (GetField()) return;

    isSelected = true;
    if (keycode == "Backspace") return RemoveCharacter();
    if (keycode == "Return" || keycode == "KeypadEnter" || keycode == "Enter") return ProcessReturn(menuName);

    const bool takesCharacters = inputType == Vel_InputType::AllowSpecialCharacters;
    // With special characters the typed character counts; the other types go by the name of the
    // key, such as "A", "Alpha5" or "Space".
    const std::string& input = takesCharacters ? character : keycode;
    if (!Accepts(input))
    {
        const bool isNothing = input == "None" || input.empty(); // the other half of a key that types something
        if (!isNothing) VelDebug::LogWarning("Invalid character: '" + input + "'");
        return;
    }
    if (takesCharacters)
    {
        // A key press with a real keycode adds nothing here; the text comes from the event whose
        // keycode is "None", so one that carries both is not added as well.
        if (keycode == "None") AddText(input);
        return;
    }
    if (input == "Space") return AddText(" ");
    if (input == "Period" || input == "KeypadPeriod") return AddText(".");

    // "Alpha5" becomes "5", and "A" without shift becomes "a".
    const std::string text = engine::ReplaceAll(input, "Alpha", "");
    AddText(shift ? text : engine::ToLower(text)); // keys are named by capitals
}

bool MenuInput::Accepts(const std::string& input) const
{
    const bool isOneCharacter = engine::CountCodePoints(input) == 1;
    const bool isDigitKey = engine::Contains(input, "Alpha");
    switch (inputType)
    {
    case Vel_InputType::AlphaNumeric: return isOneCharacter || isDigitKey || (input == "Space" && allowSpaces);
    case Vel_InputType::NumbericOnly:
        // The point is refused once the label has one: after "3.5" another Period is an invalid
        // character.
        return isDigitKey ||
               (allowDecimals && !engine::Contains(label, ".") && (input == "Period" || input == "KeypadPeriod"));
    case Vel_InputType::AllowSpecialCharacters: return isOneCharacter;
    }
    return false;
}

void MenuInput::AddText(const std::string& text)
{
    ClearCache();
    if (characterLimit == 1) label = text;
    else if (static_cast<int>(engine::CountCodePoints(label)) < characterLimit) label += text;
}

void MenuInput::RemoveCharacter()
{
    ClearCache();
    // Walks to the start of the last character, which may take several bytes. If "é" takes two,
    // "aé" has starts at 0 and 1, and cutting at 1 leaves "a". An empty label skips the loop and
    // stays empty.
    std::size_t end = 0, lastStart = 0;
    while (end < label.size())
    {
        lastStart = end;
        engine::NextCodePoint(label, end);
    }
    label.resize(lastStart);
}

void MenuInput::ProcessReturn(const std::string& menuName) const
{
    if (!linkedButton.empty() && !menuName.empty())
        PlayerMenus::SimulateClick(menuName, PlayerMenus::GetElementWithName(menuName, linkedButton), 1);
}

// --- Showing ---

std::string MenuInput::FindText(int /*slot*/, int /*language*/)
{
    // Text that an input method is still composing shows behind the contents, though it is not
    // part of them yet.
    const std::string composed = isSelected ? engine::input.GetComposition() : std::string();
    return GetContents() + composed + "|"; // with room for the text cursor
}

void MenuInput::PreDisplay(int slot, int language, bool isActive)
{
    MenuTextElement::PreDisplay(slot, language, isActive);
    UpdateUISelectable(GetField(), uiSelectableHideStyle);
}

void MenuInput::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuTextElement::Display(style, slot, zoom, isActive);
    // An idle box draws the bare label, so the "|" that FindText adds does not show.
    DrawText(relativeRect, isSelected || isActive ? ShownText() : label, style, zoom);
}

} // namespace Vel
