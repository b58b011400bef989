#pragma once
#include "menus/MenuTextElement.h"

namespace Vel
{

enum class DragElementType
{
    EntireMenu,
    SingleElement
};
ENUM_NAMES(DragElementType, EntireMenu, SingleElement)

/// The handle by which the player drags a menu, or a part of one.
class MenuDrag : public MenuTextElement
{
    REFLECT(MenuDrag, MenuTextElement, label, dragType, elementName, dragRect)

public:
    std::string label = "Button";
    DragElementType dragType = DragElementType::EntireMenu;
    std::string elementName; ///< the part, in the same menu
    engine::Rect dragRect;   ///< that it can't leave; in percent of the picture, or in pixels like its own size

    MenuDrag();

    void StartDrag(Menu* menu);
    /// By so many pixels since the start. False when there is nothing to drag.
    bool DoDrag(engine::Vector2 dragVector);
    /// True when the pointer has left the handle.
    bool CheckStop(engine::Vector2 mousePosition) const;
    /// In pixels.
    engine::Rect GetDragRectRelative() const;

    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    std::string GetLabel(int /*slot*/, int language) const override { return TranslateLabel(language); }
    std::string GetLabelToTranslate() const override { return label; }

private:
    engine::Ref<Menu> menuToDrag;
    engine::Ref<MenuElement> elementToDrag;
    engine::Vector2 dragStartPosition;

    MenuElement* FindElement(const Menu& menu) const;
};

} // namespace Vel
