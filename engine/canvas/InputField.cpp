/*
 * Edits a text at a caret whose place is counted in bytes, not in characters. Where there is no
 * screen keyboard, OnGui hands each key to Type or Press; where there is one, OnLateFrame takes
 * over its text in each frame while the field is selected, and submits it once the keyboard has
 * closed. Both ways change the text through SetText, which tells the listeners. ShowText then
 * brings label, hint and caret in line with it, and runs again in each frame of the selection for
 * the blinking and for text that is still being composed.
 */
#include "engine/canvas/InputField.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Label.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/graphics/TextLayout.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <cmath>

REGISTER_TYPE(engine::InputField)
REGISTER_TYPE(engine::RichInputField)

namespace engine
{
namespace
{

/// Nothing that is typed works as a tag: something invisible without a width parts the bracket from its word.
std::string WithoutTags(std::string_view typed)
{
    return ReplaceAll(typed, "<", "<\u2060");
}

} // namespace

void InputField::OnEnabled()
{
    Selectable::OnEnabled();
    SetTextSilently(text);
}

void InputField::OnDisabled()
{
    Selectable::OnDisabled();
    if (!IsSelected()) return;

    // Whoever opens it again starts anew. It hears no more of that itself.
    EventSystem::GetCurrent()->SetSelected(nullptr);
    // OnDeselect, which closes it otherwise, isn't reached here.
    input.screenKeyboard.Close();
}

void InputField::SetText(const std::string& newText)
{
    // Lets OnLateFrame call this in each frame without listeners hearing of it when nothing was
    // typed.
    if (newText == text) return;

    SetTextSilently(newText);
    changed(text);
}

void InputField::SetTextSilently(const std::string& newText)
{
    // A caret at the end stays at the end when the text grows: 5 in a text of 5 bytes becomes 9 in
    // one of 9. A caret at 2 stays at 2, or moves back to the end of a shorter text.
    const bool wasAtEnd = place >= text.size();
    text = newText;
    place = wasAtEnd ? text.size() : std::min(place, text.size());
    ShowText();
}

// --- Typing ---

void InputField::OnPointerDown(PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    place = text.size();
}

void InputField::OnSelect()
{
    place = text.size();
    // A limit of 0 or less means none.
    const int limit = characterLimit > 0 ? characterLimit : std::numeric_limits<int>::max();
    if (CanBeUsed()) input.screenKeyboard.Open(text, limit, onlyDigits);
}

void InputField::OnDeselect()
{
    input.screenKeyboard.Close();
}

void InputField::OnGui()
{
    const GuiEvent& event = gui.GetEvent();
    // With a screen keyboard the keys are left alone, since its whole text is fetched in
    // OnLateFrame.
    const bool isTyped = event.kind == GuiEventKind::KeyDown && !input.screenKeyboard.isAvailable;
    if (!isTyped || !IsSelected() || !CanBeUsed() || Canvases::IsHidden(Owner())) return;

    if (event.character != 0) Type(event.character);
    else Press(event.key);
}

void InputField::Type(char32_t character)
{
    // The limit counts code points, so an é takes one, though it moves the caret by two bytes. It
    // holds for typing; SetText accepts longer texts.
    const bool isFull = characterLimit > 0 && CountCodePoints(text) >= static_cast<std::size_t>(characterLimit);
    const bool isDigit = character >= U'0' && character <= U'9';
    if (isFull || character < U' ' || character == 0x7F || (onlyDigits && !isDigit)) return;

    std::string typed;
    AppendCodePoint(typed, character);
    std::string newText = text;
    newText.insert(place, typed);
    // Worked out beforehand, as SetText may move the caret itself. Typing b at 1 in "ac" leads to
    // 2.
    const std::size_t next = place + typed.size();
    SetText(newText);
    place = std::min(next, text.size()); // whoever heard of it may have changed the text
}

void InputField::Press(std::string_view key)
{
    const auto erase = [this](std::size_t from, std::size_t to)
    {
        std::string newText = text;
        newText.erase(from, to - from);
        // Set before SetText, which already draws the caret. At either end of the text the range
        // can be empty; the text then stays equal and nobody is told.
        place = from;
        SetText(newText);
    };
    if (key == "Backspace") erase(FindPrevious(place), place);
    else if (key == "Delete") erase(place, FindNext(place));
    else if (key == "Left" || key == "Right")
        place = (key == "Left") == IsRightToLeft() ? FindNext(place) : FindPrevious(place);
    else if (key == "Home") place = 0;
    else if (key == "End") place = text.size();
    else if (key == "Up") OnMove(Vector2::Up);
    else if (key == "Down" || key == "Tab") OnMove(-Vector2::Up);
    else if (key == "Escape") EventSystem::GetCurrent()->SetSelected(nullptr);
    else if (key == "Return" || key == "KeypadEnter") submitted(text);
}

bool InputField::IsRightToLeft() const
{
    // Decides which way the arrow keys go: in a right-to-left text, Left leads to the next code
    // point. Without a label the text counts as left to right.
    return label && TextLayout(WithoutTags(text), label->style, 0).IsRightToLeft();
}

std::size_t InputField::FindNext(std::size_t from) const
{
    if (from < text.size()) NextCodePoint(text, from);
    return from;
}

std::size_t InputField::FindPrevious(std::size_t from) const
{
    std::size_t previous = 0;
    // Code points differ in length, so this walks from the start and keeps the last one before the
    // caret. In "aé" from 3, next goes 0, 1, 3 and the result is 1.
    for (std::size_t next = 0; next < from; NextCodePoint(text, next))
        previous = next;
    return previous;
}

// --- Looks ---

void InputField::OnLateFrame()
{
    Selectable::OnLateFrame();
    if (!IsSelected())
    {
        if (caret) caret->Owner().SetActive(false);
        return;
    }
    if (input.screenKeyboard.isAvailable)
    {
        // The keyboard goes with the canvas.
        if (Canvases::IsHidden(Owner())) return EventSystem::GetCurrent()->SetSelected(nullptr);

        // Fetched before the check for closing, so that the last input is part of what is
        // submitted.
        SetText(input.screenKeyboard.GetText());
        if (!input.screenKeyboard.IsOpen())
        {
            // The selection ends first, so a listener to submitted can select something else and
            // keep it.
            EventSystem::GetCurrent()->SetSelected(nullptr);
            return submitted(text);
        }
    }
    ShowText();
}

void InputField::ShowText()
{
    std::string shown = text;
    const std::string composed = IsSelected() ? input.GetComposition() : std::string();
    // Text in composition is only shown at the caret; it isn't part of the value until it arrives
    // as typed.
    shown.insert(place, composed);
    if (label) label->text = WithoutTags(shown);
    if (hint) hint->SetEnabled(shown.empty());
    if (!label || !caret) return;

    // It blinks at its place, and the text moves aside when that would lie outside.
    const bool isSeen = IsSelected() && CanBeUsed() && std::fmod(clock.GetRealTime(), 1.0) < 0.6;
    caret->Owner().SetActive(isSeen);
    RectTransform& area = label->GetRectTransform();
    const TextLayout line(label->text, label->style, 0);
    const float width = area.GetSize().x;
    const float start = (width - line.GetSize().x) * ShareOf(TextLayout::AnchorForLanguage(label->style.anchor)).x;
    // The label's text is longer than the value where brackets were parted, so the caret is looked
    // up in the treated text: the 2 bytes of "a<" become 5.
    const float x = start + line.FindCaret(WithoutTags(shown.substr(0, place + composed.size())).size());
    caret->SetAnchoredPosition({x, 0});
    // Moves the text only as far as the caret lies outside: with a width of 200 and x at 260 it
    // goes 60 to the left, with x at 50 not at all.
    area.SetAnchoredPosition({std::clamp(x, 0.0f, std::max(width, 0.0f)) - x, area.GetAnchoredPosition().y});
}

} // namespace engine
