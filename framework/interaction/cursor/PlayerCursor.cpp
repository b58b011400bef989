/*
 * Holds the chosen verb as a position in the Cursor Manager's icon list, with negative values for
 * no verb and for a selected item, and decides whether a cursor shows. UpdateCursor settles
 * visibility first, then lets clicks and buttons go through the verbs, and draws last, unless
 * drawing belongs to the GUI pass. Changes of verb made here go through SetSelectedCursor, which
 * can drop a selected item and tells the listeners. SetHardwareCursor and SetUICursor pass a
 * picture on, and both raise the same event, which a cursor in the engine's UI can follow.
 */
#include "interaction/cursor/PlayerCursor.h"
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/MenuManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::PlayerCursor)

namespace Vel
{
namespace
{

/// Made of the engine's UI. All scenes share it.
engine::Ref<engine::SceneObject> uiCursor;

Hotspot* FindHotspot()
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    return interaction ? interaction->GetActiveHotspot() : nullptr;
}

bool IsItemSelected()
{
    return KickStarter::runtimeInventory()->SelectedItem();
}

bool IsDraggingMoveable(const CursorManager& manager)
{
    const PlayerInput* input = KickStarter::playerInput();
    return manager.hideCursorWhenDraggingMoveables && input && input->GetDragState() == DragState::Moveable;
}

} // namespace

void PlayerCursor::OnInitialiseScene()
{
    const CursorManager* manager = KickStarter::cursorManager();
    if (manager->cursorDisplay != CursorDisplay::Never && manager->allowMainCursor && !manager->pointerIcon.texture)
    {
        VelDebug::LogWarning("Main cursor has no texture - please assign one in the Cursor Manager.");
    }
    // The copy outlives its scene, so a later scene finds uiCursor set and makes no second one.
    if (manager->cursorRendering == CursorRendering::EngineUI && !uiCursor)
    {
        if (const engine::SceneObject* original = manager->uiCursorTemplate)
        {
            uiCursor = &engine::scenes.Instantiate(*original);
            uiCursor->name = original->name;
            engine::scenes.KeepAcrossLoads(*uiCursor);
        }
        else
        {
            VelDebug::LogWarning("The cursor can't be drawn by the engine's UI, because the Cursor Manager has no "
                                 "'uiCursorTemplate'.");
        }
    }
    // The first time, this goes from -10 to noVerb and so raises the event. In a later call it
    // does nothing if no verb is chosen.
    ResetSelectedCursor();
}

void PlayerCursor::OnEnabled()
{
    Listen(EventManager::OnChangeLanguage, &PlayerCursor::OnChangeLanguage);
}

void PlayerCursor::OnChangeLanguage(int language)
{
    const CursorManager* manager = KickStarter::cursorManager();

    for (const auto& icon : manager->cursorIcons)
    {
        if (icon) icon->UpdateLabel(language);
    }
}

void PlayerCursor::OnApplicationQuit()
{
    CursorManager* manager = KickStarter::cursorManager();

    for (CursorIcon* icon : {&manager->waitIcon, &manager->pointerIcon, &manager->walkIcon, &manager->mouseOverIcon})
        icon->ClearCache();
    for (const auto& icon : manager->cursorIcons)
    {
        if (icon) icon->ClearCache();
    }
}

// --- The choice ---

int PlayerCursor::GetSelectedCursorID() const
{
    const CursorManager* manager = KickStarter::cursorManager();
    // Negative values of selectedCursor go into the lookup as they are, and a null result becomes
    // -1.
    const CursorIcon* icon = RecordAt(manager->cursorIcons, selectedCursor);
    return icon ? icon->id : -1;
}

void PlayerCursor::SetSelectedCursor(int value)
{
    // Choosing the same value again neither drops an item nor raises the event.
    if (value == selectedCursor) return;

    selectedCursor = value;
    const SettingsManager* settings = KickStarter::settingsManager();
    // noVerb and the verbs are -1 and above, so they drop the item. selectedItem is -2 and passes
    // by, or choosing the item would deselect it.
    if (value >= noVerb && IsItemSelected() && settings->CanSelectItems(false))
        KickStarter::runtimeInventory()->SetNull();
    EventManager::Call_OnChangeCursorMode(selectedCursor);
}

// Drops the item before the lookup, whatever the settings say. A null icon, or one that isn't in
// the list, ends as noVerb. The loop doesn't stop at a match, so the last of several equal entries
// counts.
void PlayerCursor::SetCursor(const CursorIcon* icon)
{
    KickStarter::runtimeInventory()->SetNull();

    const CursorManager* manager = KickStarter::cursorManager();
    int position = noVerb;
    for (int index = 0; icon && index < std::ssize(manager->cursorIcons); ++index)
    {
        if (manager->cursorIcons[index].get() == icon) position = index;
    }
    SetSelectedCursor(position);
}

void PlayerCursor::SetCursorFromID(int iconID)
{
    const CursorManager* manager = KickStarter::cursorManager();
    // An unknown ID changes nothing, and a selected item stays selected. Passing null on to
    // SetCursor would clear both.
    if (!manager->GetCursorIconFromID(iconID)) return;

    SetCursor(manager->cursorIcons[manager->GetIntFromID(iconID)].get());
}

void PlayerCursor::SetSelectedCursorID(int iconID)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // The ID is stored without looking it up. UpdateChoice and the drawing read it later in place
    // of a chosen verb, so this raises no event itself.
    if (settings->interactionMethod == Vel_InteractionMethod::CustomScript) manualCursorID = iconID;
    else
        VelDebug::LogWarning(
            "The cursor ID can only be set manually if the 'Interaction method' is set to 'Custom Script'");
}

// Turns an icon's ID into its position in the list, which is what selectedCursor holds. The two
// differ as soon as IDs don't run from 0 in order.
int PlayerCursor::FindVerb(int iconID) const
{
    const CursorManager& manager = *KickStarter::cursorManager();
    return manager.GetCursorIconFromID(iconID) ? manager.GetIntFromID(iconID) : noVerb;
}

bool PlayerCursor::IsInWalkMode() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const CursorManager* manager = KickStarter::cursorManager();
    const bool hasWalkVerb = manager->syncWalkCursorWithInteraction && settings->ChoosesVerbFirst();
    // No verb counts as walking. The walk verb counts too, but only where verbs are chosen first
    // and the manager ties the two together.
    return selectedCursor == noVerb || (hasWalkVerb && GetSelectedCursorID() == manager->walkCursor_ID);
}

bool PlayerCursor::ContextCycleExamine() const
{
    const Hotspot* hotspot = FindHotspot();
    const bool canUse = hotspot && hotspot->HasContextUse();
    const bool canExamine = hotspot && hotspot->HasContextLook();
    // The player's switch matters only when both actions or neither are there. A hotspot that can
    // just be examined gives true and one that can just be used gives false, whatever the switch
    // says.
    return canUse == canExamine ? contextCycleExamine : canExamine;
}

// --- The frame ---

void PlayerCursor::UpdateCursor()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const CursorManager* manager = KickStarter::cursorManager();
    // canShowHardwareCursor still holds what the last drawing left there, because the GUI pass
    // draws after this.
    if (manager->cursorRendering == CursorRendering::Software) SetCursorVisibility(IsSystemPointerShown());
    // Must come before DrawCursor, which reads showCursor through IsOnScreen.
    showCursor = IsCursorShown();

    UpdateCycling(*settings, *manager);
    if (manager->cursorRendering == CursorRendering::Software) return; // drawn in the GUI pass

    if (manager->cursorRendering == CursorRendering::Hardware) SetCursorVisibility(showCursor);
    DrawCursor();
}

bool PlayerCursor::IsSystemPointerShown() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const CursorManager* manager = KickStarter::cursorManager();

    const bool hasMainCursor = manager->allowMainCursor && manager->pointerIcon.texture;
    const bool isItemShown = IsItemSelected() && manager->DoesItemChangeCursor();
    // The system's pointer fills in only where the framework draws nothing itself. A main cursor
    // with a texture, or an item that replaces the cursor, would otherwise appear together with
    // it.
    return canShowHardwareCursor && !IsDraggingMoveable(*manager) && !hasMainCursor && !isItemShown &&
           settings->inputMethod == InputMethod::MouseAndKeyboard &&
           KickStarter::stateHandler()->gameState() != GameState::Cutscene;
}

bool PlayerCursor::IsCursorShown() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* stateHandler = KickStarter::stateHandler();
    if (forceOffCursor) return false;

    const CursorManager* manager = KickStarter::cursorManager();
    const MenuManager* menus = KickStarter::menuManager();
    const GameState state = stateHandler->gameState();
    // The wait icon is the only cursor of a cutscene, so without its texture nothing shows.
    if (state == GameState::Cutscene) return manager->waitIcon.texture;
    if (settings->inputMethod != InputMethod::TouchScreen)
    {
        // Keys may go through the menus instead.
        if (state == GameState::Paused) return !menus->keyboardControlWhenPaused;
        if (state == GameState::DialogOptions) return !menus->keyboardControlWhenDialogOptions;
    }
    // Only touch screens get here while paused, since the other input methods have returned above.
    // With CursorDisplay::Never, the last line then gives false.
    if (state == GameState::Paused && manager->cursorDisplay != CursorDisplay::Never) return true;
    return !IsDraggingMoveable(*manager) && state != GameState::Paused;
}

// --- Going through the verbs ---

void PlayerCursor::UpdateCycling(const SettingsManager& settings, const CursorManager& manager)
{
    PlayerInput* input = KickStarter::playerInput();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!input || !interaction) return;

    const StateHandler& stateHandler = *KickStarter::stateHandler();
    const bool isContextSensitive = settings.IsContextSensitive();
    // Pausing leaves the verbs alone unless they also apply to items on a menu, which takes
    // context-sensitive interactions or several interactions for each item.
    const bool canCycleWhenPaused =
        manager.allowCursorCyclingWhenPaused &&
        (isContextSensitive || settings.InventoryInteractions() == InventoryInteractions::Multiple);
    if (!stateHandler.IsInGameplay() && !(canCycleWhenPaused && stateHandler.IsPaused())) return;

    const bool isSecondClick = input->GetMouseState(true) == MouseState::RightClick;
    switch (settings.interactionMethod)
    {
    case Vel_InteractionMethod::ChooseHotspotThenInteraction:
        if (!settings.GoesThroughCursors()) return;

        if (isSecondClick || input->InputGetButtonDown("CycleCursors")) interaction->SetNextInteraction();
        else if (input->InputGetButtonDown("CycleCursorsBack")) interaction->SetPreviousInteraction();
        return;

    case Vel_InteractionMethod::ChooseInteractionThenHotspot:
        // The second button goes through the verbs only if the manager allows it, while the
        // CycleCursors button does so regardless. If both directions are pressed in one frame,
        // forward wins.
        if ((isSecondClick && manager.cycleCursors) || input->InputGetButtonDown("CycleCursors")) CycleCursors();
        else if (input->InputGetButtonDown("CycleCursorsBack")) CycleCursorsBack();
        return;

    case Vel_InteractionMethod::ContextSensitive:
    {
        if (!isSecondClick || manager.lookUseCursorAction != LookUseCursorAction::RightClickCyclesModes) return;

        const Hotspot* hotspot = interaction->GetActiveHotspot();
        const InvInstance* item = KickStarter::runtimeInventory()->hoverInstance.get();
        // A hotspot decides alone, even with an item under the pointer. For an item, having
        // something to examine is enough, but not while another is selected.
        const bool hasBoth = hotspot ? hotspot->HasContextUse() && hotspot->HasContextLook()
                                     : InvInstance::IsValid(item) && item->invItem->lookActionList && !IsItemSelected();
        if (!hasBoth) return;

        input->ResetMouseClick();
        contextCycleExamine = !contextCycleExamine;
        return;
    }
    case Vel_InteractionMethod::CustomScript: return;
    }
}

// True only if an item is selected afterwards. The click is then reset, so that the one that
// brought the item back isn't left to act on it.
bool PlayerCursor::ReselectItem()
{
    if (!KickStarter::settingsManager()->cycleInventoryCursors) return false;

    KickStarter::runtimeInventory()->ReselectLastItem();
    if (!IsItemSelected()) return false;

    KickStarter::playerInput()->ResetMouseClick();
    return true;
}

void PlayerCursor::CycleCursors()
{
    const Hotspot* hotspot = FindHotspot();
    if (hotspot && hotspot->IsSingleInteraction()) return;

    const auto& verbs = KickStarter::cursorManager()->cursorIcons;
    // With three verbs, the steps are none, 0, 1, 2, the item if it belongs to the cycle, and none
    // again. noVerb gives 0 and verb 1 gives 2. From the item, the search starts at 3, past the
    // end, and falls through to the reset. The larger of the two also lifts the starting value of
    // -10 to 0.
    const int next =
        selectedCursor == selectedItem ? static_cast<int>(std::ssize(verbs)) : std::max(selectedCursor, noVerb) + 1;
    for (int index = next; index < std::ssize(verbs); ++index)
    {
        if (verbs[index] && !verbs[index]->dontCycle) return SetSelectedCursor(index);
    }
    // If the item comes back, selectedCursor keeps the old verb for now, and UpdateChoice later
    // turns it into selectedItem.
    if (selectedCursor < 0 || !ReselectItem()) ResetSelectedCursor();
}

void PlayerCursor::CycleCursorsBack()
{
    const Hotspot* hotspot = FindHotspot();
    if (hotspot && hotspot->IsSingleInteraction()) return;
    // The item lies before none when going back. This call can't deselect it, because selectedItem
    // is below noVerb.
    if (selectedCursor == noVerb && ReselectItem()) return SetSelectedCursor(selectedItem);

    const auto& verbs = KickStarter::cursorManager()->cursorIcons;
    // From the item or from none, the search starts behind the last verb. With three verbs, start
    // is 3 and index 2 is tried first. From verb 0 nothing is left to try, so the reset follows.
    const int start = selectedCursor < 0 ? static_cast<int>(std::ssize(verbs)) : selectedCursor;
    for (int index = start - 1; index >= 0; --index)
    {
        if (verbs[index] && !verbs[index]->dontCycle) return SetSelectedCursor(index);
    }
    ResetSelectedCursor();
}

// --- How it shows ---

void PlayerCursor::SetCursorVisibility(bool state)
{
    engine::input.ShowPointer(state);
}

void PlayerCursor::SetHardwareCursor(engine::Texture* texture, engine::Vector2 clickOffset)
{
    // The system gets the click point in pixels, but listeners get the offset as it came in.
    // Without a texture there is nothing to measure, so the point is zero.
    engine::input.SetPointerPicture(texture, texture ? GetHotPoint(*texture, clickOffset) : engine::Vector2());
    EventManager::Call_OnSetHardwareCursor(texture, clickOffset);
}

engine::Vector2 PlayerCursor::GetHotPoint(const engine::Texture& texture, engine::Vector2 clickOffset)
{
    const auto find = [](float offset, int length)
    {
        const auto last = static_cast<float>(std::max(length - 1, 0)); // the system takes no point outside
        // The offset is a fraction of the picture, counted from its middle. With 32 pixels, 0
        // gives 16, -0.5 gives 0, and 0.5 gives 32, which is cut to 31. An empty picture gives 0.
        return std::clamp((0.5f + offset) * static_cast<float>(length), 0.0f, last);
    };
    return {find(clickOffset.x, texture.GetWidth()), find(clickOffset.y, texture.GetHeight())};
}

void PlayerCursor::SetUICursor(engine::Texture* texture, engine::Vector2 clickOffset)
{
    // The system's pointer would otherwise lie on top of the cursor that the listeners draw.
    SetCursorVisibility(false);
    EventManager::Call_OnSetHardwareCursor(texture, clickOffset);
}

engine::Texture* PlayerCursor::GetCurrentCursorTexture() const
{
    return currentCursorTexture;
}

} // namespace Vel
