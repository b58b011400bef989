/*
 * Feeds the framework's PlayerInput from the game's input actions and the engine's devices, and
 * decides which input method is in force. At the start InstallReaders hands PlayerInput a set of
 * delegates, which it can call whenever it wants a position, button, axis or touch. After that
 * each frame looks at the controller, if it is allowed, and then at fingers and mouse, and both
 * paths ask SetInputMethod for a change. The method itself lives in SettingsManager, while
 * lastMousePosition is kept here to tell a moved mouse from a resting one.
 */
#include "game/services/input/InputSystemIntegration.h"
#include "engine/core/Log.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "game/services/input/CursorVisibleSwitcher.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::InputSystemIntegration)

namespace Vel
{

void InputSystemIntegration::EnableActions(bool isEnabled)
{
    for (engine::InputAction* action : {&movementAction, &holdToRunAction, &interactionAAction, &interactionBAction,
                                        &toggleCursorAction, &cursorMovementAction, &menuAction})
    {
        action->isEnabled = isEnabled;
    }
}

void InputSystemIntegration::OnStarted()
{
    // This must come before SetInputMethod below. It stores a different method, so that the
    // request for KeyboardOrController isn't dropped as a repeat and the simulated cursor gets its
    // first position.
    SetTouchInputMethod();
    InstallReaders();
    lastMousePosition = engine::input.GetPointerPosition();
    // The event is static and outlives any one component, so listeners from before are dropped
    // ahead of the first change announced here.
    OnControlSchemeChanged.Clear();
    SetInputMethod(InputMethod::KeyboardOrController);
}

void InputSystemIntegration::SetTouchInputMethod()
{
    // Written straight to the settings, because SetInputMethod doesn't store TouchScreen.
    KickStarter::settingsManager()->inputMethod = InputMethod::TouchScreen;
    CursorVisibleSwitcher::Instance().HideCursor();
}

void InputSystemIntegration::SetInputMethod(InputMethod inputMethod)
{
    SettingsManager* settings = KickStarter::settingsManager();
    PlayerInput* playerInput = KickStarter::playerInput();
    // Callers may ask on every frame: a request for the method that the settings already hold ends
    // here, without an event and without moving a cursor.
    if (!playerInput || inputMethod == settings->inputMethod) return;

    OnControlSchemeChanged();
    switch (inputMethod)
    {
    case InputMethod::MouseAndKeyboard:
        // The cursor is handed over so that it doesn't jump. Towards the mouse, the real pointer
        // goes to the framework's position; towards the controller, the simulated cursor starts at
        // the real pointer. The settings still hold the old method while this happens.
        engine::input.MovePointer(playerInput->GetMousePosition());
        lastMousePosition = engine::input.GetPointerPosition();
        break;
    case InputMethod::KeyboardOrController:
        playerInput->SetSimulatedCursorPosition(engine::input.GetPointerPosition());
        break;
    // Returning skips the assignment below, so the stored method stays what it was before the
    // finger came down.
    case InputMethod::TouchScreen: return;
    }
    settings->inputMethod = inputMethod;
}

// --- The frame ---

void InputSystemIntegration::OnFrame()
{
    // The mouse comes second, so it wins when both are used in the same frame.
    if (isUseGamepad) UpdateGamepad();
    UpdateMouse();
}

void InputSystemIntegration::UpdateGamepad()
{
    // A left click also sets off this action, since MouseLeft is among its controls. Without the
    // second test, each click would switch to the controller.
    if (interactionAAction.WentDown() && !engine::input.WentDown(engine::Control::MouseLeft))
        SetInputMethod(InputMethod::KeyboardOrController);
    if (interactionBAction.WentDown()) OnBActionPerformed();
    if (!(cursorMovementAction.GetDirection() == engine::Vector2::Zero))
        SetInputMethod(InputMethod::KeyboardOrController);
}

void InputSystemIntegration::OnBActionPerformed()
{
    EventAggregator::Post(this, Tinmoor2::Helpers::GamepadInteractionBEvent());
}

void InputSystemIntegration::UpdateMouse()
{
    // Fingers are handled first and end the method, because a finger also presses the left button
    // and would pass for a used mouse below.
    if (Custom_TouchCount() > 0)
    {
        SetInputMethod(InputMethod::TouchScreen);
        // The tap acts where the finger is, not where the cursor was.
        if (PlayerInput* playerInput = KickStarter::playerInput())
            playerInput->SetSimulatedCursorPosition(engine::input.GetTouches().front().position);
        return;
    }
    if (!engine::input.IsMouseInUse()) return;

    const engine::Vector2 position = engine::input.GetPointerPosition();
    // A held button counts even when the mouse rests. Otherwise any difference does: from (100,
    // 50) to (101, 50) is use, (100, 50) twice is not.
    const bool isUsed = Custom_GetMouseButton(0) || !(position == lastMousePosition);
    // Without isUseGamepad the method stays as it is, but the position is still followed below.
    if (isUseGamepad && isUsed) SetInputMethod(InputMethod::MouseAndKeyboard);
    lastMousePosition = position;
}

// --- Readers ---

void InputSystemIntegration::InstallReaders()
{
    PlayerInput* playerInput = KickStarter::playerInput();
    if (!playerInput) return engine::LogWarning("There is nothing in this scene that reads the game's input actions.");

    // These eight are static and read the engine's input directly, so they work without this
    // component.
    playerInput->InputMousePositionDelegate = &Custom_MousePosition;
    playerInput->InputGetMouseButtonDelegate = &Custom_GetMouseButton;
    playerInput->InputGetMouseButtonDownDelegate = &Custom_GetMouseButtonDown;
    playerInput->InputTouchCountDelegate = &Custom_TouchCount;
    playerInput->InputTouchFingerDelegate = &Custom_TouchFinger;
    playerInput->InputTouchPositionDelegate = &Custom_TouchPosition;
    playerInput->InputTouchDeltaPositionDelegate = &Custom_TouchDeltaPosition;
    playerInput->InputGetTouchPhaseDelegate = &Custom_TouchPhase;

    // The framework's input may outlast this component.
    using Self = engine::Ref<const InputSystemIntegration>;
    // The readers below need the component's actions, so each holds a Ref and tests it on every
    // call. Once it is empty they answer 0, false or a default vector, as if nothing were touched.
    const Self self = this;
    playerInput->InputGetAxisDelegate = [self](std::string_view name) { return self ? self->Custom_GetAxis(name) : 0; };
    playerInput->InputGetButtonDelegate = [self](std::string_view name)
    { return self && self->Custom_GetButton(name); };
    playerInput->InputGetButtonDownDelegate = [self](std::string_view name)
    { return self && self->Custom_GetButtonDown(name); };
    playerInput->InputGetButtonUpDelegate = [self](std::string_view name)
    { return self && self->Custom_GetButtonUp(name); };
    playerInput->InputGetFreeAimDelegate = [self](bool isLocked)
    { return self ? self->Custom_GetFreeAim(isLocked) : engine::Vector2(); };
}

engine::Vector2 InputSystemIntegration::Custom_MousePosition(bool cursorIsLocked)
{
    const engine::Vector2 screen(static_cast<float>(engine::Screen::GetWidth()),
                                 static_cast<float>(engine::Screen::GetHeight()));
    // A locked cursor counts as the middle of the screen: at 1920 by 1080 that is (960, 540),
    // wherever the pointer is.
    return cursorIsLocked ? screen / 2 : engine::input.GetPointerPosition();
}

bool InputSystemIntegration::Custom_GetMouseButton(int button)
{
    // The button is added to MouseLeft to find its control, so the range is checked first. Any
    // index but 0 and 1 reads as not pressed instead of reaching some other control.
    return (button == 0 || button == 1) && engine::input.IsHeld(engine::Control::MouseLeft + button);
}

bool InputSystemIntegration::Custom_GetMouseButtonDown(int button)
{
    return (button == 0 || button == 1) && engine::input.WentDown(engine::Control::MouseLeft + button);
}

float InputSystemIntegration::Custom_GetAxis(std::string_view axisName) const
{
    // Names must match exactly, including case. An unknown one reads 0, the same as an axis at
    // rest.
    if (axisName == "Horizontal") return movementAction.GetDirection().x;
    if (axisName == "Vertical") return movementAction.GetDirection().y;
    if (axisName == "Run") return holdToRunAction.GetValue();
    if (axisName == "CursorHorizontal") return cursorMovementAction.GetDirection().x;
    if (axisName == "CursorVertical") return cursorMovementAction.GetDirection().y;
    return 0;
}

// Finds the action behind a button's name, for the three button readers below. Axis names such as
// "Run" aren't among them, so asking for one as a button gives false.
const engine::InputAction* InputSystemIntegration::GetInputAction(std::string_view axisName) const
{
    if (axisName == "ToggleRun") return &toggleRunAction;
    if (axisName == "InteractionA") return &interactionAAction;
    if (axisName == "InteractionB") return &interactionBAction;
    if (axisName == "ToggleCursor") return &toggleCursorAction;
    if (axisName == "Menu") return &menuAction;
    return nullptr;
}

bool InputSystemIntegration::Custom_GetButton(std::string_view axisName) const
{
    const engine::InputAction* action = GetInputAction(axisName);
    return action && action->IsHeld();
}

bool InputSystemIntegration::Custom_GetButtonDown(std::string_view axisName) const
{
    const engine::InputAction* action = GetInputAction(axisName);
    return action && action->WentDown();
}

bool InputSystemIntegration::Custom_GetButtonUp(std::string_view axisName) const
{
    const engine::InputAction* action = GetInputAction(axisName);
    return action && action->WentUp();
}

engine::Vector2 InputSystemIntegration::Custom_GetFreeAim(bool cursorIsLocked) const
{
    // The same action serves two purposes: it aims while the cursor is locked, and moves the
    // cursor through the "CursorHorizontal" and "CursorVertical" axes. An unlocked cursor
    // therefore gives no aim.
    return cursorIsLocked ? cursorMovementAction.GetDirection() : engine::Vector2();
}

// --- Fingers; one that isn't there reads as one that was taken away ---

static const engine::Touch* FindActiveTouch(int index)
{
    const auto& touches = engine::input.GetTouches();
    // The signed size lets a negative index be compared correctly. With two touches, 0 and 1 find
    // one, while -1 and 2 give nullptr. The pointer leads into the engine's own list, so use it at
    // once and don't keep it.
    return index >= 0 && index < std::ssize(touches) ? &touches[index] : nullptr;
}

int InputSystemIntegration::Custom_TouchCount()
{
    return static_cast<int>(engine::input.GetTouches().size());
}

int InputSystemIntegration::Custom_TouchFinger(int index)
{
    const engine::Touch* touch = FindActiveTouch(index);
    return touch ? touch->finger : -1;
}

engine::Vector2 InputSystemIntegration::Custom_TouchPosition(int index)
{
    const engine::Touch* touch = FindActiveTouch(index);
    const engine::Vector2 position = touch ? touch->position : engine::Vector2();
    engine::LogInfo("(" + std::to_string(position.x) + ", " + std::to_string(position.y) + ")");
    return position;
}

engine::Vector2 InputSystemIntegration::Custom_TouchDeltaPosition(int index)
{
    const engine::Touch* touch = FindActiveTouch(index);
    return touch ? touch->movement : engine::Vector2();
}

engine::TouchPhase InputSystemIntegration::Custom_TouchPhase(int index)
{
    const engine::Touch* touch = FindActiveTouch(index);
    return touch ? touch->phase : engine::TouchPhase::Canceled;
}

} // namespace Vel
