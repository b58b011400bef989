/*
 * Links a list element's slots to canvas buttons, scrolls through the entries and notices when a
 * slot is out of date. PreDisplay records in shownEntries which entry each slot shows, and
 * IsAsShown later compares that record with what FindEntry gives now. The state they share is
 * offset, the number of entries scrolled past: unless a kind of list overrides it, slot 2 at
 * offset 3 stands for entry 5.
 */
#include "menus/MenuListElement.h"
#include "engine/canvas/Button.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"

REGISTER_TYPE(Vel::MenuListElement)

namespace Vel
{

void MenuListElement::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    for (int slot = 0; slot < std::ssize(uiSlots); ++slot)
    {
        UISlot& uiSlot = uiSlots[slot];
        uiSlot.LinkUIElements(*menu, canvas, linkUIGraphic, GetEmptySlotTexture());
        if (addEventListeners) CreateUIEvent(uiSlot.uiButton, menu, GetUIPointerState(), slot);
        if (uiSlot.uiButton) CreateHoverSoundHandler(uiSlot.uiButton, menu, slot);
    }
}

// --- Scrolling ---

bool MenuListElement::CanBeShifted(Vel_ShiftInventory shiftType) const
{
    if (numSlots == 0) return false;
    // Going back needs entries before the first slot, going on needs some after the last. With 12
    // entries and maxSlots at 5, offset 6 can still move on (11 < 12), while offset 7 is the end.
    return shiftType == Vel_ShiftInventory::ShiftPrevious ? offset > 0 : offset + maxSlots < MaxSlotsForOffset();
}

void MenuListElement::Shift(Vel_ShiftInventory shiftType, int amount)
{
    // With fewer slots in use than maxSlots, the offset is left alone.
    if (IsVisible() && numSlots >= maxSlots)
        MenuElement::Shift(shiftType, maxSlots, MaxSlotsForOffset(), amount, false);
}

void MenuListElement::RecalculateSize(MenuSource source)
{
    if (!IsVisible()) HideAllUISlots();
    MenuTextElement::RecalculateSize(source);
}

// --- What the slots show ---

void MenuListElement::PreDisplay(int slot, int language, bool isActive)
{
    MenuTextElement::PreDisplay(slot, language, isActive);
    // The resize keeps what the other slots have recorded. The slot has to be below numSlots.
    shownEntries.resize(numSlots);
    shownEntries[slot] = FindEntry(slot);

    // Slot 0 settles which slots are visible for the whole list, so the others only bring their
    // texts.
    if (slot == 0) ShowUISlots(numSlots);
    UISlot* uiSlot = GetUISlot(slot);
    if (uiSlot && ShowsText()) uiSlot->SetText(ShownText(slot));
}

std::string MenuListElement::FindText(int slot, int language)
{
    return ShowsText() ? GetLabel(slot, language) : std::string();
}

ElementSource MenuListElement::FindSource() const
{
    ElementSource source = MenuTextElement::FindSource();
    // Scrolling changes what the slots show though the list stays the same, so the offset counts
    // as part of the source.
    source.Add(offset);
    return source;
}

bool MenuListElement::IsAsShown(int slot) const
{
    // A slot that has not been through PreDisplay yet has no record and counts as changed.
    return slot < numSlots && slot < std::ssize(shownEntries) && shownEntries[slot] == FindEntry(slot);
}

void MenuListElement::AutoSize()
{
    // Entry 0 lies at slot -offset. With 10 entries, offset 3 and 5 slots, count is 10 and the
    // loop runs from slot -3 to 6.
    const int count = std::max(MaxSlotsForOffset(), offset + numSlots);
    // An empty list still takes the room of its empty slot's picture.
    engine::Vector2 size = count == 0 ? Measure(GetEmptySlotTexture()) : engine::Vector2();
    for (int slot = -offset; slot < count - offset; ++slot)
        size = Larger(size, MeasureSlot(slot));
    SetAbsoluteSize(size);
}

engine::Vector2 MenuListElement::MeasureSlot(int slot)
{
    const std::string text = FindText(slot, Options::GetLanguage());
    const engine::Vector2 picture = Measure(FindPicture(slot));
    return text.empty() ? picture : Larger(picture, Measure(text));
}

// --- On the canvas ---

const UISlot* MenuListElement::GetUISlot(int slot) const
{
    return slot >= 0 && slot < std::ssize(uiSlots) ? &uiSlots[slot] : nullptr;
}

UISlot* MenuListElement::GetUISlot(int slot)
{
    // The cast only takes away the const that as_const added, as this method runs on an element
    // that may be changed.
    return const_cast<UISlot*>(std::as_const(*this).GetUISlot(slot));
}

engine::Component* MenuListElement::GetUIElement(int slot) const
{
    const UISlot* uiSlot = GetUISlot(slot);
    return uiSlot ? uiSlot->uiButton.Get() : nullptr;
}

int MenuListElement::GetSlotIndex(const engine::SceneObject* object) const
{
    const auto found = std::ranges::find_if(uiSlots, [&](const UISlot& uiSlot)
                                            { return uiSlot.uiButton && &uiSlot.uiButton->Owner() == object; });
    return found == uiSlots.end() ? -1 : static_cast<int>(found - uiSlots.begin());
}

bool MenuListElement::ReferencesObjectOrID(const engine::SceneObject* object, int id) const
{
    // An id of 0 matches no slot, so then the object alone decides.
    return GetSlotIndex(object) >= 0 ||
           (id != 0 && std::ranges::find(uiSlots, id, &UISlot::uiButtonID) != uiSlots.end());
}

void MenuListElement::SetUIInteractableState(bool state)
{
    for (const UISlot& uiSlot : uiSlots)
    {
        if (uiSlot.uiButton) uiSlot.uiButton->isInteractable = state;
    }
}

void MenuListElement::OnHideSelected(int slot)
{
    EventManager::Call_OnHideSelectedElement(parentMenu.Get(), this, slot);
}

} // namespace Vel
