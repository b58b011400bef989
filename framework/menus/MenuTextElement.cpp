/*
 * Finds, measures and draws the texts of a menu element. RecalculateSize fills labels, PreDisplay
 * replaces a label whose text has changed since, and measuring reads them back through ShownText.
 * PreDisplay asks for a new layout only on a change, so displaying the same text again costs none.
 */
#include "menus/MenuTextElement.h"
#include "engine/canvas/RichLabel.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/TextLayout.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::MenuTextElement)

namespace Vel
{

engine::Label* MenuTextElement::FindLabel(const Menu& menu, const engine::SceneObject& object)
{
    engine::Label* label = nullptr;
    if (menu.useRichTextComponents) label = object.GetComponentInChildren<engine::RichLabel>(true);
    return label ? label : object.GetComponentInChildren<engine::Label>(true);
}

void MenuTextElement::FindText(const Menu& menu, const engine::Component* control)
{
    uiText = control ? FindLabel(menu, control->Owner()) : nullptr;
}

void MenuTextElement::SetText(const std::string& text) const
{
    if (uiText) uiText->text = text;
}

// --- Its texts ---

std::string MenuTextElement::FindText(int slot, int language)
{
    return AdvGame::ConvertTokens(GetLabel(slot, language), language);
}

const std::string& MenuTextElement::ShownText(int slot) const
{
    // It outlives the call, so a reference to it can be returned for a slot that has no label.
    static const std::string none;
    return slot >= 0 && slot < std::ssize(labels) ? labels[slot] : none;
}

void MenuTextElement::RecalculateSize(MenuSource source)
{
    const int language = Options::GetLanguage();
    // The labels are filled before the base class does its part, since measuring reads them.
    labels.resize(numSlots);
    for (int slot = 0; slot < numSlots; ++slot)
        labels[slot] = FindText(slot, language);
    MenuElement::RecalculateSize(source);
}

void MenuTextElement::PreDisplay(int slot, int language, bool /*isActive*/)
{
    std::string text = FindText(slot, language);
    // A slot without a label reads as empty, so an empty text there adds nothing.
    if (text == ShownText(slot)) return;

    // The slot may lie past numSlots: with 3 slots in use, slot 4 makes room for 5 labels.
    labels.resize(std::max(numSlots, slot + 1));
    labels[slot] = std::move(text);
    if (sizeType == Vel_SizeType::Automatic && parentMenu && !parentMenu->IsEngineUI()) parentMenu->RequestLayout();
}

void MenuTextElement::AutoSize()
{
    // With no text at all, which includes having no labels, the background decides the size.
    if (backgroundTexture && std::ranges::all_of(labels, &std::string::empty)) return MenuElement::AutoSize();

    engine::Vector2 size;
    for (int slot = 0; slot < numSlots; ++slot)
        size = Larger(size, MeasureSlot(slot));
    SetAbsoluteSize(size);
}

engine::Vector2 MenuTextElement::MeasureSlot(int slot)
{
    return Measure(ShownText(slot));
}

void MenuTextElement::DrawText(const engine::Rect& place, const std::string& text, engine::GuiStyle& style,
                               float zoom) const
{
    // The style belongs to the caller and keeps these changes after the call.
    style.wraps = true;
    style.anchor = engine::TextLayout::AnchorForLanguage(anchor);
    // The size is rounded down, so 15 at a zoom of 0.5 becomes 7. A zoom of 1 or more leaves it
    // alone.
    if (zoom < 1) style.size = std::floor(style.size * zoom);

    const engine::Rect shown = ZoomRect(place, zoom);
    if (textEffects == TextEffects::None) engine::gui.Label(shown, text, &style);
    else AdvGame::DrawTextEffect(shown, text, style, effectColour, style.color, outlineSize, textEffects);
}

} // namespace Vel
