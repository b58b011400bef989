/*
 * Leads the game through four engine passes: frame, late frame, physics step and GUI. None of them
 * does its work unless CanRun agrees, and while a loading scene is open they do little or nothing.
 * Otherwise they walk through the registered objects and the services in a set order, so that a
 * later step works with what an earlier one has changed in the same pass. The switches turn single
 * systems off, and IsUpdated applies the player's switch wherever characters are updated.
 */
#include "camera/MainCamera.h"
#include "camera/Parallax2D.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "characters/PlayerMovement.h"
#include "characters/SortingMap.h"
#include "engine/input/Input.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/hotspots/Highlight.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/ArrowPrompt.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/input/PlayerQTE.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/StatusBox.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
#include "scripting/Timer.h"
#include "scripting/VariablesManager.h"
#include "scripting/Vel_Trigger.h"
#include "sound/Sound.h"
#include "speech/Dialog.h"

namespace Vel
{

bool StateHandler::IsInLoadingScene() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->IsInLoadingScene();
}

// Only the player with playerIsOff set gives false; other characters ignore that switch.
bool StateHandler::IsUpdated(const Char& character) const
{
    return !switches.playerIsOff || !character.IsPlayer();
}

// Applies to one component the same switches that the passes apply to their lists. Null or
// inactive gives false at once; then characters go by IsUpdated, cameras by cameraIsOff and the
// QTE by inputIsOff. A component of another kind counts as driven as soon as it is active.
bool StateHandler::Drives(const engine::Component* component) const
{
    if (!component || !component->IsActiveAndEnabled()) return false;

    const auto* character = engine::Cast<Char>(component);
    if (character && !IsUpdated(*character)) return false;
    if (engine::Cast<MainCamera>(component) || engine::Cast<_Camera>(component)) return !switches.cameraIsOff;
    return !engine::Cast<PlayerQTE>(component) || !switches.inputIsOff;
}

// --- Each frame. The state of the game is asked for anew at each use, since any step may change it. ---

void StateHandler::OnFrame()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!CanRun()) return;

    PlayerMenus* menus = KickStarter::playerMenus();
    // During a load the frame ends here, so timers, input, characters and cameras stand still and
    // just the loading menus go on.
    if (settings->IsInLoadingScene() || KickStarter::sceneChanger()->IsLoading())
    {
        if (!switches.menuIsOff) menus->UpdateLoadingMenus();
        return;
    }

    const VariablesManager* variables = KickStarter::variablesManager();
    // The index and the size read anew at each turn still hold if an Update adds or removes
    // timers, where iterators would become invalid. The copied pointer keeps the timer alive until
    // its Update returns.
    for (std::size_t index = 0; index < variables->timers.size(); ++index)
    {
        if (const std::shared_ptr<Timer> timer = variables->timers[index]) timer->Update();
    }
    // Outside UpdateInput on purpose of order and switch: the time curve goes on with inputIsOff
    // set, and it is brought up to date before input is read.
    if (PlayerInput* input = KickStarter::playerInput()) input->UpdateTimeCurve();
    UpdateInput();

    if (Dialog* dialog = KickStarter::dialog()) dialog->_Update();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (interaction) interaction->UpdateInteractionLabel();

    // The hotspots hang on the cursor's switch too: with it set, their icons, visibility and
    // proximity stay as they were.
    if (!switches.cursorIsOff)
    {
        if (PlayerCursor* cursor = KickStarter::playerCursor()) cursor->UpdateCursor();
        UpdateHotspots(*settings);
    }
    if (!switches.menuIsOff)
    {
        menus->CheckForInput();

        // A finger presses in the frame in which it comes, so the menus have yet to find out what it is on.
        const PlayerInput* input = KickStarter::playerInput();
        const bool isPressing = input && input->GetMouseState(true) != MouseState::Normal;
        // Touches count even when the settings name no touch screen, as on a device with both
        // mouse and touch.
        const bool hasFingers = settings->IsTouchScreen() || !engine::input.GetTouches().empty();
        // In such a frame the menus are updated twice, here and after the triggers. This first
        // time has to come before UpdateInteraction, which would otherwise act on a press that the
        // menus have not placed yet.
        if (hasFingers && isPressing) menus->UpdateAllMenus();
    }
    if (!switches.interactionIsOff) UpdateInteraction(*settings);
    if (!switches.triggerIsOff)
    {
        for (Vel_Trigger* trigger : triggers)
            trigger->_Update();
    }
    // With the menus off the pointer is dropped in each frame, not just once when the switch is
    // set.
    if (switches.menuIsOff) menus->ForgetPointer();
    else menus->UpdateAllMenus();

    // Their switch only keeps the player from grabbing them.
    for (DragBase* dragBase : dragBases)
        dragBase->UpdateMovement();

    PlayerMovement* movement = KickStarter::playerMovement();
    const bool canMove = !switches.movementIsOff && settings->movementMethod != MovementMethod::None;
    // There are three outcomes. In gameplay with movement allowed, the player is moved. In a pause
    // with movement allowed, neither call is made. In all other cases control ends: for example
    // during dialog options, or in a pause with movementIsOff set.
    if (movement && canMove && IsInGameplay()) movement->UpdatePlayerMovement();
    else if (movement && !(canMove && IsPaused())) movement->EndControl(); // what is held goes on after a pause

    if (!switches.interactionIsOff && interaction) interaction->UpdateInventory();

    for (Sound* sound : sounds)
        sound->_Update();
    // After UpdatePlayerMovement, so that the characters can act on this frame's input, and before
    // the cameras, so that these see where the characters are now.
    for (Char* character : characters)
    {
        if (IsUpdated(*character)) character->_Update();
    }
    if (!switches.cameraIsOff)
    {
        for (_Camera* camera : cameras)
            camera->_Update();
    }
}

void StateHandler::UpdateInput()
{
    PlayerInput* input = KickStarter::playerInput();
    // Rest is called in each frame in which input is off, and the return also leaves out the QTE.
    if (switches.inputIsOff)
    {
        if (input) input->Rest();
        return;
    }
    if (input)
    {
        if (gameState() == GameState::DialogOptions) input->DetectConversationInputs();
        input->UpdateInput();
        // Gameplay is asked for after UpdateInput, so a state that this call has changed already
        // counts here.
        input->UpdateDirectInput(IsInGameplay());
    }
    PlayerQTE* qte = KickStarter::playerQTE();
    // Needs no PlayerInput and no gameplay: a QTE also runs in a cutscene, and only a pause holds
    // it.
    if (qte && gameState() != GameState::Paused) qte->UpdateQTE();
}

void StateHandler::UpdateHotspots(const SettingsManager& settings)
{
    const bool hideUnhandled = settings.hideUnhandledHotspots && settings.ChoosesVerbFirst();
    const bool showIcons = settings.hotspotIconDisplay != HotspotIconDisplay::Never;
    const bool drawInWorld = settings.hotspotDrawing == ScreenWorld::WorldSpace;
    const Player* player = KickStarter::player();
    // True only with a player, which is why the loop below uses the player without a check of its
    // own.
    const bool useProximity = player && settings.hotspotDetection == HotspotDetection::PlayerVicinity &&
                              settings.placeDistantHotspotsOnSeparateLayer;

    for (Hotspot* hotspot : hotspots)
    {
        // The visibility is updated just when unhandled hotspots are to be hidden. A hotspot that
        // answers false gets neither icon nor proximity in this frame.
        if (hideUnhandled && !hotspot->UpdateUnhandledVisibility()) continue;

        if (showIcons)
        {
            hotspot->UpdateIcon();
            // Icons in world space are drawn here; those in screen space wait for DrawInScene in
            // the GUI pass. The flag tells the hotspot which of the two it is.
            if (drawInWorld) hotspot->DrawHotspotIcon(true);
        }
        if (useProximity) hotspot->UpdateProximity(player->hotspotDetector);
    }
}

void StateHandler::UpdateInteraction(const SettingsManager& settings)
{
    if (PlayerInteraction* interaction = KickStarter::playerInteraction()) interaction->UpdateInteraction();
    for (Highlight* highlight : highlights)
        highlight->_Update();

    if (settings.hotspotDetection != HotspotDetection::MouseOver || !settings.scaleHighlightWithMouseProximity) return;

    const bool isInGameplay = IsInGameplay();
    // Runs outside gameplay as well and then passes false, so that the hotspots learn that
    // gameplay is over.
    for (Hotspot* hotspot : hotspots)
        hotspot->SetProximity(isInGameplay);
}

void StateHandler::OnLateFrame()
{
    // Only a loading scene stops this pass. While the SceneChanger loads from an ordinary scene,
    // characters, camera and sorting go on, and just the cursor's choice waits.
    if (!CanRun() || IsInLoadingScene()) return;

    for (Char* character : characters)
    {
        if (IsUpdated(*character)) character->_LateUpdate();
    }
    MainCamera* camera = KickStarter::mainCamera();
    // The camera follows the characters' late update, and the parallax follows the camera, so that
    // its offsets can fit the view of this frame.
    if (!switches.cameraIsOff && camera) camera->_LateUpdate();

    for (Parallax2D* parallax : parallax2Ds)
        parallax->UpdateOffset();
    for (SortingMap* sortingMap : sortingMaps)
        sortingMap->UpdateSimilarFollowers();
    if (Dialog* dialog = KickStarter::dialog()) dialog->_LateUpdate();
    PlayerCursor* cursor = KickStarter::playerCursor();
    if (!switches.cursorIsOff && cursor && !KickStarter::sceneChanger()->IsLoading()) cursor->UpdateChoice();

    // Comes last, so that the state announced is the one left after the steps above.
    AnnounceGameState();
}

void StateHandler::OnPhysicsStep()
{
    if (!CanRun() || IsInLoadingScene()) return;

    for (Char* character : characters)
    {
        if (IsUpdated(*character)) character->_FixedUpdate();
    }
    // As in OnFrame, drag objects have no switch here: one that is already moving goes on.
    for (DragBase* dragBase : dragBases)
        dragBase->_FixedUpdate();
    if (PlayerInput* input = KickStarter::playerInput()) input->_FixedUpdate();
}

// --- The GUI ---

void StateHandler::OnGui()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!CanRun()) return;

    PlayerMenus* menus = KickStarter::playerMenus();
    const bool isInLoadingScene = settings->IsInLoadingScene();
    if (isInLoadingScene || KickStarter::sceneChanger()->IsLoading())
    {
        // A loading scene shows its loading menus and no fade. A load out of an ordinary scene
        // keeps the usual menus and the fade.
        if (!switches.menuIsOff && isInLoadingScene) menus->DrawLoadingMenus();
        if (!switches.menuIsOff && !isInLoadingScene) menus->DrawMenus();
        DrawCamera(!isInLoadingScene);
        return StatusBox::DrawDebugWindow();
    }

    // Hotspot and grab icons are left out while a save screenshot is taken, so that they do not
    // end up in it.
    if (!switches.cursorIsOff && !KickStarter::saveSystem()->IsTakingSaveScreenshot()) DrawInScene(*settings);
    if (!switches.inputIsOff)
    {
        if (PlayerInput* input = KickStarter::playerInput())
        {
            if (gameState() == GameState::DialogOptions) input->DetectConversationNumerics();
            input->DrawDragLine();
        }
        for (ArrowPrompt* arrowPrompt : arrowPrompts)
            arrowPrompt->DrawArrows();
    }
    if (!switches.menuIsOff) menus->DrawMenus();
    if (!switches.cursorIsOff) DrawCursor();
    DrawCamera(true);
    StatusBox::DrawDebugWindow();
}

void StateHandler::DrawInScene(const SettingsManager& settings)
{
    if (settings.hotspotIconDisplay != HotspotIconDisplay::Never && settings.hotspotDrawing == ScreenWorld::ScreenSpace)
    {
        for (Hotspot* hotspot : hotspots)
            hotspot->DrawHotspotIcon(false);
    }
    // The hotspot icons above are drawn in any state, the grab icons only in gameplay.
    if (!IsInGameplay()) return;
    for (DragBase* dragBase : dragBases)
        dragBase->DrawGrabIcon();
}

void StateHandler::DrawCursor()
{
    const CursorManager* cursorManager = KickStarter::cursorManager();
    if (cursorManager->cursorRendering == CursorRendering::Software)
    {
        if (PlayerCursor* cursor = KickStarter::playerCursor()) cursor->DrawCursor();
        return;
    }
    // Without software rendering no cursor is drawn here; only the count of the selected item
    // still needs the GUI.
    RuntimeInventory* inventory = KickStarter::runtimeInventory();
    if (InvInstance::IsValid(inventory->selectedInstance.get())) inventory->DrawSelectedInventoryCount();
}

void StateHandler::DrawCamera(bool withFade)
{
    MainCamera* camera = KickStarter::mainCamera();
    if (switches.cameraIsOff || !camera) return;

    // The borders do not depend on the fade, so they stay during a loading scene.
    if (withFade) camera->DrawCameraFade();
    camera->DrawBorders();
}

} // namespace Vel
