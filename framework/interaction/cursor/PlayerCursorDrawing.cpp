// What the next click does, and what the cursor looks like
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/PlayerMovement.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelScreen.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include <utility>

namespace Vel
{

using Method = Vel_InteractionMethod;

/// All that decides what the next click does, and what the cursor looks like.
struct PlayerCursor::View
{
    // Nothing is checked for null here, so whoever makes a View must first know that input and
    // interaction exist, as UpdateChoice and DrawCursor do. The fields are set from top to bottom,
    // and the later ones need the interaction and inventory above them. A View holds for one call:
    // it keeps plain pointers to items that the inventory owns.
    CursorManager& manager = *KickStarter::cursorManager();
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput& input = *KickStarter::playerInput();
    PlayerInteraction& interaction = *KickStarter::playerInteraction();
    const PlayerMenus& menus = *KickStarter::playerMenus();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    GameState state = KickStarter::stateHandler()->gameState();
    bool isInGameplay = KickStarter::stateHandler()->IsInGameplay();

    // Under the cursor, or none
    const Hotspot* hotspot = interaction.GetActiveHotspot();
    InvInstance* hoverItem = ValidOrNone(inventory.hoverInstance);
    InvInstance* item = ValidOrNone(inventory.selectedInstance); ///< selected

    static InvInstance* ValidOrNone(const std::shared_ptr<InvInstance>& instance)
    {
        return InvInstance::IsValid(instance.get()) ? instance.get() : nullptr;
    }

    bool IsCyclingCursor() const { return settings.GoesThroughCursors(); }
    bool HasMultipleItemVerbs() const { return settings.InventoryInteractions() == InventoryInteractions::Multiple; }
    bool CanUse() const { return hotspot && isInGameplay && hotspot->HasContextUse(); }
    bool CanExamine() const { return hotspot && isInGameplay && hotspot->HasContextLook(); }
    /// A verb that was chosen first waits for better times.
    bool KeepsVerb() const
    {
        // While paused, a verb is of use only for items on a menu, and only if it can be cycled.
        // In a conversation none is kept.
        if (state == GameState::Paused) return manager.cycleCursors && HasMultipleItemVerbs();
        return state != GameState::DialogOptions;
    }
    bool IsWaiting() const { return state == GameState::Cutscene && manager.waitIcon.texture; }
    bool IsDraggingCamera() const
    {
        const MainCamera* camera = KickStarter::mainCamera();
        const _Camera* attached = camera ? camera->attachedCamera() : nullptr;
        if (state != GameState::Normal || !attached || !attached->isDragControlled || !manager.cameraDragIcon.texture)
            return false;

        const DragState drag = input.GetDragState();
        // A held button already counts before the input calls it a drag, so the icon appears at
        // once. Over a hotspot it doesn't, as the press may be meant for that.
        const bool isPressed = drag == DragState::None && input.GetMouseState() == MouseState::HeldDown && !hotspot;
        return drag == DragState::_Camera || isPressed;
    }
    /// There is something that the selected item can be used on.
    bool CanUseItemHere() const
    {
        // Needs a selected item, unless activeWhenUnhandled settles the answer first.
        return settings.activeWhenUnhandled || (hotspot && hotspot->HasInventoryInteraction(item->invItem)) ||
               (hoverItem && hoverItem->invItem->DoesHaveInventoryInteraction(item->invItem));
    }
};

bool PlayerCursor::IsOnScreen() const
{
    // Locking alone doesn't take the cursor away; the settings must ask for it too. The input is
    // read unchecked, so callers test it before they call this.
    const bool isLockedAway =
        KickStarter::playerInput()->IsCursorLocked() && KickStarter::settingsManager()->hideLockedCursor;
    return showCursor && !isLockedAway;
}

// --- What the next click does ---

void PlayerCursor::UpdateChoice()
{
    if (!KickStarter::playerInput() || !KickStarter::playerInteraction() || !IsOnScreen()) return;

    // Choose writes selectedCursor directly, so following the pointer never deselects the item as
    // SetSelectedCursor would. It may also write twice, and comparing the two ends raises the
    // event once at most.
    const int previousCursor = selectedCursor;
    Choose({});
    if (selectedCursor != previousCursor) EventManager::Call_OnChangeCursorMode(selectedCursor);
}

void PlayerCursor::Choose(const View& view)
{
    const bool canGoOn = !view.IsWaiting() && !view.IsDraggingCamera();
    if (view.item)
    {
        // A selected item goes before any interaction method, even that of scripts.
        selectedCursor = selectedItem;
        // Where items belong to the cycle, moving off everything while an interaction is still
        // picked ends the item's turn as well. It stays while the game waits or the camera is
        // dragged.
        const bool isLeavingItem = view.IsCyclingCursor() && view.settings.cycleInventoryCursors && !view.hotspot &&
                                   !view.hoverItem && view.interaction.InteractionIndex() >= 0;
        if (!isLeavingItem || !canGoOn) return;

        view.interaction.ResetInteractionIndex();
        // selectedCursor remains selectedItem until the next UpdateChoice, which finds no item and
        // chooses anew. The View's item is out of date from here on, so return at once.
        view.inventory.SetNull();
        return;
    }
    switch (view.settings.interactionMethod)
    {
    case Method::CustomScript: return ChooseCycled(manualCursorID);

    case Method::ChooseInteractionThenHotspot:
        // The verb is the player's own choice and normally stays. selectedItem can be left over
        // from an item that is gone, and would then stand for nothing.
        if (!view.KeepsVerb() || selectedCursor == selectedItem) selectedCursor = noVerb;
        return;

    case Method::ContextSensitive:
        // The icons for the item are drawn from the item itself, so the choice stays as it was.
        if (view.manager.allowInteractionCursorForInventory && view.hoverItem) return;

        if (view.CanUse()) selectedCursor = FindVerb(view.hotspot->GetFirstUseIcon());
        else selectedCursor = view.CanExamine() ? 0 : noVerb;
        return;

    case Method::ChooseHotspotThenInteraction:
        // Without cycling, a usable hotspot always gives position 0. With cycling, the interaction
        // picked at the moment has the last word, even over the noVerb set here.
        if (!view.CanUse()) selectedCursor = noVerb;
        else if (!view.IsCyclingCursor()) selectedCursor = 0;
        if (view.IsCyclingCursor() && canGoOn) ChooseCycled(view.interaction.GetActiveUseButtonIconID());
        return;
    }
}

void PlayerCursor::ChooseCycled(int iconID)
{
    // Takes an ID and stores a position. -1 means none, an unknown ID becomes none through
    // FindVerb, and anything lower leaves the choice as it is.
    if (iconID >= 0) selectedCursor = FindVerb(iconID);
    else if (iconID == -1) selectedCursor = noVerb;
}

// --- What it looks like ---

void PlayerCursor::DrawCursor()
{
    if (!KickStarter::playerInput() || !KickStarter::playerInteraction()) return;

    // The GUI pass also runs for each event, but the cursor moves on once in a frame.
    const bool isInGuiPass = KickStarter::cursorManager()->cursorRendering == CursorRendering::Software;
    if (isInGuiPass && engine::gui.GetEvent().kind != engine::GuiEventKind::Paint) return;
    if (!IsOnScreen()) return DrawHidden();

    isDrawingHiddenCursor = false;
    // Starts out true, and the drawing methods turn it off where they take over the cursor. With
    // software rendering, the next UpdateCursor reads the result.
    canShowHardwareCursor = true;
    hasPicture = false;
    // The depth is shared with everything else in the GUI, so it is put back right after drawing.
    const int previousDepth = std::exchange(engine::gui.depth, -1);
    DrawVisible({});
    engine::gui.depth = previousDepth;
    if (!isInGuiPass && !hasPicture) ShowPicture(nullptr, {}); // or the last one would stay
}

void PlayerCursor::DrawHidden()
{
    canShowHardwareCursor = false;
    // The picture is cleared once, and later frames stop here until DrawCursor has shown the
    // cursor again.
    if (isDrawingHiddenCursor) return;

    isDrawingHiddenCursor = true;
    // Forgetting the icons makes their animation start over when they return. Forgetting the
    // texture makes ShowPicture see a change, or the same picture wouldn't be sent again.
    activeIcon = nullptr;
    activeLookIcon = nullptr;
    currentCursorTexture = nullptr;
    if (KickStarter::cursorManager()->cursorRendering == CursorRendering::EngineUI) SetHardwareCursor(nullptr, {});
    else SetUICursor(nullptr, {});
}

// Goes from the strongest reason to the weakest: scripts, then a hotspot or menu item if nothing
// is selected, then waiting or dragging the camera, and last the verb or the selected item.
void PlayerCursor::DrawVisible(const View& view)
{
    if (view.settings.interactionMethod == Method::CustomScript) return DrawCycleCursor(view, manualCursorID);

    if (view.item) canShowHardwareCursor = false;
    else if (DrawByHotspot(view)) return;

    if (DrawForGameState(view)) return;
    if (!view.item) return DrawForVerb(view);

    DrawForSelectedItem(view);
    // The GUI can draw the count only in its own pass. A cursor made of the engine's UI has its
    // own label for it.
    if (view.manager.cursorRendering == CursorRendering::Software) view.inventory.DrawSelectedInventoryCount();
}

// --- Where one thing decides alone. True when that has drawn the cursor. ---

bool PlayerCursor::DrawByHotspot(const View& view)
{
    if (view.settings.ChoosesVerbFirst())
    {
        // A visible verb says enough by itself, so the mouse-over icon is used only when no verb
        // is chosen or verbs have no cursor of their own.
        const bool isPlain = selectedCursor < 0 || !view.manager.allowInteractionCursor;
        const bool isOverHotspot =
            view.KeepsVerb() && view.state != GameState::Paused && view.hotspot && !view.hotspot->IsSingleInteraction();
        if (!isOverHotspot || !isPlain || !view.manager.mouseOverIcon.texture) return false;

        DrawIcon(&view.manager.mouseOverIcon);
        return true;
    }
    if (!view.settings.IsContextSensitive()) return false;

    if (view.manager.allowInteractionCursorForInventory && view.hoverItem)
    {
        DrawInventoryIcons(view);
        return true;
    }
    if (!view.CanUse() && !view.CanExamine()) return false;

    // Waiting and dragging the camera still go first. DrawHotspotCursor needs a hotspot, and the
    // test above has made sure of one.
    if (!DrawForGameState(view)) DrawHotspotCursor(view);
    return true;
}

bool PlayerCursor::DrawForGameState(const View& view)
{
    if (view.IsDraggingCamera())
    {
        DrawIcon(&view.manager.cameraDragIcon);
        return true;
    }
    if (!view.IsWaiting()) return false;

    // A menu element can show its verb even while the game waits. If the ID has no icon, nothing
    // is drawn, yet the result is still true.
    const int verb = view.menus.GetElementOverCursorID();
    DrawIcon(verb >= 0 ? view.manager.GetCursorIconFromID(verb) : &view.manager.waitIcon);
    return true;
}

// --- With a verb, or none ---

void PlayerCursor::DrawForVerb(const View& view)
{
    if (view.IsCyclingCursor()) return DrawCycleCursor(view, view.interaction.GetActiveUseButtonIconID());
    // Ends here for a verb's own icon too, not just for the main cursor. Keyboards and controllers
    // are exempt.
    if (!view.manager.allowMainCursor && view.settings.inputMethod != InputMethod::KeyboardOrController) return;

    // No item is drawn now, so the next one starts its pulse from the beginning.
    pulseDirection = 0;

    const bool isSingle = view.hotspot && view.hotspot->IsSingleInteraction();
    if (view.settings.ChoosesHotspotFirst())
    {
        const bool isCyclingMenu =
            view.settings.SelectInteractionMethod() == SelectInteractions::CyclingMenuAndClickingHotspot;
        const bool isChoosing = view.menus.interactionMenuIsOn && !isCyclingMenu;
        // An open interaction menu takes the choice away from the hotspot, so the plain cursor
        // returns. With the cycling menu, clicking the hotspot still makes the choice, and its
        // cursor stays.
        if (view.hoverItem || !view.hotspot || isChoosing) return DrawMainCursor(view);
        return isSingle ? DrawHotspotCursor(view) : DrawMouseOverCursor(view);
    }
    const bool isVerbFirst = view.settings.ChoosesVerbFirst();
    if (isVerbFirst && isSingle) return DrawHotspotCursor(view);

    const bool isVerbShown = isVerbFirst && selectedCursor >= 0 && view.manager.allowInteractionCursor;
    if (!isVerbShown) return DrawMainCursor(view);

    canShowHardwareCursor = false;
    // An item on a menu counts only if it has several interactions, for otherwise the verb can't
    // be used on it.
    const bool isOverSomething = view.hotspot || (view.HasMultipleItemVerbs() && view.hoverItem);
    DrawIcon(RecordAt(view.manager.cursorIcons, selectedCursor), false,
             isOverSomething || !view.manager.onlyAnimateOverHotspots);
}

void PlayerCursor::DrawCycleCursor(const View& view, int iconID)
{
    // An item goes before the ID. Without one, -1 gives the main cursor, 0 and above the verb's
    // icon, and anything lower draws nothing.
    if (view.item && view.manager.DoesItemChangeCursor()) DrawActiveInventoryCursor(view);
    else if (view.item || iconID == -1) DrawMainCursor(view);
    else if (iconID >= 0) DrawIcon(view.manager.GetCursorIconFromID(iconID));
}

void PlayerCursor::DrawMainCursor(const View& view)
{
    // OnlyWhenPaused hides the main cursor in every other state, and Never hides it while paused
    // as well.
    const bool isHidden =
        view.manager.cursorDisplay == CursorDisplay::Never ||
        (view.manager.cursorDisplay == CursorDisplay::OnlyWhenPaused && view.state != GameState::Paused);
    if (isHidden || !view.manager.allowMainCursor || view.state == GameState::Cutscene) return;

    const int verb = view.menus.GetElementOverCursorID();
    if (verb >= 0) return DrawIcon(view.manager.GetCursorIconFromID(verb));

    // The walk icon makes sense only where a click could reach the ground, so menus and states
    // outside gameplay fall back to the pointer.
    const bool isOverGround = !view.menus.isMouseOverMenu && !view.menus.interactionMenuIsOn && view.isInGameplay;
    if (!view.manager.allowWalkCursor || !isOverGround) return DrawIcon(&view.manager.pointerIcon);

    const PlayerMovement* movement = KickStarter::playerMovement();
    // A zero vector from ClickPoint is taken to mean that no place was found. Without a
    // PlayerMovement there is no way to ask, and the walk icon shows.
    const bool leadsNowhere = view.manager.onlyWalkWhenOverNavMesh && movement &&
                              movement->ClickPoint(view.input.GetMousePosition(), true) == engine::Vector3();
    DrawIcon(leadsNowhere ? &view.manager.pointerIcon : &view.manager.walkIcon);
}

void PlayerCursor::DrawMouseOverCursor(const View& view)
{
    // The main cursor stands in for a missing texture, so being over a hotspot doesn't make the
    // cursor vanish.
    if (view.manager.mouseOverIcon.texture) DrawIcon(&view.manager.mouseOverIcon);
    else DrawMainCursor(view);
}

// --- What can be done with a hotspot, or with an item on a menu ---

void PlayerCursor::DrawHotspotCursor(const View& view)
{
    // Comes before the system's pointer is ruled out, because the plainer cursors may leave room
    // for it. Callers must have a hotspot.
    if (!view.manager.allowInteractionCursor) return DrawMouseOverCursor(view);

    canShowHardwareCursor = false;
    DrawUseAndExamine(view, view.hotspot->GetFirstUseIcon(), view.hotspot->HasContextUse(),
                      view.hotspot->HasContextLook());
}

void PlayerCursor::DrawInventoryIcons(const View& view)
{
    const InvItem& item = *view.hoverItem->invItem;
    const bool canExamine = item.lookActionList;
    // An item that can't be examined counts as usable even with a negative useIconID, so at least
    // one of the two flags is always true.
    DrawUseAndExamine(view, item.useIconID, item.useIconID >= 0 || !canExamine, canExamine);
}

void PlayerCursor::DrawUseAndExamine(const View& view, int useIconID, bool canUse, bool canExamine)
{
    if (view.manager.cursorIcons.empty()) return;

    CursorIcon* use = canUse ? view.manager.GetCursorIconFromID(useIconID) : nullptr;
    CursorIcon* examine = canExamine ? view.manager.GetCursorIconFromID(view.manager.lookCursor_ID) : nullptr;
    // Two icons at once need software rendering, as the other kinds show a single picture. They
    // fall through to the choice between the two below.
    const bool isSideBySide = view.manager.lookUseCursorAction == LookUseCursorAction::DisplayBothSideBySide &&
                              view.manager.cursorRendering == CursorRendering::Software &&
                              view.settings.IsContextSensitive();
    if (canUse && canExamine && isSideBySide)
    {
        // The offset is half the icon's own size to either side, so the icons meet at the pointer.
        // Either may be null for an unknown ID, and the other keeps its place.
        if (use) DrawIcon(use, false, true, -use->size / 2);
        if (examine) DrawIcon(examine, true, true, examine->size / 2);
        return;
    }
    const bool isCycling = view.manager.lookUseCursorAction == LookUseCursorAction::RightClickCyclesModes;
    // If both are possible, use wins until the player switches with the second button, and the
    // switch counts only in that mode. If just one is possible, that one shows.
    const bool isExamining = canExamine && (!canUse || (isCycling && contextCycleExamine));
    DrawIcon(isExamining ? examine : use, isExamining);
}

// --- With a selected item ---

void PlayerCursor::DrawForSelectedItem(const View& view)
{
    // With drag and drop, a selected item that isn't being dragged yet looks like no item at all.
    const bool isWaiting = view.settings.InventoryDragDrop() && view.input.GetDragState() != DragState::Inventory;
    if (isWaiting) return DrawMainCursor(view);

    // The label must have text as well, so the effect appears only over something that is named on
    // screen.
    const bool isActive = view.settings.inventoryActiveEffect != InventoryActiveEffect::None &&
                          view.item->CanBeAnimated() && !view.menus.GetHotspotLabel().empty() && view.CanUseItemHere();
    if (isActive) return view.manager.DoesItemChangeCursor() ? DrawActiveInventoryCursor(view) : DrawMainCursor(view);
    if (view.manager.DoesItemChangeCursor() && view.item->HasCursorIcon()) return DrawInventoryCursor(view);

    switch (view.settings.interactionMethod)
    {
    case Method::ContextSensitive: return view.hotspot ? DrawHotspotCursor(view) : DrawMainCursor(view);

    case Method::ChooseInteractionThenHotspot:
    {
        if (view.state == GameState::DialogOptions || view.state == GameState::Paused) return;
        // The mouse-over icon is left for one case: a hotspot with several interactions while
        // verbs have no cursor of their own.
        const bool isPlain =
            !view.hotspot || view.hotspot->IsSingleInteraction() || view.manager.allowInteractionCursor;
        return isPlain ? DrawMainCursor(view) : DrawMouseOverCursor(view);
    }
    case Method::ChooseHotspotThenInteraction:
        if (view.settings.CanSelectItems(false) && view.state == GameState::Normal) DrawMainCursor(view);
        return;

    case Method::CustomScript: return;
    }
}

void PlayerCursor::DrawInventoryCursor(const View& view)
{
    CursorIcon* icon = view.item->CursorIcon();
    // If an effect marks active items, the icon holds still here, so that its movement can tell
    // the player that the item is active.
    if (CursorIconBase::IsValid(icon))
        DrawIcon(icon, false, view.settings.inventoryActiveEffect == InventoryActiveEffect::None);
    else DrawTexture(view.item->Tex());
    // The item isn't active now, so the next pulse begins from nothing.
    pulseDirection = 0;
}

void PlayerCursor::DrawActiveInventoryCursor(const View& view)
{
    CursorIcon* icon = view.item->CursorIcon();
    if (CursorIconBase::IsValid(icon)) return DrawIcon(icon);
    // Without a second texture there is nothing to show activity with, so the item looks as it
    // always does.
    if (!view.item->ActiveTex()) return DrawInventoryCursor(view);

    // Only what the framework draws itself can be faded.
    const bool isPulsing = view.settings.inventoryActiveEffect == InventoryActiveEffect::Pulse && view.item->Tex() &&
                           view.manager.cursorRendering == CursorRendering::Software;
    if (!isPulsing) return DrawTexture(view.item->ActiveTex());

    UpdatePulse(view.settings.inventoryPulseSpeed);
    // The normal texture lies fully drawn underneath, and the active one fades in and out above
    // it. Fading the active one alone would make the item vanish at the low end.
    DrawTexture(view.item->Tex());
    const engine::Color previous = engine::gui.color;
    engine::gui.color.a = pulse;
    DrawTexture(view.item->ActiveTex());
    // The colour applies to all that the GUI draws after this, so the faded alpha must not stay.
    engine::gui.color = previous;
}

// Goes up to 1 and back down to 0. With speed times frame time at 0.25, pulse reads 0.25, 0.5,
// 0.75, 1, then 0.75 and so on. The direction turns in the call after a limit is reached, and
// clamping makes sure that it is reached exactly: 0.9 plus 0.25 becomes 1.
void PlayerCursor::UpdatePulse(float speed)
{
    if (pulseDirection == 0) pulse = 0;
    if (pulse <= 0) pulseDirection = 1;
    if (pulse >= 1) pulseDirection = -1;
    pulse = engine::Clamp01(pulse + static_cast<float>(pulseDirection) * speed * engine::clock.GetFrameTime());
}

// --- One picture ---

namespace
{

/// Where a finger is, no arrow points as well, unless the finger only pushes it.
bool IsPointedByFinger()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    switch (settings.inputMethod)
    {
    case InputMethod::MouseAndKeyboard: return !engine::input.IsMouseInUse();
    case InputMethod::KeyboardOrController: return false;
    case InputMethod::TouchScreen: return !settings.CanDragCursor();
    }
    return false;
}

} // namespace

void PlayerCursor::DrawIcon(CursorIconBase* icon, bool isExamine, bool canAnimate, float offset)
{
    // A selected item shows even under a finger, as the player has to see what is being carried. A
    // null icon draws nothing, so callers can pass on a failed lookup.
    if (!icon || (IsPointedByFinger() && !KickStarter::runtimeInventory()->SelectedItem())) return;

    // Use and examine have a slot each. Side by side they are drawn in the same frame, and with a
    // single slot each would look new every time and keep restarting its animation.
    engine::Ref<CursorIconBase>& active = isExamine ? activeLookIcon : activeIcon;
    if (active != icon) icon->Reset(true);
    active = icon;

    if (KickStarter::cursorManager()->cursorRendering != CursorRendering::Software)
        return ShowPicture(icon->GetAnimatedTexture(canAnimate), icon->clickOffset);

    // The offset is a fraction of the screen's width: 0.02 on 1920 pixels moves the icon by 38.4
    // to the right, and a negative one moves it to the left.
    const engine::Vector2 toSide(offset * static_cast<float>(VelScreen::width()), 0);
    const engine::Vector2 place = KickStarter::playerInput()->GetMousePosition() + toSide;
    if (engine::Texture* drawn = icon->Draw(place, canAnimate)) currentCursorTexture = drawn;
}

void PlayerCursor::DrawTexture(engine::Texture* texture)
{
    if (!texture) return;

    const CursorManager& manager = *KickStarter::cursorManager();
    if (manager.cursorRendering != CursorRendering::Software)
    {
        // A still texture replaces the icons, so they start their animation over when they come
        // back.
        activeIcon = nullptr;
        activeLookIcon = nullptr;
        // The zero offset puts the click in the middle of the picture. inventoryCursorOffset
        // applies only to what the GUI draws below.
        return ShowPicture(texture, {});
    }
    const engine::Vector2 place = KickStarter::playerInput()->GetMousePosition() + manager.inventoryCursorOffset;
    engine::gui.DrawTexture(AdvGame::GUIBox(place, manager.inventoryCursorSize), texture,
                            engine::TextureFit::KeepShape);
    currentCursorTexture = texture;
}

void PlayerCursor::ShowPicture(engine::Texture* texture, engine::Vector2 clickOffset)
{
    // Must be set before the return below. An unchanged picture would otherwise count as missing,
    // and DrawCursor would clear it.
    hasPicture = texture;
    // A picture is passed on only when it or its click offset changes, so the system and the
    // listeners aren't called in each frame.
    if (texture == currentCursorTexture && clickOffset == currentClickOffset) return;

    currentCursorTexture = texture;
    currentClickOffset = clickOffset;
    if (KickStarter::cursorManager()->cursorRendering == CursorRendering::Hardware)
        SetHardwareCursor(texture, clickOffset);
    else SetUICursor(texture, clickOffset);
}

} // namespace Vel
