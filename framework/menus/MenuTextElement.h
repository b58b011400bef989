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

    /// Finds its texts anew.
    void RecalculateSize(MenuSource source) override;
    /// Finds the slot's text, and asks for room when it has changed.
    void PreDisplay(int slot, int language, bool isActive) override;

    // Translations
    std::string GetTranslatableString(int /*index*/) const override { return GetLabelToTranslate(); }
    int GetTranslationID(int /*index*/) const override { return lineID; }

protected:
    std::vector<std::string> labels;   ///< by slot, as they show
    engine::Ref<engine::Label> uiText; ///< on the canvas; a rich one where the menu asks for it and there is one

    /// On the control or below it. An element that is a text itself takes `LinkUIElement<engine::Label>`.
    void FindText(const Menu& menu, const engine::Component* control);
    void SetText(const std::string& text) const;

    /// What the slot says now.
    virtual std::string FindText(int slot, int language);
    const std::string& ShownText(int slot = 0) const;
    /// To the slot that needs the most room.
    void AutoSize() override;
    virtual engine::Vector2 MeasureSlot(int slot);
    static engine::Vector2 Larger(engine::Vector2 a, engine::Vector2 b)
    {
        return {std::max(a.x, b.x), std::max(a.y, b.y)};
    }

    /// In the GUI pass, in this place of the menu.
    void DrawText(const engine::Rect& place, const std::string& text, engine::GuiStyle& style, float zoom) const;
};

} // namespace Vel
