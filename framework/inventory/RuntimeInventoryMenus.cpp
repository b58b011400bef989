/*
 * Covers the menu side of the inventory: the stack under the cursor, clicks in inventory boxes,
 * the highlight and the count beside the cursor. A click is either handed to the box or settled
 * here against the item or hotspot that the menu was opened for. The highlight has no update of
 * its own: drawing asks GetHighlight for the strength, and that moves the pulse on, at most once a
 * frame. The count is drawn from the selection that SelectItem and SetNull maintain.
 */
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/HotspotUse.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/HighlightType.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/PlayerMenus.h"
#include "scripting/AdvGame.h"

namespace Vel
{

// --- Under the cursor ---

void RuntimeInventory::ShowInteractions(std::shared_ptr<InvInstance> invInstance)
{
    // Stored before the menus are enabled, and passed on from the member, since the parameter is
    // empty after the move.
    hoverInstance = std::move(invInstance);
    if (KickStarter::settingsManager()->SeeInteractions() != SeeInteractions::ViaScriptOnly)
        KickStarter::playerMenus()->EnableInteractionMenus(hoverInstance.get());
}

void RuntimeInventory::SetHoverItem(std::shared_ptr<InvInstance> invInstance, const MenuInventoryBox* menuInventoryBox)
{
    hoverInstance = std::move(invInstance);
    // Without a box the hovered stack changes, but the label setting stays as it was.
    if (!menuInventoryBox) return;

    if (menuInventoryBox->displayType != ConversationDisplayType::IconOnly)
        showHoverLabel = menuInventoryBox->updateHotspotLabelWhenHover;
    else showHoverLabel = menuInventoryBox->inventoryBoxType != Vel_InventoryBoxType::Container || !SelectedItem();
}

void RuntimeInventory::SetHoverItem(std::shared_ptr<InvInstance> invInstance, const MenuCrafting* menuCrafting)
{
    hoverInstance = std::move(invInstance);
    // Only a crafting element that shows nothing but icons turns the label on; other display types
    // turn it off.
    if (menuCrafting) showHoverLabel = menuCrafting->displayType == ConversationDisplayType::IconOnly;
}

// --- Clicks ---

bool RuntimeInventory::ProcessInventoryBoxClick(Menu* menu, MenuInventoryBox* inventoryBox, int slot,
                                                MouseState mouseState)
{
    if (!menu || !inventoryBox) return false;

    switch (inventoryBox->inventoryBoxType)
    {
    case Vel_InventoryBoxType::Default:
    case Vel_InventoryBoxType::DisplayLastSelected:
    {
        // The box says whether the click had a result; the menu is recalculated either way.
        const bool isHandled = inventoryBox->HandleDefaultClick(mouseState, slot);
        menu->Recalculate();
        return isHandled;
    }
    case Vel_InventoryBoxType::Container:
    {
        const bool isHandled = inventoryBox->ClickContainer(mouseState, slot);
        menu->Recalculate();
        return isHandled;
    }
    case Vel_InventoryBoxType::HotspotBased: break;
    // Types without a case here count as handled.
    default: return true;
    }

    // Letting go of the button does nothing in these boxes, yet counts as handled.
    if (mouseState == MouseState::LetGo) return true;

    const auto clicked = inventoryBox->GetInstance(slot);
    // An item that the menu was opened for comes before a hotspot, so forHotspot is only looked at
    // without a valid one.
    if (InvInstance::IsValid(menu->forInvInstance.get()))
    {
        menu->forInvInstance->Combine(clicked.get(), true);
        if (PlayerInput* input = KickStarter::playerInput()) input->ResetMouseClick();
    }
    else if (!menu->forHotspot)
    {
        VelDebug::LogWarning("Cannot handle inventory click since there is no active Hotspot.");
    }
    else if (InvInstance::IsValid(clicked.get()) && HotspotUse::IsOffered(*menu->forHotspot))
    {
        // The menu is turned off before the interaction starts. The next line reads forHotspot
        // again, so TurnOff has to leave it set.
        menu->TurnOff(true);
        KickStarter::playerInteraction()->UseInventoryOnHotspot(menu->forHotspot, clicked, true);
        if (PlayerCursor* cursor = KickStarter::playerCursor()) cursor->ResetSelectedCursor();
    }
    // Reached even when the slot was empty or the hotspot offers no use, so false never comes from
    // this part.
    return true;
}

// --- Highlight ---

void RuntimeInventory::HighlightItem(std::shared_ptr<InvInstance> invInstance, HighlightType highlightType)
{
    // The same stack keeps its strength, so Disable at 0.6 fades from 0.6. Another stack starts
    // from 0, and Disable then ends at the next update.
    if (invInstance != highlightInstance) pulse = 0;
    highlightInstance = std::move(invInstance);
    if (!InvInstance::IsValid(highlightInstance.get())) return;

    pulseDirection = highlightType == HighlightType::Disable ? -1 : 1;
    switch (highlightType)
    {
    case HighlightType::Enable:
    case HighlightType::Disable: highlightState = HighlightState::Normal; break;
    // Rises to 1, falls back to 0 and is then switched off.
    case HighlightType::PulseOnce:
        highlightState = HighlightState::Flash;
        pulse = 0;
        break;
    case HighlightType::PulseContinually:
        highlightState = HighlightState::Pulse;
        pulse = 0;
        break;
    }
    EventManager::Call_OnInventoryHighlight(highlightInstance.get(), highlightType);
}

void RuntimeInventory::HighlightItem(int id, HighlightType highlightType)
{
    HighlightItem(GetInstance(id), highlightType);
}

void RuntimeInventory::HighlightItemOnInstant(int id)
{
    highlightInstance = GetInstance(id);
    // With this state UpdateHighlight returns at once, so the strength stays at 1. No highlight
    // event is raised here.
    highlightState = HighlightState::None;
    pulse = 1;
}

void RuntimeInventory::HighlightItemOffInstant()
{
    highlightInstance = nullptr;
    highlightState = HighlightState::None;
    pulse = 0;
}

void RuntimeInventory::UpdateHighlight()
{
    // Several menus can ask in one frame; without the frame test the pulse would run faster with
    // each of them.
    if (highlightState == HighlightState::None || highlightFrame == engine::clock.GetFrameCount()) return;

    highlightFrame = engine::clock.GetFrameCount();
    const float speed = KickStarter::settingsManager()->inventoryPulseSpeed;
    // With a speed of 2 and a frame of 0.05 seconds a step is 0.1, so 0.95 is cut off at 1 instead
    // of reaching 1.05.
    pulse = engine::Clamp01(pulse + static_cast<float>(pulseDirection) * speed * engine::clock.GetFrameTime());
    // The direction is tested too, or a Disable that starts at 1 would stop at full strength if
    // the first frame took no time.
    if (pulse >= 1 && pulseDirection > 0)
    {
        // A normal highlight stops moving here and stays at 1 until it is disabled.
        if (highlightState == HighlightState::Normal) highlightState = HighlightState::None;
        else pulseDirection = -1;
    }
    else if (pulse <= 0 && pulseDirection < 0)
    {
        // Only the continual pulse turns round; a single pulse and a Disable end here.
        if (highlightState == HighlightState::Pulse) pulseDirection = 1;
        else HighlightItemOffInstant();
    }
}

float RuntimeInventory::GetHighlight(const InvInstance& invInstance)
{
    // Compares addresses, so another stack of the same item isn't highlighted. The pulse stands
    // still while the highlighted stack isn't asked for.
    if (highlightInstance.get() != &invInstance || !invInstance.ActiveTex()) return 0;

    UpdateHighlight();
    return pulse;
}

void RuntimeInventory::DrawHighlighted(const engine::Rect& place)
{
    // GetHighlight can end the highlight and clear highlightInstance, so this copy keeps the stack
    // alive for the drawing below.
    const auto item = highlightInstance;
    if (!InvInstance::IsValid(item.get()) || !item->ActiveTex()) return;

    const float strength = GetHighlight(*item);
    // At full strength the active picture is drawn alone.
    if (strength < 1) engine::gui.DrawTexture(place, item->Tex());

    const engine::Color color = engine::gui.color;
    // Multiplied rather than set, so that a menu that is fading stays so: 0.8 at half strength
    // gives 0.4. The old colour is put back afterwards.
    engine::gui.color.a *= strength;
    engine::gui.DrawTexture(place, item->ActiveTex());
    engine::gui.color = color;
}

// --- The count beside the cursor ---

std::string RuntimeInventory::GetInventoryCountText() const
{
    if (!SelectedItem()) return {};

    // Text from the event comes before the number; an empty answer falls through to the count.
    const std::string text = EventManager::Call_OnRequestInventoryCountText(selectedInstance.get(), true);
    if (!text.empty()) return text;

    const int count = selectedInstance->TransferCount();
    // A single item shows no number: 1 gives an empty text, 3 gives "3".
    return count >= 2 ? std::to_string(count) : std::string();
}

void RuntimeInventory::DrawSelectedInventoryCount()
{
    const CursorManager* cursor = KickStarter::cursorManager();
    const PlayerInput* input = KickStarter::playerInput();
    // A display size of 0 or less turns the count off.
    if (!input || cursor->displayCountSize <= 0 || !SelectedItem()) return;

    const std::string text = GetInventoryCountText();
    if (text.empty()) return;

    const engine::Rect place = AdvGame::GUIBox(input->GetMousePosition(), cursor->inventoryCursorSize);
    engine::GuiStyle style = cursor->GetDisplayCountStyle();
    if (cursor->displayCountTextEffects == TextEffects::None) engine::gui.Label(place, text, &style);
    else
        AdvGame::DrawTextEffect(place, text, style, engine::Color::Black, style.color, 2,
                                cursor->displayCountTextEffects);
}

} // namespace Vel
