/*
 * Turns resting the cursor on a hotspot or menu slot into a click. The event handlers note what is
 * hovered and start one of two countdowns, and OnFrame runs both down. When one ends, ClickHotspot
 * or ClickMenu checks that the cursor is still there before it acts. Hovering a new menu slot
 * cancels the hotspot's countdown.
 */
#include "templates/ClickByHoveringCursorExample.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/MouseState.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"

REGISTER_TYPE(Vel::ClickByHoveringCursorExample)

namespace Vel
{

void ClickByHoveringCursorExample::OnEnabled()
{
    using Self = ClickByHoveringCursorExample;
    Listen(EventManager::OnHotspotSelect, &Self::OnSelectHotspot);
    Listen(EventManager::OnHotspotDeselect, &Self::OnDeselectHotspot);
    Listen(EventManager::OnMouseOverMenu, &Self::OnMouseOverMenu);
    Listen(EventManager::OnMenuTurnOff, &Self::OnMenuTurnOff);
}

void ClickByHoveringCursorExample::OnSelectHotspot(Hotspot* hotspot)
{
    hoverHotspot = hotspot;
    hotspotHoverDuration = hoverDuration;
}

void ClickByHoveringCursorExample::OnDeselectHotspot(Hotspot* /*hotspot*/)
{
    hoverHotspot = nullptr;
    hotspotHoverDuration = 0;
}

void ClickByHoveringCursorExample::OnMouseOverMenu(Menu* menu, MenuElement* element, int slot)
{
    // Menu 2, element 5, slot 0 gives "2 5 0". The spaces keep 1 and 23 apart from 12 and 3.
    const std::string identifier =
        menu && element ? std::to_string(menu->id) + " " + std::to_string(element->ID) + " " + std::to_string(slot)
                        : std::string();
    // The new text is stored even if it is empty, so leaving a slot and coming back counts as new.
    // Repeated events for the same slot don't restart the countdown.
    const bool isNew = identifier != std::exchange(elementOverIdentifier, identifier);
    if (identifier.empty() || !isNew) return;

    hotspotHoverDuration = 0;
    menuHoverDuration = hoverDuration;
    hoverMenu = menu;
    hoverElement = element;
    hoverSlot = slot;
}

void ClickByHoveringCursorExample::OnMenuTurnOff(Menu* menu, bool /*isInstant*/)
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    const bool isStillOver = hoverHotspot && interaction && interaction->GetActiveHotspot() == hoverHotspot;
    // The cursor may have rested on the hotspot all the while the menu was open, so the countdown
    // is started again here without waiting for another selection.
    if (menu->title == "Interaction" && isStillOver) hotspotHoverDuration = hoverDuration;
}

void ClickByHoveringCursorExample::OnFrame()
{
    if (CountDown(hotspotHoverDuration)) ClickHotspot();
    if (CountDown(menuHoverDuration)) ClickMenu();
}

/// True when the time has just run out.
bool ClickByHoveringCursorExample::CountDown(float& duration)
{
    if (duration <= 0) return false;

    duration -= engine::clock.physicsStep;
    // Half a step of tolerance absorbs rounding. With a step of 0.02 and a duration of 1, the
    // click comes on frame 50 even if a tiny remainder is left, not one frame later.
    if (duration > engine::clock.physicsStep / 2) return false;

    duration = 0;
    return true;
}

void ClickByHoveringCursorExample::ClickHotspot()
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    const bool isStillOver = hoverHotspot && interaction && interaction->GetActiveHotspot() == hoverHotspot;
    if (!isStillOver) return;

    KickStarter::playerInput()->SimulateInputButton("InteractionA");
    // Forgetting the slot lets the next event for it count as new, even if it is the one that was
    // hovered before.
    elementOverIdentifier.clear();
}

void ClickByHoveringCursorExample::ClickMenu()
{
    const PlayerInput* input = KickStarter::playerInput();
    if (!hoverMenu || !hoverElement || !input) return;
    // Leaving a slot doesn't stop its countdown, so the position has to be tested now. Otherwise a
    // slot the cursor only passed over would be clicked.
    if (!hoverMenu->IsPointerOverSlot(*hoverElement, hoverSlot, input->GetInvertedMouse())) return;

    hoverElement->ProcessClick(hoverMenu, hoverSlot, MouseState::SingleClick);
    // If the cursor stays and the event comes again, a new countdown starts and the slot is
    // clicked once more.
    elementOverIdentifier.clear();
}

} // namespace Vel
