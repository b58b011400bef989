#include "menus/MenuTextElement.h"
#include "engine/canvas/RichLabel.h"
#include "engine/graphics/Font.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "menus/Menu.h"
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

void MenuTextElement::DrawText(const engine::Rect& place, const std::string& text, engine::GuiStyle& style,
                               float zoom) const
{
    style.wraps = true;
    style.anchor = anchor;
    if (zoom < 1) style.size = std::floor(style.size * zoom);

    const engine::Rect shown = ZoomRect(place, zoom);
    if (textEffects == TextEffects::None) engine::gui.Label(shown, text, &style);
    else AdvGame::DrawTextEffect(shown, text, style, effectColour, style.color, outlineSize, textEffects);
}

} // namespace Vel
