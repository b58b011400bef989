// What the player drags
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/core/Clock.h"
#include "engine/gui/Gui.h"
#include "events/EventManager.h"
#include "interaction/dragging/HeldObjectData.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelScreen.h"
#include "menus/elements/MenuDrag.h"
#include "menus/PlayerMenus.h"

namespace Vel
{
namespace
{

/// As a part of the longer side of the screen.
float OnScreen(engine::Vector2 distance)
{
    // On a screen of 1920 by 1080 pixels, a distance of 96 pixels gives 96 / 1920 = 0.05, so drag
    // thresholds mean the same at any resolution.
    return distance.Length() / static_cast<float>(VelScreen::LongestDimension());
}

bool IsOverHotspot()
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    return interaction && interaction->IsMouseOverHotspot();
}

/// Clicks on the hotspot under the cursor come before drags of the camera.
bool DoesHotspotPreventCameraDrag(const SettingsManager& settings)
{
    const StateHandler& stateHandler = *KickStarter::stateHandler();
    if (!IsOverHotspot() || !stateHandler.CanInteract() || !stateHandler.IsInGameplay()) return false;

    const PlayerInteraction& interaction = *KickStarter::playerInteraction();
    const Hotspot* hotspot = interaction.GetActiveHotspot();
    // The cursor can be over a hotspot while none is active; the camera then stays put as well.
    if (!hotspot || interaction.hotspotsPreventCameraDragging) return true;

    switch (settings.interactionMethod)
    {
    case Vel_InteractionMethod::ContextSensitive: return false;
    // A hotspot with a single interaction lets the camera be dragged, one with a choice of them
    // does not.
    case Vel_InteractionMethod::ChooseHotspotThenInteraction: return !hotspot->IsSingleInteraction();
    case Vel_InteractionMethod::ChooseInteractionThenHotspot:
    case Vel_InteractionMethod::CustomScript: return true;
    }
    return false;
}

} // namespace

bool PlayerInput::IsDraggingItem(const SettingsManager& settings)
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    return inventory->SelectedItem() && settings.InventoryDragDrop();
}

void PlayerInput::EnforcePreInventoryDragState()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* stateHandler = KickStarter::stateHandler();
    // With a threshold of 0 there is nothing to wait for: FindDragState finds any distance long
    // enough and goes straight to Inventory.
    if (settings->dragThreshold <= 0 || !IsDraggingItem(*settings)) return;
    if (!stateHandler->IsInGameplay() && stateHandler->gameState() != GameState::Paused) return;

    dragState = DragState::PreInventory;
    // The distance to the threshold is measured from here, not from where an earlier press began.
    dragStartPosition = GetInvertedMouse();
}

void PlayerInput::SetActiveDragElement(MenuDrag* menuDrag)
{
    activeDragElement = menuDrag;
}

bool PlayerInput::IsDragMoveSpeedOverWalkThreshold() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Despite its name, dragSpeed is the length of the drag in pixels: a setting of 5 is passed
    // when the pointer is more than 50 pixels from the start.
    return dragSpeed > settings->dragWalkThreshold * 10;
}

// --- What a held press drags ---

void PlayerInput::SetDragState(bool twoTouches)
{
    const DragState old = dragState;
    const SettingsManager& settings = *KickStarter::settingsManager();
    // A delegate replaces the whole search, for one touch and for two.
    if (InputGetDragStateDelegate) dragState = InputGetDragStateDelegate(old);
    else dragState = twoTouches ? FindTwoTouchDragState(settings) : FindDragState(settings);

    // Only the step from None to some drag is a beginning; going from PreInventory to Inventory
    // keeps the measured movement.
    if (old != DragState::None || dragState == DragState::None) return;
    resetMouseDelta = true;
    lastMousePosition = unconstrainedMousePosition;
}

DragState PlayerInput::FindDragState(const SettingsManager& settings) const
{
    // The order of the checks is the order of precedence: item, menu element, screen arrows, held
    // object, camera, player. Moving one changes what a press drags when several are possible.
    const StateHandler& stateHandler = *KickStarter::stateHandler();
    const bool isInGameplay = stateHandler.IsInGameplay();
    const bool canUseMenus = isInGameplay || stateHandler.gameState() == GameState::Paused;

    if (canUseMenus && IsDraggingItem(settings))
    {
        // Once past the threshold the item stays dragged, even if the pointer returns to its
        // start. dragVector is still that of the last frame here, as UpdateDrag runs after the
        // devices are read.
        const bool isDragged = dragState == DragState::Inventory || OnScreen(dragVector) >= settings.dragThreshold;
        return isDragged ? DragState::Inventory : DragState::PreInventory;
    }
    if (canUseMenus && activeDragElement) return DragState::Menu;
    if (AreArrowsShown() && settings.inputMethod == InputMethod::TouchScreen) return DragState::ScreenArrows;

    const float distance = OnScreen(GetInvertedMouse() - dragStartPosition);
    if (IsDragObjectHeld())
    {
        // A locked cursor covers no distance on the screen, so the object counts as dragged at
        // once.
        const bool isDragged = dragState == DragState::Moveable || cursorIsLocked || distance >= settings.dragThreshold;
        return isDragged ? DragState::Moveable : DragState::PreMoveable;
    }

    const bool isOverMenu = KickStarter::playerMenus()->isMouseOverMenu;
    if (IsCameraDragControlled() && stateHandler.CameraSystemIsEnabled())
    {
        const bool isElsewhere = dragState == DragState::Moveable || isOverMenu;
        // Keeping the old state lets a camera drag that began elsewhere go on across a menu or
        // hotspot, while none can begin there.
        if (isElsewhere || DoesHotspotPreventCameraDrag(settings)) return dragState;

        // The small margin keeps a still press a click even with a threshold of 0. At 1920 pixels,
        // a move of one pixel is 0.0005 and still rests; two pixels are 0.00104 and drag the
        // camera.
        const bool isResting = !cursorIsLocked && distance < settings.dragThreshold + 0.001f;
        // Resting counts only before the drag begins, so the camera can be dragged back to where
        // it started.
        return dragState == DragState::None && isResting ? DragState::None : DragState::_Camera;
    }
    if (SettingsManager::CanDragPlayer() && isInGameplay && stateHandler.MovementSystemIsEnabled())
        return isOverMenu || IsOverHotspot() ? dragState : DragState::Player;

    return DragState::None;
}

DragState PlayerInput::FindTwoTouchDragState(const SettingsManager& settings) const
{
    const StateHandler& stateHandler = *KickStarter::stateHandler();
    const bool isInGameplay = stateHandler.IsInGameplay();
    const bool canUseMenus = isInGameplay || stateHandler.gameState() == GameState::Paused;

    const bool isInMenu = canUseMenus && (IsDraggingItem(settings) || activeDragElement);
    // A second finger starts none of these drags, nor does it end one that goes on.
    if (isInMenu || AreArrowsShown() || IsDragObjectHeld() || IsCameraDragControlled()) return dragState;
    if (!SettingsManager::CanDragPlayer() || !isInGameplay) return DragState::None;

    const PlayerMenus& menus = *KickStarter::playerMenus();
    // As with one finger, a drag of the player goes on over menus and hotspots but does not begin
    // there; here an open interaction menu prevents the beginning, too.
    return menus.isMouseOverMenu || menus.interactionMenuIsOn || IsOverHotspot() ? dragState : DragState::Player;
}

bool PlayerInput::IsCameraDragControlled()
{
    const MainCamera* camera = KickStarter::mainCamera();
    return camera && camera->attachedCamera() && camera->attachedCamera()->isDragControlled;
}

// --- How far and how fast ---

void PlayerInput::UpdateDrag()
{
    UpdateDragSpeed();
    UpdateHeldObjects();
    heldObjects.UpdateTouches();
}

void PlayerInput::UpdateHeldObjects()
{
    const StateHandler& stateHandler = *KickStarter::stateHandler();
    const bool isInGameplay = stateHandler.IsInGameplay();
    const PlayerMenus* menus = KickStarter::playerMenus();
    // An object can be grabbed only while the press drags nothing yet. From the next held frame
    // on, FindDragState reports PreMoveable or Moveable for it.
    const bool isPressed = mouseState == MouseState::HeldDown && dragState == DragState::None;
    if (isPressed && isInGameplay && stateHandler.CanInteractWithDraggables() && !menus->isMouseOverMenu)
        heldObjects.Grab(mousePosition);
    else heldObjects.Release(!isInGameplay);
}

void PlayerInput::_FixedUpdate()
{
    // Before the threshold is passed the object is held but the first argument is false.
    heldObjects.Drag(dragState != DragState::PreMoveable, deltaDragMouse, unconstrainedMousePosition);
}

engine::Vector3 PlayerInput::GetDragForce(const DragBase* dragBase) const
{
    const HeldObjectData* held = GetHeldObjectData(dragBase);
    return held ? held->DragForce() : engine::Vector3();
}

void PlayerInput::UpdateDragSpeed()
{
    // UpdateInput has stored the new position by now, so the first frame of a drag measures no
    // movement, however far the cursor jumped to the press.
    if (resetMouseDelta) lastMousePosition = unconstrainedMousePosition;
    resetMouseDelta = false;

    if (dragState == DragState::None)
    {
        // No speed of an old drag may reach the next one.
        deltaDragMouse = {};
        dragVector = {};
        dragSpeed = 0;
        return;
    }
    const bool isLooking = freeAim != engine::Vector2::Zero;
    // Free aim stands in for the pointer when there is any, since a locked cursor does not move.
    // Otherwise 10 pixels in a frame of 0.02 seconds make 500 pixels per second.
    const engine::Vector2 movement = isLooking ? freeAim * 500 : unconstrainedMousePosition - lastMousePosition;
    const float frameTime = engine::clock.GetFrameTime();
    deltaDragMouse = frameTime > 0 ? movement / frameTime : engine::Vector2(); // time may stand still
    dragVector = GetInvertedMouse() - dragStartPosition;
    dragSpeed = dragVector.Length();
}

void PlayerInput::UpdateDragLine()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // When the player walks straight to the cursor, the start of the drag has no meaning for the
    // movement and no line is shown.
    const bool hasLine = dragState == DragState::Player && settings->movementMethod != MovementMethod::StraightToCursor;
    dragEndPosition = hasLine ? GetInvertedMouse() : engine::Vector2();
    // Listeners are called without a line as well, with two zero vectors, which tells them that it
    // is gone.
    EventManager::Call_OnUpdateDragLine(hasLine ? dragStartPosition : engine::Vector2(), dragEndPosition);

    if (!activeDragElement) return;
    // A finger is nowhere until it taps again.
    const bool canStop = mouseState == MouseState::Normal || IsClick(mouseState);
    const bool hasStopped = canStop && activeDragElement->CheckStop(GetInvertedMouse());
    // The element is moved only while the press is held; when DoDrag returns false, it is dropped.
    const bool hasFailed = mouseState == MouseState::HeldDown && !activeDragElement->DoDrag(GetDragVector());
    if (hasStopped || hasFailed) activeDragElement = nullptr;
}

void PlayerInput::DrawDragLine()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->drawDragLine || dragEndPosition == engine::Vector2::Zero) return;

    // The colour belongs to the whole GUI, so it is put back for whatever is drawn next.
    const engine::Color color = engine::gui.color;
    engine::gui.color = settings->dragLineColor;
    engine::gui.DrawLine({dragStartPosition.x, dragStartPosition.y}, {dragEndPosition.x, dragEndPosition.y},
                         settings->dragLineWidth);
    engine::gui.color = color;
}

} // namespace Vel
