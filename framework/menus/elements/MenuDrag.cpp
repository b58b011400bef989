/*
 * Lets the player move a whole menu, or one element of it, by dragging this element. A single
 * click runs StartDrag, which stores the target and its starting position, and then makes this the
 * active drag element of the player input. DoDrag places the target at the stored start plus the
 * movement, and CheckStop tells when the pointer has left. StartDrag has to come first, because
 * the other two read what it stored.
 */
#include "menus/elements/MenuDrag.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"

REGISTER_TYPE(Vel::MenuDrag)

namespace Vel
{

MenuDrag::MenuDrag()
{
    slotSize = {10, 5};
    isClickable = true;
}

bool MenuDrag::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (mouseState != MouseState::SingleClick) return false;

    StartDrag(menu);
    if (PlayerInput* input = KickStarter::playerInput()) input->SetActiveDragElement(this);
    return MenuTextElement::ProcessClick(menu, slot, mouseState);
}

void MenuDrag::StartDrag(Menu* menu)
{
    menuToDrag = menu;
    if (dragType == DragElementType::EntireMenu)
    {
        dragStartPosition = menu->GetDragStart();
        return;
    }
    // When the element is missing or can't be dragged this is null, which makes both DoDrag and
    // CheckStop return false.
    elementToDrag = elementName.empty() ? nullptr : FindElement(*menu);
    if (elementToDrag) dragStartPosition = elementToDrag->GetDragStart();
}

/// None, after a warning, when it can't be dragged.
MenuElement* MenuDrag::FindElement(const Menu& menu) const
{
    MenuElement* element = menu.GetElementWithName(elementName);
    std::string fault;
    if (!element) fault = "it cannot be found on " + menu.title;
    else if (element->positionType == Vel_PositionType2::Aligned) fault = "its Position is set to Aligned";
    else if (menu.sizeType == Vel_SizeType::Automatic) fault = "its parent Menu's Size is set to Automatic";
    if (fault.empty()) return element;

    VelDebug::LogWarning("Cannot drag " + elementName + " as " + fault);
    return nullptr;
}

engine::Rect MenuDrag::GetDragRectRelative() const
{
    if (sizeType == Vel_SizeType::AbsolutePixels) return dragRect;

    // One percent of the picture in pixels: at 1920 by 1080 the unit is 19.2 by 10.8, so a
    // rectangle of 10, 10, 50, 50 becomes 192, 108, 960, 540.
    const engine::Vector2 unit = Menu::GetPictureArea().Size() / 100;
    return {dragRect.x * unit.x, dragRect.y * unit.y, dragRect.width * unit.x, dragRect.height * unit.y};
}

bool MenuDrag::DoDrag(engine::Vector2 dragVector)
{
    // The vector counts from the start of the drag, so it is added to the fixed start and not to
    // the last position, which would count earlier movement again.
    const engine::Vector2 position = dragVector + dragStartPosition;
    if (dragType == DragElementType::EntireMenu)
    {
        if (!menuToDrag || !menuToDrag->IsEnabled() || menuToDrag->IsFading()) return false;

        menuToDrag->SetDragOffset(position, GetDragRectRelative());
        return true;
    }
    if (!elementToDrag) return false;

    elementToDrag->SetDragOffset(position, GetDragRectRelative());
    return true;
}

bool MenuDrag::CheckStop(engine::Vector2 mousePosition) const
{
    const bool isDragging = menuToDrag && (dragType == DragElementType::EntireMenu || elementToDrag);
    return isDragging && !menuToDrag->IsPointerOverSlot(*this, 0, mousePosition);
}

void MenuDrag::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuTextElement::Display(style, slot, zoom, isActive);
    DrawText(relativeRect, ShownText(), style, zoom);
}

} // namespace Vel
