/*
 * Raises the menu and journal events. Many methods hand their arguments straight to one event;
 * others first choose between a pair of events or turn an argument into what the listeners get.
 * The request for a hotspot label is the one call here that brings an answer back to its caller.
 */
#include "events/EventManager.h"
#include "inventory/InvInstance.h"
#include "menus/MenuElement.h"

namespace Vel
{

// --- Menus ---

void EventManager::Call_OnMenuElementClick(Menu* menu, MenuElement* element, int slot, int buttonPressed)
{
    OnMenuElementClick(menu, element, slot, buttonPressed);
}

void EventManager::Call_OnMouseOverMenuElement(Menu* menu, MenuElement* element, int slot)
{
    OnMouseOverMenu(menu, element, slot);
}

// The element's own state picks the event, so the new visibility must be set before this call, and
// the element must not be null.
void EventManager::Call_OnMenuElementChangeVisibility(MenuElement* element)
{
    (element->IsVisible() ? OnMenuElementShow : OnMenuElementHide)(element);
}

void EventManager::Call_OnMenuElementShift(MenuElement* element, Vel_ShiftInventory shiftType)
{
    OnMenuElementShift(element, shiftType);
}

void EventManager::Call_OnGenerateMenus()
{
    OnGenerateMenus();
}

void EventManager::Call_OnMenuTurnOn(Menu* menu, bool isInstant)
{
    OnMenuTurnOn(menu, isInstant);
}

void EventManager::Call_OnMenuTurnOff(Menu* menu, bool isInstant)
{
    OnMenuTurnOff(menu, isInstant);
}

void EventManager::Call_OnEnableInteractionMenus(Hotspot* hotspot, InvInstance* invInstance)
{
    // Listeners get the item behind the instance, not the instance itself; an instance that isn't
    // valid reaches them as null.
    InvItem* invItem = InvInstance::IsValid(invInstance) ? invInstance->invItem.Get() : nullptr;
    OnEnableInteractionMenus(hotspot, invItem);
}

void EventManager::Call_OnModifyJournalPage(MenuJournal* journal, JournalPage* page, int index, bool wasAdded)
{
    (wasAdded ? OnJournalPageAdd : OnJournalPageRemove)(journal, page, index);
}

std::string EventManager::Call_OnRequestMenuElementHotspotLabel(Menu* menu, MenuElement* element, int slot,
                                                                int language)
{
    return OnRequestMenuElementHotspotLabel(menu, element, slot, language);
}

void EventManager::Call_OnHideSelectedElement(Menu* menu, MenuElement* element, int slot)
{
    OnHideSelectedElement(menu, element, slot);
}

} // namespace Vel
