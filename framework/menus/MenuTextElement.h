#pragma once
#include "engine/graphics/TextStyle.h"
#include "menus/MenuElement.h"
#include "scripting/TextEffects.h"
#include "speech/ITranslatable.h"

namespace engine
{
class Label;
}

namespace Vel
{

/// An element that shows texts.
class MenuTextElement : public MenuElement, public ITranslatable
{
    REFLECT(MenuTextElement, MenuElement, anchor, textEffects, outlineSize, effectColour)

public:
    // Where the framework draws it
    engine::TextAnchor anchor = engine::TextAnchor::Center;
    TextEffects textEffects = TextEffects::None;
    float outlineSize = 2;
    engine::Color effectColour = engine::Color::Black;

    /// The first one on the object or below it, a rich one where the menu asks for it and there is one.
    static engine::Label* FindLabel(const Menu& menu, const engine::SceneObject& object);

    // Translations
    std::string GetTranslatableString(int /*index*/) const override { return GetLabelToTranslate(); }
    int GetTranslationID(int /*index*/) const override { return lineID; }

protected:
    engine::Ref<engine::Label> uiText; ///< on the canvas; a rich one where the menu asks for it and there is one

    /// On the control or below it. An element that is a text itself takes `LinkUIElement<engine::Label>`.
    void FindText(const Menu& menu, const engine::Component* control);
    void SetText(const std::string& text) const;

    /// In the GUI pass, in this place of the menu.
    void DrawText(const engine::Rect& place, const std::string& text, engine::GuiStyle& style, float zoom) const;
};

} // namespace Vel
