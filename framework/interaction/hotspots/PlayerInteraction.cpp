/*
 * Finds the hotspot that the player points at or stands near, keeps the selected one, and lets
 * clicks act on it or on the selected item. UpdateInteraction is the frame's entry: HandleInput
 * rules out what blocks the pointer, lets a right click act on the item, and passes what is left
 * to HandleInteractionMenu. CheckForHotspots only returns a candidate, taken from a script, the
 * cursor or the player's detector; SelectHotspot and DeselectHotspot change the selection and tell
 * the hotspots.
 */
#include "interaction/hotspots/PlayerInteraction.h"
#include "camera/MainCamera.h"
#include "characters/HeadFacing.h"
#include "characters/Player.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/DetectHotspots.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "menus/PlayerMenus.h"
#include <utility>

REGISTER_TYPE(Vel::PlayerInteraction)

namespace Vel
{

void PlayerInteraction::OnEnabled()
{
    Listen(EventManager::OnInitialiseScene, &PlayerInteraction::StopMovingToHotspot);
    Listen(EventManager::OnInventoryInteract, &PlayerInteraction::OnInventoryInteract);
    Listen(EventManager::OnInventoryCombine, &PlayerInteraction::OnInventoryCombine);
    Listen(EventManager::OnEnterGameState, &PlayerInteraction::OnEnterGameState);
    Listen(EventManager::OnCharacterRecalculatePathfind, &PlayerInteraction::OnCharacterRecalculatePathfind);
}

void PlayerInteraction::OnEnterGameState(GameState state)
{
    // Tells the held hotspot again on return to normal play. SelectHotspot would not do, since it
    // returns at once for the one already selected.
    if (state == GameState::Normal && hotspot) hotspot->Select();
}

// --- Each frame ---

void PlayerInteraction::UpdateInteraction()
{
    FollowDetectionMethod();
    HandleInput();
    ignoreInputThisFrame = false;
}

void PlayerInteraction::FollowDetectionMethod()
{
    const HotspotDetection detection = KickStarter::settingsManager()->hotspotDetection;
    // The exchange stores the present method and yields that of the last frame, so the hotspots
    // are told once, in the frame in which the setting leaves PlayerVicinity.
    const HotspotDetection previous = std::exchange(lastFrameHotspotDetection, detection);
    if (previous == detection || previous != HotspotDetection::PlayerVicinity) return;

    for (Hotspot* registered : KickStarter::stateHandler()->Hotspots())
        registered->OnExitPlayerVicinityMode();
}

void PlayerInteraction::HandleInput()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const StateHandler& state = *KickStarter::stateHandler();
    const PlayerInput* input = KickStarter::playerInput();
    if (!input) return;

    if (!state.IsInGameplay())
    {
        const bool choosesFromMenu = settings.ChoosesHotspotFirst() && !settings.IsSetToGoThroughCursors();
        const bool isMenuPausing = state.IsPaused() && KickStarter::playerMenus()->IsPausingInteractionMenuOn();
        if (choosesFromMenu && isMenuPausing) HandleInteractionMenu(input->GetMouseState(true));
        return;
    }
    if (input->GetDragState() == DragState::Moveable) return DeselectHotspot(true);

    MouseState mouseState = input->GetMouseState(true);
    // A right click that the item used up is passed on as Normal. The state was read before the
    // click was reset, so without this HandleInteractionMenu would be given the same click again.
    if (mouseState == MouseState::RightClick && UseRightClickOnItem()) mouseState = MouseState::Normal;

    const bool isBlockedByLock =
        input->IsCursorLocked() && settings.onlyInteractWhenCursorUnlocked && settings.IsInFirstPerson();
    if (isBlockedByLock || EngineUIBlocksClick()) return DeselectHotspot(true);

    if (input->IsCursorReadable())
    {
        HandleInteractionMenu(mouseState);
        TurnHead();
        return;
    }
    const Player* player = KickStarter::player();
    const bool showsSurroundings = settings.hotspotDetection == HotspotDetection::PlayerVicinity &&
                                   settings.inputMethod == InputMethod::TouchScreen;
    if (showsSurroundings && player && player->hotspotDetector) player->hotspotDetector->HighlightAll();
}

/// True when the click is used up.
bool PlayerInteraction::UseRightClickOnItem()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerMenus& menus = *KickStarter::playerMenus();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const bool isContextSensitive = settings.IsContextSensitive();
    if (settings.interactionMethod == Vel_InteractionMethod::CustomScript || !inventory.SelectedItem() ||
        menus.isOverRightClickElement)
        return false;

    RightClickInventory effect = settings.RightClickInventory();
    // The setting for cycling through items overrides the chosen effect: where the player goes
    // through cursors the right click is not used up here, and where a verb is chosen first it
    // deselects the item, even if the effect was DoesNothing.
    if (settings.cycleInventoryCursors)
    {
        if (settings.GoesThroughCursors()) return false;
        if (settings.ChoosesVerbFirst()) effect = RightClickInventory::DeselectsItem;
    }

    const auto useUpClick = [&]
    {
        KickStarter::playerInput()->ResetMouseClick();
        // The button's end would be a click on the slot below it. That of a finger is a tap of its own.
        if (!settings.IsTouchScreen()) KickStarter::playerInput()->TakeItemClick();
    };
    switch (effect)
    {
    case RightClickInventory::DeselectsItem:
        useUpClick();
        inventory.SetNull();
        return true;

    case RightClickInventory::ExaminesItem:
    {
        const CursorManager* cursor = KickStarter::cursorManager();
        const bool switchesModes = cursor->lookUseCursorAction == LookUseCursorAction::RightClickCyclesModes;
        if (switchesModes || !isContextSensitive) return false;

        useUpClick();
        // The copy shares ownership, so the instance stays alive should Examine change or clear
        // the selection.
        const std::shared_ptr<InvInstance> item = inventory.selectedInstance;
        item->Examine();
        return true;
    }
    case RightClickInventory::ExaminesHotspot:
        // Returns false although the hotspot was examined: the click is not used up, and
        // HandleInput passes it on as RightClick.
        if (isContextSensitive && hotspot && !menus.isMouseOverMenu) hotspot->RunExamineInteraction();
        return false;

    case RightClickInventory::DoesNothing: break;
    }
    return false;
}

void PlayerInteraction::TurnHead()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (!settings.playerFacesHotspots) return;

    const bool turnsOnClick = settings.ChoosesHotspotFirst() && settings.onlyFaceHotspotOnSelect;
    // With turnsOnClick a hotspot under the pointer does not turn the head here; this branch only
    // turns it back once there is no button, no hotspot and no interaction menu. Otherwise a
    // hotspot with playerTurnsHead is faced at once, and with any other the head stays as it is
    // while button is set.
    if (turnsOnClick)
    {
        if (!button && !hotspot && !KickStarter::playerMenus()->interactionMenuIsOn) TurnHeadBack();
    }
    else if (hotspot && hotspot->playerTurnsHead) TurnHeadToHotspot();
    else if (!button) TurnHeadBack();
}

void PlayerInteraction::TurnHeadToHotspot()
{
    Player* player = KickStarter::player();
    if (player && hotspot)
        player->SetHeadTurnTarget(&hotspot->GetTransform(), hotspot->GetFacingPosition(true), false,
                                  HeadFacing::Hotspot);
}

void PlayerInteraction::TurnHeadBack()
{
    if (Player* player = KickStarter::player()) player->ClearHeadTurnTarget(false, HeadFacing::Hotspot);
}

bool PlayerInteraction::EngineUIBlocksClick() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (!settings.engineUIClicksAlwaysBlocks || settings.hotspotDetection != HotspotDetection::MouseOver) return false;
    if (!KickStarter::playerMenus()->IsPointerOverEngineUI()) return false;
    // Other methods are blocked as long as the pointer rests on the UI, touch only while the first
    // finger is in its Began phase, so a finger that came down elsewhere may slide over it.
    if (settings.inputMethod != InputMethod::TouchScreen) return true;

    const PlayerInput* input = KickStarter::playerInput();
    return input && input->InputTouchCount() > 0 && input->InputTouchPhase(0) == engine::TouchPhase::Began;
}

// Clears the selected item when a click or a letting go was meant for neither a hotspot nor an
// interaction. Which inputs count is decided by IsDroppingInventory.
void PlayerInteraction::UpdateInventory()
{
    if (hotspot || button || !IsDroppingInventory()) return;

    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerMenus& menus = *KickStarter::playerMenus();
    if (menus.IsPressWaiting()) return;
    // Over the UI the item is kept when the pointer is on the inventory or clicks there always
    // block, unless it is on a menu and off the right-click elements. With drag and drop none of
    // this is asked, so letting go over the UI drops the item too.
    if (menus.IsPointerOverEngineUI() && !settings.InventoryDragDrop())
    {
        const bool isOnMenu = menus.isMouseOverMenu && !menus.isOverRightClickElement;
        if (!isOnMenu && (menus.isMouseOverInventory || settings.engineUIClicksAlwaysBlocks)) return;
    }
    KickStarter::runtimeInventory()->SetNull();
}

bool PlayerInteraction::IsDroppingInventory() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const GameState state = KickStarter::stateHandler()->gameState();
    const PlayerInput* input = KickStarter::playerInput();
    if (!input || !settings.CanSelectItems(false) || !KickStarter::runtimeInventory()->SelectedItem()) return false;
    if (state == GameState::Cutscene || state == GameState::DialogOptions) return false;

    switch (input->GetMouseState())
    {
    case MouseState::Normal:
    {
        // With drag and drop the mouse state is back to Normal when the item is dropped: either
        // the drag state still says Inventory, or nothing is dragged and a click is possible.
        // Without that setting, Normal keeps the item selected.
        const DragState drag = input->GetDragState();
        const bool letsGo = drag == DragState::Inventory || (drag == DragState::None && input->CanClick());
        return settings.InventoryDragDrop() && letsGo;
    }
    case MouseState::SingleClick: return settings.inventoryDisableLeft;
    case MouseState::RightClick:
    {
        const bool deselects = settings.RightClickInventory() == RightClickInventory::DeselectsItem &&
                               settings.InventoryInteractions() == InventoryInteractions::Single;
        const bool cyclesItems = settings.ChoosesVerbFirst() && settings.cycleInventoryCursors;
        return deselects || cyclesItems;
    }
    case MouseState::DoubleClick:
    case MouseState::HeldDown:
    case MouseState::LetGo: break;
    }
    return false;
}

// --- Selection ---

Hotspot* PlayerInteraction::GetLastOrActiveHotspot()
{
    if (hotspot) lastHotspot = hotspot;
    return lastHotspot;
}

void PlayerInteraction::SetActiveHotspot(Hotspot* newHotspot)
{
    // Remembered because CheckForHotspots returns it under CustomScript; passing null takes it
    // back. Under another method the hotspot is still selected, with a warning, but detection pays
    // no regard to it.
    manualHotspot = newHotspot;
    SelectHotspot(newHotspot);

    if (KickStarter::settingsManager()->hotspotDetection != HotspotDetection::CustomScript)
    {
        VelDebug::LogWarning("The 'Hotspot detection method' setting must be set to 'Custom Script' in order for "
                             "Hotspots to be set active manually.");
    }
}

/// After the one that was selected has been told. With none, only deselects.
void PlayerInteraction::SelectHotspot(Hotspot* newHotspot)
{
    if (newHotspot == hotspot) return;

    DeselectHotspot();
    if (!newHotspot) return;
    hotspot = lastHotspot = newHotspot;
    hotspot->Select();
}

void PlayerInteraction::DeselectHotspot(bool isInstant)
{
    // Forgotten first, since a listener may select another one.
    Hotspot* deselected = hotspot;
    hotspot = nullptr;
    if (!deselected) return;

    if (isInstant) deselected->DeselectInstant();
    else deselected->Deselect();
}

namespace
{

engine::Vector2 GetScreenCentre(const Hotspot* hotspot)
{
    if (!hotspot) return {};

    // Gives fractions of the screen, with the vertical axis turned over: on a screen of 1920 by
    // 1080, the position (480, 270) becomes (0.25, 0.75).
    const engine::Vector3 position = hotspot->GetIconScreenPosition();
    return {position.x / static_cast<float>(VelScreen::width()),
            1 - position.y / static_cast<float>(VelScreen::height())};
}

} // namespace

engine::Vector2 PlayerInteraction::GetHotspotScreenCentre() const
{
    return GetScreenCentre(hotspot);
}

engine::Vector2 PlayerInteraction::GetLastHotspotScreenCentre()
{
    return GetScreenCentre(GetLastOrActiveHotspot());
}

bool PlayerInteraction::DoesHotspotHaveInventoryInteraction() const
{
    const InvItem* item = KickStarter::runtimeInventory()->SelectedItem();
    return hotspot && item && hotspot->HasEnabledInvInteraction(item->id);
}

// --- Detection ---

engine::LayerMask PlayerInteraction::HotspotLayerMask()
{
    // 0 means not looked up yet. The mask is kept afterwards, so a later change of the
    // hotspotLayer setting has no effect once a layer was found.
    if (hotspotLayerMask == 0) hotspotLayerMask = engine::layers.GetMask(KickStarter::settingsManager()->hotspotLayer);
    return hotspotLayerMask;
}

/// It is still where the pointer was left, but points at nothing any more.
static bool IsFingerGone()
{
    const bool isFollowed = KickStarter::settingsManager()->inputMethod == InputMethod::MouseAndKeyboard;
    return isFollowed && !engine::input.IsMouseInUse() && !engine::input.IsHeld(engine::Control::MouseLeft) &&
           KickStarter::playerInput()->GetMouseState() == MouseState::Normal;
}

/// It was put on a control, such as the slot of an item, and lifts elsewhere with nothing to drop there.
static bool HasFingerSlippedOff()
{
    const PlayerInput& input = *KickStarter::playerInput();
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool isFinger = settings.inputMethod != InputMethod::KeyboardOrController && !engine::input.IsMouseInUse();
    const bool dropsItem = settings.InventoryDragDrop() && KickStarter::runtimeInventory()->SelectedItem();
    return isFinger && !dropsItem && input.GetMouseState() == MouseState::LetGo && input.GetPress().IsOnControl();
}

Hotspot* PlayerInteraction::CheckForHotspots()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput* input = KickStarter::playerInput();
    if (!input || !input->IsMouseOnScreen() || input->GetDragState() == DragState::_Camera) return nullptr;
    if (settings.InventoryDragDrop() && input->GetMousePosition() == engine::Vector2()) return nullptr;

    if (settings.hotspotDetection == HotspotDetection::CustomScript) return manualHotspot;
    if (settings.hotspotDetection == HotspotDetection::MouseOver)
    {
        if (HasFingerSlippedOff()) return nullptr;

        Hotspot* found = CheckHotspotValid(FindUnderCursor());
        // A lifted finger keeps the hotspot that is already selected but cannot pick a new one: if
        // another one moves under the old position, the result is none.
        return found != hotspot && IsFingerGone() ? nullptr : found;
    }

    const Player* player = KickStarter::player();
    DetectHotspots* detector = player ? player->hotspotDetector.Get() : nullptr;
    if (!detector)
    {
        // The flag lets the warning through once; later calls without a detector return none
        // silently.
        if (std::exchange(hasToldOfDetector, true)) return nullptr;

        VelDebug::LogWarning("Both a Player and a Hotspot Detector on that Player are required for Hotspots to be "
                             "detected by 'Player Vicinity'");
        return nullptr;
    }
    // Direct movement and first person can take the detector's own choice without a cursor. With
    // ShowAll, or when cursorMustBeOverNearestHotspot is set, they go on to the test at the end,
    // in which the hotspot must lie under the cursor and in the detector's trigger.
    if (settings.movementMethod == MovementMethod::Direct || settings.IsInFirstPerson())
    {
        if (settings.hotspotsInVicinity == HotspotsInVicinity::ShowAll) detector->HighlightAll();
        else if (!settings.cursorMustBeOverNearestHotspot) return CheckHotspotValid(detector->GetSelected());
    }
    else if (settings.highlightAllHotspotsInVicinity) detector->HighlightAll();

    Hotspot* found = FindUnderCursor();
    return detector->IsHotspotInTrigger(found) ? CheckHotspotValid(found) : nullptr;
}

Hotspot* PlayerInteraction::CheckHotspotValid(Hotspot* found) const
{
    if (!found || !found->IsEnabled() || !found->PlayerIsWithinBoundary()) return nullptr;

    const InvItem* item = KickStarter::runtimeInventory()->SelectedItem();
    const bool isUnhandled = item && !found->HasInventoryInteraction(item);
    return isUnhandled && KickStarter::settingsManager()->AutoDisableUnhandledHotspots() ? nullptr : found;
}

namespace
{

engine::Ray GetCursorRay()
{
    return KickStarter::CameraMain()->GetScreenRay(KickStarter::playerInput()->GetMousePosition());
}

/// In a 2D scene.
engine::Vector2 GetCursorPoint()
{
    const engine::Camera* camera = KickStarter::CameraMain();
    const engine::Vector2 cursor = KickStarter::playerInput()->GetMousePosition();
    // A perspective camera needs the distance to the plane z = 0: from z = -10 the depth is 10.
    // For an orthographic one the depth does not affect x and y, so 0 will do.
    const float depth = camera->isOrthographic ? 0 : -camera->GetTransform().GetPosition().z;
    return engine::Vector2(camera->ScreenToWorld({cursor.x, cursor.y, depth}));
}

} // namespace

Hotspot* PlayerInteraction::FindUnderCursor()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    // GetCursorRay and GetCursorPoint use the camera unchecked, so this test has to come before
    // them.
    if (!KickStarter::CameraMain()) return nullptr;
    if (!SceneSettings::IsEngine2D())
    {
        const auto hits =
            EngineVersionHandler::Perform3DRaycasts(GetCursorRay(), settings.hotspotRaycastLength, HotspotLayerMask());
        // Only the first hit is asked: if its collider has no Hotspot, those after it are not
        // looked at.
        return hits.empty() ? nullptr : hits.front().collider->GetComponent<Hotspot>();
    }

    const int count = EngineVersionHandler::Perform2DRaycasts(results2D, GetCursorPoint(), {},
                                                              settings.hotspotRaycastLength, HotspotLayerMask());
    const engine::Collider* chosen = count > 0 ? results2D[0].collider.Get() : nullptr;
    // Without selectLowestOverlappingHotspot the loop does not run and the first hit stands. With
    // it, hits at heights 3, 1 and 2 give the one at 1; at equal heights the earlier one stays.
    for (int index = 1; index < count && settings.selectLowestOverlappingHotspot; ++index)
    {
        const engine::Collider* collider = results2D[index].collider;
        if (collider->GetTransform().GetPosition().y < chosen->GetTransform().GetPosition().y) chosen = collider;
    }
    return chosen ? chosen->GetComponent<Hotspot>() : nullptr;
}

// Looks under the cursor regardless of the detection method, the selected item and whether the
// hotspot is enabled, which CheckForHotspots takes into account.
Hotspot* PlayerInteraction::MouseOverHotspot()
{
    const float length = KickStarter::settingsManager()->hotspotRaycastLength;
    if (!KickStarter::CameraMain() || !KickStarter::playerInput()) return nullptr;
    if (SceneSettings::IsEngine2D())
    {
        const engine::RayHit hit =
            EngineVersionHandler::Perform2DRaycast(GetCursorPoint(), {}, length, HotspotLayerMask());
        return hit.collider ? hit.collider->GetComponent<Hotspot>() : nullptr;
    }

    // A hotspot whose boundary the player is outside of is passed over, so one behind it can be
    // found. A collider without a Hotspot ends the search with none.
    for (const engine::BodyHit& hit :
         EngineVersionHandler::Perform3DRaycasts(GetCursorRay(), length, HotspotLayerMask()))
    {
        auto* found = hit.collider->GetComponent<Hotspot>();
        if (!found || found->PlayerIsWithinBoundary()) return found;
    }
    return nullptr;
}

bool PlayerInteraction::IsMouseOverHotspot()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerCursor* cursor = KickStarter::playerCursor();
    const bool choosesVerb = settings.ChoosesVerbFirst();
    if (choosesVerb && cursor && cursor->IsInWalkMode()) return false;
    if (MouseOverHotspot()) return true;
    // Things to drag count as well, in 3D scenes only. They have a ray length of their own, so a
    // second cast is needed.
    if (SceneSettings::IsEngine2D() || !KickStarter::CameraMain() || !KickStarter::playerInput()) return false;

    const auto hits =
        EngineVersionHandler::Perform3DRaycasts(GetCursorRay(), settings.moveableRaycastLength, HotspotLayerMask());
    return !hits.empty() && hits.front().collider->GetComponent<DragBase>();
}

} // namespace Vel
