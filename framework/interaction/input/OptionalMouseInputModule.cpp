/*
 * Feeds canvas menus with a pointer built from the framework's cursor and named inputs, or with
 * the plain mouse. Process first decides whether keys or the pointer rule the menus, then handles
 * keys and pointers accordingly. GetMousePointerEventData supplies the pointer, combining
 * position, hits on the UI and button changes. It needs PlayerInput for this and falls back on the
 * engine's mouse without it.
 */
#include "interaction/input/OptionalMouseInputModule.h"
#include "engine/canvas/EventSystem.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/MenuManager.h"

REGISTER_TYPE(Vel::OptionalMouseInputModule)

namespace Vel
{

// Direct control needs a setting that matches the current state: one for pauses, one for dialogue
// options and one for gameplay. A touch screen rules it out in all three.
bool OptionalMouseInputModule::CanDirectlyControlMenus() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    const MenuManager* manager = KickStarter::menuManager();
    const PlayerInput* input = KickStarter::playerInput();
    if (settings->IsTouchScreen() || !input) return false;

    const GameState gameState = state->gameState();
    return (gameState == GameState::Paused && manager->keyboardControlWhenPaused) ||
           (gameState == GameState::DialogOptions && manager->keyboardControlWhenDialogOptions) ||
           (state->IsInGameplay() && input->CanKeyboardControlMenusDuringGameplay());
}

void OptionalMouseInputModule::Process()
{
    // Worked out afresh on each call, so a value given through SetAllowMouseInput lasts until the
    // next Process.
    allowMouseInput = !CanDirectlyControlMenus();

    // During the game keys are for the scene, not for a control that was pressed before.
    if (allowMouseInput && KickStarter::stateHandler()->IsInGameplay()) SendUpdateEvent();
    else ProcessKeys();
    if (allowMouseInput) ProcessPointers();
}

const engine::MousePointer& OptionalMouseInputModule::GetMousePointerEventData(int id)
{
    const engine::MousePointer& mouse = InputModule::GetMousePointerEventData(id);
    const SettingsManager* settings = KickStarter::settingsManager();
    PlayerInput* input = KickStarter::playerInput();
    if (!input || settings->inputMethod == InputMethod::MouseAndKeyboard) return mouse;

    // Starts from the engine's pointer, so what isn't replaced below keeps its values. The copy is
    // a member because the method returns a reference to it.
    cursor = mouse;
    cursor.position = input->GetMousePosition();

    const std::vector<engine::PointerHit> hits = engine::EventSystem::Raycast(cursor.position);
    const bool isOverUI = !hits.empty();
    cursor.buttons[0] = settings->IsTouchScreen() ? FindTouchState() : FindPress("InteractionA", isOverUI);
    cursor.buttons[1] = FindPress("InteractionB", isOverUI);

    const MenuManager* manager = KickStarter::menuManager();
    // Selection follows the pointer here, so it must stop while keys control the menus, or the two
    // would compete for the selected control.
    if (isOverUI && manager->autoSelectValidRaycasts && !CanDirectlyControlMenus())
        GetEventSystem().SetSelected(hits.front().object);
    return cursor;
}

engine::PressState OptionalMouseInputModule::FindPress(const std::string& inputName, bool isOverUI)
{
    // A press that a script simulates is used up by whoever asks for it.
    PlayerInput& input = *KickStarter::playerInput();
    // Testing isOverUI first leaves a simulated press unspent when the cursor is elsewhere. The
    // release below counts anywhere, so a control can be let go after the cursor has left it.
    if (isOverUI && input.InputGetButtonDown(inputName)) return engine::PressState::Pressed;
    return input.InputGetButtonUp(inputName) ? engine::PressState::Released : engine::PressState::NotChanged;
}

engine::PressState OptionalMouseInputModule::FindTouchState() const
{
    const PlayerInput& input = *KickStarter::playerInput();
    // A second finger suspends changes: with 2 touches neither a press nor a release is reported.
    if (input.InputTouchCount() != 1) return engine::PressState::NotChanged;

    switch (input.InputTouchPhase(0))
    {
    case engine::TouchPhase::Began: return engine::PressState::Pressed;
    case engine::TouchPhase::Ended: return engine::PressState::PressedAndReleased;
    case engine::TouchPhase::Canceled: return engine::PressState::Released;
    case engine::TouchPhase::Moved:
    case engine::TouchPhase::Stationary: break;
    }
    return engine::PressState::NotChanged;
}

} // namespace Vel
