/*
 * Turns each frame's input into movement of the active player, by the movement method in the
 * settings. The frame first runs the timers and the checks that can hold input back, then deals
 * with a click on empty space, and at last hands over to the control for the method. Controls that
 * steer directly claim the player anew in each frame, and without such a claim the player is
 * released at the frame's end. Orders to go to a place instead become a list of points that the
 * player follows without being led.
 */
#include "characters/PlayerMovement.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "camera/MainCamera.h"
#include "menus/PlayerMenus.h"
#include "navigation/NavigationEngine.h"

REGISTER_TYPE(Vel::PlayerMovement)

namespace Vel
{

void PlayerMovement::OnStarted()
{
    // Clears one bit and keeps the rest of the mask, so objects on this layer are left out of
    // searches that use it.
    pointClickLayerMask &= ~engine::layers.GetMask("Ignore Raycast");
}

// --- The frame ---

void PlayerMovement::UpdatePlayerMovement()
{
    // A claim lasts for one frame. Whichever early return is taken later, a player that nobody has
    // claimed by then is released below.
    isAsked = false;
    Player* player = KickStarter::player();
    if (player && KickStarter::playerInput()) FollowInput(*player);
    if (!isAsked) EndControl();
}

void PlayerMovement::EndControl()
{
    if (ledPlayer) ledPlayer->StopBeingLed();
    ledPlayer = nullptr;
}

/// Whom the input moves, it has to ask for that in each frame anew.
void PlayerMovement::Lead(Player& player)
{
    // Another player may have become active since the last frame. The former one has to be
    // released before its reference is overwritten, or it would stay led.
    if (ledPlayer != &player) EndControl();
    ledPlayer = &player;
    isAsked = true;
}

void PlayerMovement::Walk(Player& player, bool run)
{
    // Claiming comes first, since it may stop a player led before; the state set afterwards
    // belongs to the new one.
    Lead(player);
    player.isRunning = run;
    player.charState = CharState::Move;
}

/// What is still held goes on, although the pointer is elsewhere for a while.
void PlayerMovement::KeepLeading()
{
    const PlayerInput& input = *KickStarter::playerInput();
    // This renews a claim but makes none: it leaves the led player as it is. With neither a drag
    // nor a key held it clears the claim, and the frame ends control.
    isAsked = input.GetDragState() == DragState::Player || input.GetMoveKeys() != engine::Vector2();
}

void PlayerMovement::FollowInput(Player& activePlayer)
{
    const engine::Ref<Player> player = &activePlayer;
    const SettingsManager* settings = KickStarter::settingsManager();
    PlayerInput* input = KickStarter::playerInput();
    // Runs before the early returns, so that the timers also count down while arrows are shown or
    // the pointer is off the screen.
    UpdateTimers();
    const MovementMethod method = settings->movementMethod;
    const bool usesPointer = method == MovementMethod::PointAndClick || method == MovementMethod::Drag ||
                             method == MovementMethod::StraightToCursor;
    if (input->AreArrowsShown()) return;
    if (usesPointer && !input->IsMouseOnScreen()) return KeepLeading();
    if (IsHeldByInteractionMenu()) return player->Halt();
    if (EngineUIBlocksClick()) return KeepLeading();

    // Looked at before the movement, so that a walk to a hotspot is called off before the same
    // click gives a new order.
    const bool isClickElsewhere = HandleClickElsewhere();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    const bool asksForMovement = input->GetMoveKeys() != engine::Vector2();
    if (player->IsMovingToHotspot() && method != MovementMethod::PointAndClick && asksForMovement)
        interaction->StopMovingToHotspot();
    // Direct input takes over from a path. The player is tested again because the call above
    // reaches into other systems.
    if (player && player->IsOnItsWay() && IsLedDirectly(method) && asksForMovement) player->EndPath();
    if (player) MoveByMethod(*player);
    // The press is taken after the movement has used it; taken earlier, the movement would no
    // longer see the click.
    if (isClickElsewhere) input->TakePress(); // the view may move until the finger lifts
}

bool PlayerMovement::IsLedDirectly(MovementMethod method)
{
    return method == MovementMethod::Direct || method == MovementMethod::FirstPerson || method == MovementMethod::Drag;
}

void PlayerMovement::UpdateTimers()
{
    const float time = engine::clock.GetFrameTime();
    moveStraightToCursorUpdateTime = std::max(moveStraightToCursorUpdateTime - time, 0.0f);

    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool separatesTaps = settings.clickHoldSeparationStraight > 0 && settings.singleTapStraight;
    // While the button is up the hold timer stays at its full value, and a press lets it run down.
    // With a separation of 0.3 and frames of 0.1 seconds it reads 0.2, 0.1 and 0, from where on
    // the press counts as a hold. Without separation it is 0 throughout.
    if (!separatesTaps) moveStraightToCursorHoldTime = 0;
    else if (KickStarter::playerInput()->GetMouseState(true) == MouseState::Normal)
        moveStraightToCursorHoldTime = settings.clickHoldSeparationStraight;
    else moveStraightToCursorHoldTime = std::max(moveStraightToCursorHoldTime - time, 0.0f);
}

bool PlayerMovement::IsHeldByInteractionMenu()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    const PlayerMenus* menus = KickStarter::playerMenus();
    return settings.disableMovementWhenInterationMenusAreOpen && state->IsInGameplay() &&
           settings.movementMethod != MovementMethod::PointAndClick && settings.ChoosesHotspotFirst() &&
           !settings.IsSetToGoThroughCursors() && menus->interactionMenuIsOn;
}

bool PlayerMovement::EngineUIBlocksClick() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const PlayerMenus* menus = KickStarter::playerMenus();
    const PlayerInput* input = KickStarter::playerInput();
    if (!input || !settings->engineUIClicksAlwaysBlocks) return false;
    if (!menus->IsPointerOverEngineUI()) return false;
    // A touch is blocked in the frame in which it begins. One that began elsewhere and slides over
    // the UI goes on moving the player.
    if (settings->inputMethod == InputMethod::TouchScreen)
        return input->InputTouchCount() > 0 && input->InputTouchPhase(0) == engine::TouchPhase::Began;

    const MovementMethod method = settings->movementMethod;
    return method == MovementMethod::PointAndClick || method == MovementMethod::StraightToCursor ||
           method == MovementMethod::Drag;
}

bool PlayerMovement::IsClickOnSomething()
{
    const PlayerMenus* menus = KickStarter::playerMenus();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    return ((menus->isMouseOverMenu || menus->isMouseOverInteractionMenu)) ||
           (interaction && interaction->IsMouseOverHotspot());
}

bool PlayerMovement::HandleClickElsewhere()
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    const bool isClicked = IsClick(KickStarter::playerInput()->GetMouseState(true));
    // Menus and hotspots deal with their own clicks, so these must not deselect anything here.
    if (!interaction || !isClicked || IsClickOnSomething()) return false;

    if (interaction->GetHotspotMovingTo()) interaction->StopMovingToHotspot();
    interaction->DeselectHotspot();
    return true;
}

void PlayerMovement::MoveByMethod(Player& player)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const engine::Vector2 moveKeys = KickStarter::playerInput()->GetMoveKeys();
    const bool isTouchScreen = settings.inputMethod == InputMethod::TouchScreen;
    switch (settings.movementMethod)
    {
    case MovementMethod::PointAndClick: return PointClickControl(player);
    case MovementMethod::Direct:
    {
        const bool isDragged = isTouchScreen && settings.directTouchScreen == DirectTouchScreen::DragBased;
        // A player locked to a path needs a direction to compare with it, so a drag is reduced to
        // one first, which is zero while it is too short or slow.
        if (player.FollowsPathOfLock())
            return PathLockedControl(player, isDragged ? GetDragDirection(player, moveKeys) : moveKeys);
        return isDragged ? DragPlayer(player, true, moveKeys) : DirectControl(player, false, moveKeys);
    }
    case MovementMethod::FirstPerson: return MoveByFirstPerson(player);
    case MovementMethod::Drag: return DragPlayer(player, true, moveKeys);
    case MovementMethod::StraightToCursor: return StraightToCursorControl(player);
    case MovementMethod::None: return;
    }
}

void PlayerMovement::MoveByFirstPerson(Player& player)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput& input = *KickStarter::playerInput();
    const engine::Vector2 moveKeys = input.GetMoveKeys();
    const bool isTouchScreen = settings.inputMethod == InputMethod::TouchScreen;
    const FirstPersonTouchScreen touch =
        isTouchScreen ? settings.firstPersonTouchScreen : FirstPersonTouchScreen::CustomInput;
    const bool turnsWithOneTouch = touch == FirstPersonTouchScreen::OneTouchToTurnAndTwoTouchesToMove;
    // No touch at all also comes this way. The drag control then lets a walking player slow down,
    // and the view isn't turned.
    if (turnsWithOneTouch && input.InputTouchCount() != 1) return TwoTouchDrag(player, moveKeys);

    FirstPersonControl(player);
    switch (touch)
    {
    case FirstPersonTouchScreen::TouchControlsTurningOnly:
    case FirstPersonTouchScreen::OneTouchToTurnAndTwoTouchesToMove: return DragPlayerLook(player);
    case FirstPersonTouchScreen::OneTouchToMoveAndTurn: return DragPlayer(player, false, moveKeys);
    case FirstPersonTouchScreen::CustomInput: return DirectControl(player, true, moveKeys);
    }
}

// --- Point and click ---

void PlayerMovement::PointClickControl(Player& player)
{
    const PlayerInput& input = *KickStarter::playerInput();
    const MainCamera* mainCamera = KickStarter::mainCamera();
    if (input.IsCursorLocked() || (mainCamera && !mainCamera->IsPointInCamera(input.GetMousePosition()))) return;

    const MouseState mouseState = input.GetMouseState(true);
    const bool isDouble = mouseState == MouseState::DoubleClick;
    const bool isClick = IsClick(mouseState);
    PlayerCursor* cursor = KickStarter::playerCursor();
    if (player.AllDirectionsLocked() || !isClick || IsClickOnSomething() || !cursor)
    {
        // Frames without a usable click also end a walk that has no path behind it. A walk along a
        // path goes on undisturbed.
        if (!player.GetPath() && player.charState == CharState::Move) player.StartDecelerating();
        return;
    }

    const SettingsManager& settings = *KickStarter::settingsManager();
    // Where the player chooses no verb, the cursor shows what lay under it before this press.
    const bool choosesVerb =
        settings.ChoosesVerbFirst() || settings.interactionMethod == Vel_InteractionMethod::CustomScript;
    // A chosen verb or other cursor is meant for a hotspot, so a click on the ground doesn't make
    // the player walk unless the cursor is in walk mode.
    if (choosesVerb && cursor->GetSelectedCursor() >= 0 && !cursor->IsInWalkMode())
    {
        if (settings.ChoosesVerbFirst() && settings.autoCycleWhenInteract) cursor->ResetSelectedCursor();
        return;
    }
    // The first click of a pair is dropped here, and the double click gives the order.
    if (settings.doubleClickMovement == DoubleClickMovement::RequiredToWalk && !isDouble) return;
    if (input.GetDragState() == DragState::Moveable) return;
    const bool holdsItem = KickStarter::runtimeInventory()->SelectedItem();
    if (holdsItem && !settings.canMoveWhenActive && settings.movementMethod == MovementMethod::PointAndClick &&
        !settings.inventoryDisableLeft)
        return;

    // Kept beyond this click: a walk that follows a held cursor reads it to go on running. Each
    // later click that gets this far sets it anew.
    doubleClickRan = isDouble && settings.doubleClickMovement == DoubleClickMovement::MakesPlayerRun;
    if (settings.interactionMethod == Vel_InteractionMethod::ChooseHotspotThenInteraction)
        KickStarter::playerMenus()->CloseInteractionMenus();
    ProcessClick(input.GetMousePosition(), doubleClickRan);
}

bool PlayerMovement::ProcessHit(const engine::Vector3& point, const engine::SceneObject* object, bool run)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    // A hit without an object passes as ground. One on another layer is refused, which tells the
    // caller that no order was given.
    if (object && object->layer != engine::layers.Find(settings.navMeshLayer)) return false;

    Player* player = KickStarter::player();
    if (!player) return false;
    const float distance = Distance(player->GetTransform().GetPosition(), player->GetSmartPosition(point));
    // The order counts as handled although the player stays put, so the caller needn't look for
    // other ground.
    if (distance < DestinationThreshold()) return true;

    const std::vector<engine::Vector3> way = FindWay(*player, point);
    // A wish to run is dropped for short ways: with a threshold of 3, a double click 2 units away
    // makes the player walk. The lock is applied last and can still force either pace.
    MoveAlongPoints(*player, way, ApplyRunLock(*player, run && distance >= player->runDistanceThreshold));
    if (!run) ShowClick(point, way);
    return true;
}

std::vector<engine::Vector3> PlayerMovement::FindWay(const Player& player, const engine::Vector3& point)
{
    const NavigationManager* navigation = KickStarter::navigationManager();
    // Without an engine for navigation the way is a straight line to the point.
    if (!navigation || !navigation->navigationEngine) return {point};
    return navigation->navigationEngine->GetPointsArray(player.GetTransform().GetPosition(), point, &player);
}

void PlayerMovement::MoveAlongPoints(Player& player, std::vector<engine::Vector3> points, bool run)
{
    // A locked player gets no order, and the listeners aren't told of one either.
    if (player.AllDirectionsLocked())
        return VelDebug::LogWarning("Cannot move the Player because their Movement has been locked.", &player);

    // Listeners may lead it elsewhere.
    EventManager::Call_OnPointAndClick(points, run);
    player.MoveAlongPoints(points, run);
}

bool PlayerMovement::ApplyRunLock(const Player& player, bool run)
{
    // The lock to walking beats the wish to run, and the lock to running beats its absence. With
    // the other two values the wish stands.
    if (player.runningLocked == PlayerMoveLock::AlwaysWalk) return false;
    return run || player.runningLocked == PlayerMoveLock::AlwaysRun;
}

void PlayerMovement::ShowClick(const engine::Vector3& hitPoint, const std::vector<engine::Vector3>& way)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool isAtDestination = settings.clickMarkerPosition == ClickMarkerPosition::PlayerDestination;
    // An empty way has no last point to put the marker at, so none is shown.
    if (!settings.clickTemplate || (isAtDestination && way.empty())) return;

    SceneChanger* scenes = KickStarter::sceneChanger();
    // The former marker goes before its reference is replaced, which leaves one marker at a time.
    if (clickTemplateInstance) scenes->ScheduleForDeletion(clickTemplateInstance);
    clickTemplateInstance =
        &engine::scenes.Instantiate(settings.clickTemplate->Owner(), isAtDestination ? way.back() : hitPoint, {});
}

float PlayerMovement::DestinationThreshold() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // A negative override means that none is set, as at the start. Zero is a real override and
    // asks for the exact place.
    if (destinationThresholdOverride >= 0) return std::max(destinationThresholdOverride, 0.0f);
    return settings->GetDestinationThreshold(0.1f);
}

} // namespace Vel
