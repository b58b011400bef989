/*
 * Passes what an option in the open list hears on to its dropdown, and scrolls the selected option
 * into view when it lies in a scroll area.
 */
#include "engine/canvas/DropdownItem.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::DropdownItem)

namespace engine
{

void DropdownItem::OnSelect()
{
    auto* area = Owner().GetComponentInParents<ScrollArea>();
    if (auto* rect = GetComponent<RectTransform>(); area && rect) area->ScrollTo(*rect);
}

void DropdownItem::OnSubmit()
{
    if (dropdown && CanBeUsed()) dropdown->Choose(option);
}

void DropdownItem::OnCancel()
{
    if (dropdown) dropdown->Close();
}

} // namespace engine
