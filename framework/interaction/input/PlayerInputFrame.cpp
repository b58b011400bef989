// What the player does in a frame
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelScreen.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionListManager.h"

namespace Vel
{

// Turns the state of the devices into the press, drag, free aim and cursor that others ask for
// during the frame. UpdateInput lets one device method set the cursor and the press, then handles
// verbs and interactions, and measures drags last, from the final cursor position. The device
// methods share a pattern: StartClickState closes the last frame, one branch begins, holds or
// releases a press, and SetDoubleClickState notes the result. A plain click takes mouseState from
// Normal through SingleClick, HeldDown and LetGo back to Normal, and a press that dragged
// something skips LetGo.
void PlayerInput::UpdateInput()
{
    UpdateClickTime();

    const StateHandler* stateHandler = KickStarter::stateHandler();
    const SettingsManager* settings = KickStarter::settingsManager();

    const bool wasMovieSkipped = InputGetButtonDown(skipMovieKey) && stateHandler->gameState() != GameState::Paused;
    if (wasMovieSkipped) skipMovieKey.clear();

    // Saved before a device moves the cursor, since UpdateDragSpeed takes the difference of the
    // two.
    lastMousePosition = unconstrainedMousePosition;
    if (InputGetButtonDown("ToggleCursor") && stateHandler->IsInGameplay()) ToggleCursor();

    ActionListManager* lists = KickStarter::actionListManager();
    const bool isInCutscene = stateHandler->gameState() == GameState::Cutscene;
    // If one button serves both purposes, its press ends only the movie and the cutscene goes on.
    if (isInCutscene && InputGetButtonDown("EndCutscene") && !wasMovieSkipped && lists) lists->EndCutscene();

    const bool wasLocked = cursorIsLocked;
    switch (settings->inputMethod)
    {
    case InputMethod::MouseAndKeyboard: UpdateMouse(*settings); break;
    case InputMethod::TouchScreen: UpdateTouch(*settings); break;
    case InputMethod::KeyboardOrController: UpdateController(*settings); break;
    }
    // Listeners hear of changes only, not of the state in each frame.
    if (cursorIsLocked != wasLocked) EventManager::Call_OnCursorLock(cursorIsLocked);

    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    // This has to come before UpdateDrag, which would otherwise measure the drag by the free aim.
    if (interaction && interaction->GetHotspotMovingTo()) ClearFreeAimInput();

    if (stateHandler->IsInGameplay()) DetectCursorInputs(*settings);
    // The press is used up by the item, so the rest of the frame is left out, drags included.
    if (RunDefaultInventoryInteraction(*settings)) return;
    CycleInteractions(*settings);

    if (mouseState == MouseState::Normal) heldObjects.AllowGrab();
    // Taken before the camera limits the position, so that a drag keeps its speed when the pointer
    // leaves the picture.
    unconstrainedMousePosition = mousePosition;
    const MainCamera* camera = KickStarter::mainCamera();
    if (camera) mousePosition = camera->LimitToAspect(mousePosition);
    UpdateDrag();

    UpdateActiveInputs(*settings);
    // The far edges count as on the screen, which matches KeepOnScreen: at a width of 1920, x may
    // be 1920.
    mouseIsOnScreen = mousePosition.x >= 0 && mousePosition.x <= static_cast<float>(VelScreen::width()) &&
                      mousePosition.y >= 0 && mousePosition.y <= static_cast<float>(VelScreen::height());
    UpdateDragLine();
}

void PlayerInput::Rest()
{
    UpdateClickTime();
    ResetMouseClick();
    press.StartFrame();
    hasClickedItem = false;
    // UpdateDragSpeed clears the vector and the speeds only in this state, and UpdateDragLine then
    // reports no line; both must follow it.
    dragState = DragState::None;
    moveKeys = freeAim = {};
    UpdateDragSpeed();
    heldObjects.Release(true);
    UpdateDragLine();
}

// --- Devices ---

bool PlayerInput::ShouldLockCursor(const SettingsManager& settings) const
{
    const bool isHandBusy = (settings.disableFreeAimWhenDragging && heldObjects.HasDraggable()) ||
                            (settings.disableFreeAimWhenDraggingPickUp && heldObjects.HasPickUp());
    // This comes before the script's word: in first person, a busy hand frees the cursor even
    // under KeepLocked.
    if (isHandBusy && settings.IsInFirstPerson()) return false;
    if (forceGameplayCursor != ForceGameplayCursor::None) return forceGameplayCursor == ForceGameplayCursor::KeepLocked;

    const Player* player = KickStarter::player();
    if (player && player->freeAimLocked && settings.IsInFirstPerson()) return false;
    return toggleCursorOn;
}

void PlayerInput::UpdateMouse(const SettingsManager& settings)
{
    const StateHandler& stateHandler = *KickStarter::stateHandler();
    const GameState state = stateHandler.gameState();
    // Options are chosen with a free cursor, unless gameplay goes on during conversations.
    const bool isChoosing = state == GameState::DialogOptions && !settings.allowGameplayDuringConversations;
    cursorIsLocked = state != GameState::Paused && !isChoosing && ShouldLockCursor(settings);
    EngineVersionHandler::SetCursorLock(cursorIsLocked);

    // The lock must be decided first, because both the position and the free aim are read
    // according to it.
    mousePosition = InputMousePosition(cursorIsLocked);
    freeAim = GetSmoothFreeAim(InputGetFreeAim(cursorIsLocked));
    StartClickState();

    // New presses are looked for before held ones, so that a press is a click in its first frame
    // and turns into HeldDown in the next.
    if (InputGetMouseButtonDown(0) || InputGetButtonDown("InteractionA")) BeginClick();
    else if (InputGetButtonDown(dragOverrideInput))
    {
        if (stateHandler.IsInGameplay()) PressDragOverride();
    }
    else if (InputGetMouseButtonDown(1) || InputGetButtonDown("InteractionB")) BeginRightClick();
    else if (dragOverrideInput.empty() ? InputGetMouseButton(0) || InputGetButton("InteractionA")
                                       : InputGetButton(dragOverrideInput))
        Hold(false);
    else Release(IsTouchCanceled());
    SetDoubleClickState();
}

void PlayerInput::UpdateController(const SettingsManager& settings)
{
    cursorIsLocked = KickStarter::stateHandler()->IsInGameplay() && ShouldLockCursor(settings);
    // The simulated cursor stays where it was during the lock and goes on from there afterwards.
    if (cursorIsLocked) mousePosition = LockedCursorPosition();
    else MoveSimulatedCursor(settings);
    freeAim = GetSmoothFreeAim(InputGetFreeAim(cursorIsLocked, 50));
    StartClickState();

    if (InputGetButtonDown("InteractionA")) BeginClick();
    else if (InputGetButtonDown(dragOverrideInput)) PressDragOverride();
    else if (InputGetButtonDown("InteractionB")) BeginRightClick();
    else if (InputGetButton(dragOverrideInput.empty() ? "InteractionA" : std::string_view(dragOverrideInput)))
        Hold(false);
    else
    {
        Release(false);
        // Release may have set LetGo; with a controller that state is not kept, though the press
        // itself has still been told of its end.
        mouseState = MouseState::Normal;
    }
    SetDoubleClickState();
}

void PlayerInput::MoveSimulatedCursor(const SettingsManager& settings)
{
    const MainCamera* camera = KickStarter::mainCamera();
    const bool isScaled = settings.scaleCursorSpeedWithScreen && camera;
    // A setting of 4 gives 4 * 300 = 1200 pixels per second. Scaled, with a diagonal of 2200
    // pixels, it gives 4 * 1100 = 4400.
    const float speed =
        settings.simulatedCursorMoveSpeed * (isScaled ? camera->PlayableScreenDiagonalLength() / 2 : 300);

    const engine::Vector2 direction(InputGetAxis("CursorHorizontal"), InputGetAxis("CursorVertical"));
    // Clamping the stored position, too, lets the cursor leave an edge as soon as the stick turns
    // back.
    simulatedCursor = KeepOnScreen(simulatedCursor + direction * speed * GetDeltaTime());
    mousePosition = simulatedCursor;
}

engine::Vector2 PlayerInput::KeepOnScreen(engine::Vector2 position)
{
    return {std::clamp(position.x, 0.0f, static_cast<float>(VelScreen::width())),
            std::clamp(position.y, 0.0f, static_cast<float>(VelScreen::height()))};
}

void PlayerInput::UpdateTouch(const SettingsManager& settings)
{
    using enum engine::TouchPhase;
    const int touches = InputTouchCount();
    const engine::TouchPhase first = InputTouchPhase(0);
    const bool isFirstHeld = first == Stationary || first == Moved;
    const bool movesCursor = settings.CanDragCursor();

    const bool isForced = forceGameplayCursor != ForceGameplayCursor::None;
    // The script's word comes before the player's wish.
    cursorIsLocked = isForced ? forceGameplayCursor == ForceGameplayCursor::KeepLocked : toggleCursorOn;
    if (cursorIsLocked) mousePosition = LockedCursorPosition();
    else if (touches > 0 && !movesCursor) mousePosition = InputTouchPosition(0);
    else if (touches == 1 && first == Moved && touchTime > touchThreshold)
        mousePosition = KeepOnScreen(mousePosition + InputTouchDeltaPosition(0));

    StartClickState();
    // While the touch may still be a tap the start follows the cursor, so a longer touch measures
    // its drag from where the tap time ran out.
    if (touchTime > 0 && touchTime < touchThreshold) dragStartPosition = GetInvertedMouse();

    const bool isTouched = touches == 1 && first == Began;
    const bool actsAtOnce = !movesCursor || KickStarter::stateHandler()->gameState() == GameState::Cutscene;
    // A tap is known only after the finger has gone. With a threshold of 0.2, a touch of 0.12
    // seconds sets touchTime to -1 in the first frame without it, and the click comes in the frame
    // after.
    const bool wasTapped = touchTime < 0;
    if ((isTouched && actsAtOnce) || wasTapped)
    {
        if (mouseState == MouseState::Normal) dragStartPosition = GetInvertedMouse();
        BeginClick();
    }
    else if (touches == 2 && InputTouchPhase(1) == Began)
    {
        // A second finger acts as the right button.
        BeginRightClick();
        if (settings.IsFirstPersonDragComplex()) dragStartPosition = GetInvertedMouse();
    }
    else if (isFirstHeld && (touches == 1 || (touches == 2 && settings.IsFirstPersonDragComplex()))) Hold(touches == 2);
    else Release(IsTouchCanceled());
    SetDoubleClickState();

    // Each touch counts from 0. One that has clicked as it began is too old for a tap.
    if (isTouched || wasTapped) touchTime = isTouched && actsAtOnce && IsClick(mouseState) ? touchThreshold : 0;
    // A cancelled touch is never short, so it ends without a click.
    const bool isShort = touchTime > 0 && touchTime < touchThreshold && !IsTouchCanceled();
    if (!movesCursor) touchTime = 0;
    else if (touches > 0 && !IsTouchCanceled()) touchTime += GetDeltaTime();
    else touchTime = isShort ? -1 : 0;
    // Read after Hold or Release, which settle whether the player is being dragged in this frame.
    freeAim = GetSmoothFreeAim(ReadTouchFreeAim(settings));
}

engine::Vector2 PlayerInput::ReadTouchFreeAim(const SettingsManager& settings) const
{
    const bool isDragging = dragState == DragState::Player;
    // A delegate is asked even when nothing is dragged; it learns that from its argument.
    if (InputGetFreeAimDelegate) return InputGetFreeAim(isDragging);
    if (!isDragging) return {};

    const engine::Vector2 aim = dragVector * settings.freeAimTouchSpeed;
    // Drags count downwards and free aim upwards, hence the sign: a drag 10 pixels down with a
    // speed of 0.1 aims at -1. When the drag also moves the player, its vertical part is left to
    // the movement.
    return {aim.x, settings.IsFirstPersonDragMovement() ? 0 : -aim.y};
}

// --- Clicks ---

void PlayerInput::StartClickState()
{
    // LetGo lasts for one frame. It is cleared before the next check, so that this frame forgets
    // the drag as well.
    if (mouseState == MouseState::LetGo) mouseState = MouseState::Normal;
    if (mouseState == MouseState::Normal) dragState = DragState::None;
    press.StartFrame();
    if (HasNewTouch()) hasClickedItem = false;
}

/// Another finger may rest on the screen meanwhile.
bool PlayerInput::HasNewTouch() const
{
    for (int index = 0; index < InputTouchCount(); ++index)
    {
        if (InputTouchPhase(index) == engine::TouchPhase::Began) return true;
    }
    return false;
}

void PlayerInput::BeginClick()
{
    // A second button pressed during a click or a hold does not begin another click.
    if (mouseState != MouseState::Normal) return;

    const engine::Vector2 place = GetInvertedMouse();
    // IsNear compares with the previous press, so it must be asked before press is replaced. With
    // the default delays, which fall by four in a second, a press between 0.075 and 0.25 seconds
    // after the last click is a double one, if it is near enough.
    const bool isDouble = CanDoubleClick() && press.IsNear(place);
    const MouseState kind = isDouble ? MouseState::DoubleClick : MouseState::SingleClick;
    press = Press(kind, place, KickStarter::playerMenus()->FindPressTarget());
    if (!CanClick()) return; // too early for a click, but its end can be one

    mouseState = kind;
    ResetClick();
    // A double click neither opens a new time window nor moves the start of the drag.
    if (isDouble) return;

    ResetDoubleClick();
    dragStartPosition = place;
}

void PlayerInput::BeginRightClick()
{
    // Unlike BeginClick, this replaces whatever state there was and heeds no delay.
    mouseState = MouseState::RightClick;
    press = Press(mouseState, GetInvertedMouse(), KickStarter::playerMenus()->FindPressTarget());
}

void PlayerInput::PressDragOverride()
{
    // While a click has just happened or a double one is possible, the start set by that click is
    // kept.
    if (mouseState == MouseState::Normal && CanClick() && !CanDoubleClick()) dragStartPosition = GetInvertedMouse();
}

void PlayerInput::Hold(bool twoTouches)
{
    // A press that came too early for a click gets here as well, so it can still drag, or end in
    // LetGo.
    mouseState = MouseState::HeldDown;
    SetDragState(twoTouches);
}

void PlayerInput::Release(bool isCanceled)
{
    // StartClickState leaves dragState alone while a press is held, so this still tells what the
    // press dragged. Even PreInventory or PreMoveable keeps its end from being a click.
    const bool isClick = dragState == DragState::None && !isCanceled;
    press.End(isClick);
    // A finger or the right button may still be down. A simulated button is used up by whoever asks for it.
    const bool hasFingers = KickStarter::settingsManager()->inputMethod != InputMethod::KeyboardOrController;
    const bool isFingerDown = hasFingers && InputTouchCount() > 0;
    if (hasClickedItem && !isFingerDown && !InputGetMouseButton(1) && !InputGetButton("InteractionB"))
        hasClickedItem = false;
    // Without CanClick, a press released within the click delay goes straight to Normal. By
    // default that is 0.3 / 4 = 0.075 seconds after the click.
    mouseState = mouseState == MouseState::HeldDown && isClick && CanClick() ? MouseState::LetGo : MouseState::Normal;
}

/// The system has taken the finger away, as for a call.
bool PlayerInput::IsTouchCanceled() const
{
    return InputTouchCount() > 0 && InputTouchPhase(0) == engine::TouchPhase::Canceled;
}

void PlayerInput::ResetMouseClick()
{
    mouseState = MouseState::Normal;
    press.Take();
}

void PlayerInput::SetDoubleClickState()
{
    switch (mouseState)
    {
    case MouseState::SingleClick:
    case MouseState::RightClick:
    case MouseState::DoubleClick:
    case MouseState::LetGo:
        // The end of a double click is a LetGo, which sets this back to false.
        lastClickWasDouble = mouseState == MouseState::DoubleClick;
        // The same number is counted in plain seconds here: 0.3 stays recent for 0.3 seconds, not
        // 0.075.
        lastclickTime = clickDelay;
        break;
    case MouseState::Normal:
    case MouseState::HeldDown:
        if (lastclickTime > 0) lastclickTime -= engine::clock.GetFrameTime();
        break;
    }
}

MouseState PlayerInput::GetMouseState(bool forScene) const
{
    if (!forScene || !IsTouchUpMode()) return mouseState;
    // The scene does not see the beginning of a tap. It gets a SingleClick later, once the press
    // has ended as a click and HasClicked still holds.
    if (mouseState == MouseState::SingleClick) return MouseState::Normal;
    return press.HasClicked() ? MouseState::SingleClick : mouseState;
}

bool PlayerInput::IsTouchUpMode() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->CanDragCursor() || !settings->touchUpInteractScene) return false;

    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    const bool hasItem = (InvInstance::IsValid(inventory->hoverInstance.get()) ||
                          InvInstance::IsValid(inventory->selectedInstance.get()));
    // An item that is dragged and dropped needs the press itself, so the delay is dropped as soon
    // as one is hovered over or selected.
    return !hasItem || !settings->InventoryDragDrop();
}

bool PlayerInput::IsCursorReadable() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->inputMethod != InputMethod::TouchScreen) return true;
    // A tap that has just ended still tells the place, although mouseState may be Normal again.
    if (mouseState != MouseState::Normal || press.HasClicked()) return true;

    return IsDraggingItem(*settings) || settings->CanDragCursor();
}

// --- Verbs ---

void PlayerInput::DetectCursorInputs(const SettingsManager& settings)
{
    const CursorManager* cursorManager = KickStarter::cursorManager();
    PlayerCursor* cursor = KickStarter::playerCursor();
    if (!settings.ChoosesVerbFirst() || !cursorManager->allowIconInput || !cursor) return;

    if (cursorManager->allowWalkCursor && InputGetButtonDown("Icon_Walk"))
    {
        // Walking uses no item, so the selection goes together with the verb.
        KickStarter::runtimeInventory()->SetNull();
        return cursor->ResetSelectedCursor();
    }
    for (const auto& icon : cursorManager->cursorIcons)
    {
        // The first icon whose button went down wins; empty entries of the list are skipped.
        if (icon && InputGetButtonDown(icon->GetButtonName())) return cursor->SetCursor(icon.get());
    }
}

bool PlayerInput::RunDefaultInventoryInteraction(const SettingsManager& settings)
{
    if (!settings.ChoosesVerbFirst() || !settings.allowDefaultInventoryInteractions ||
        settings.InventoryInteractions() != InventoryInteractions::Multiple || !settings.CanSelectItems(false))
        return false;

    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    // A share of its own keeps the item alive while its interaction runs, even if hoverInstance
    // changes meanwhile.
    const std::shared_ptr<InvInstance> item = KickStarter::runtimeInventory()->hoverInstance;
    const bool isOverHotspot = interaction && interaction->GetActiveHotspot();
    if (!InvInstance::IsValid(item.get()) || isOverHotspot || !InputGetButtonDown("DefaultInteraction")) return false;

    item->RunDefaultInteraction();
    // The press is used up and the click delay begun anew, so that the same input does not also
    // click on something else.
    ResetMouseClick();
    ResetClick();
    return true;
}

void PlayerInput::CycleInteractions(const SettingsManager& settings)
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (settings.SelectInteractionMethod() != SelectInteractions::CyclingMenuAndClickingHotspot || !interaction ||
        !KickStarter::playerMenus()->interactionMenuIsOn)
        return;

    if (InputGetButtonDown("CycleInteractionsRight")) interaction->OffsetInteraction(true);
    else if (InputGetButtonDown("CycleInteractionsLeft")) interaction->OffsetInteraction(false);

    // Each push counts once.
    const float axis = InputGetAxis("CycleInteractions");
    const bool isPushed = std::abs(axis) > 0.1f;
    // Readings of 0.8, 0.8, 0 and -0.5 make a step forward, nothing, nothing and a step back.
    // Going from 0.8 to -0.5 without a rest between them makes only the first step.
    if (isPushed && canCycleInteractionInput) interaction->OffsetInteraction(axis > 0);
    canCycleInteractionInput = !isPushed;
}

} // namespace Vel
