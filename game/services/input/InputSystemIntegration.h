#pragma once
#include "engine/core/Event.h"
#include "engine/input/InputAction.h"
#include "engine/input/Touch.h"
#include "engine/scene/Component.h"
#include <string_view>

namespace Vel
{

enum class InputMethod;

/// Lets the framework read the game's own input actions, and changes between mouse and controller as they are used.
///
/// A finger changes nothing: it acts as the cursor does, and presses the left mouse button. So that a tap counts,
/// `interactionAAction` has MouseLeft among its controls.
class InputSystemIntegration : public engine::Component
{
    REFLECT(InputSystemIntegration, engine::Component, isUseGamepad, movementAction, holdToRunAction, toggleRunAction,
            interactionAAction, interactionBAction, toggleCursorAction, menuAction, cursorMovementAction)

public:
    /// Before all that reads the pointer.
    static constexpr int callbackOrder = -700;

    bool isUseGamepad = false; ///< else neither mouse nor controller changes how the game is played
    engine::InputAction movementAction;
    engine::InputAction holdToRunAction;
    engine::InputAction toggleRunAction;
    engine::InputAction interactionAAction;
    engine::InputAction interactionBAction;
    engine::InputAction toggleCursorAction;
    engine::InputAction menuAction;
    engine::InputAction cursorMovementAction;

    inline static engine::Event<void()> OnControlSchemeChanged; ///< before the change

    void SetTouchInputMethod();
    void SetInputMethod(InputMethod inputMethod);
    void OnBActionPerformed();

protected:
    void OnEnabled() override { EnableActions(true); }
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override { EnableActions(false); }

private:
    engine::Vector2 lastMousePosition;

    void EnableActions(bool isEnabled);
    void InstallReaders();
    void UpdateGamepad();
    void UpdateMouse();

    // What the framework reads in place of the devices
    static engine::Vector2 Custom_MousePosition(bool cursorIsLocked);
    static bool Custom_GetMouseButton(int button);
    static bool Custom_GetMouseButtonDown(int button);
    float Custom_GetAxis(std::string_view axisName) const;
    bool Custom_GetButton(std::string_view axisName) const;
    bool Custom_GetButtonDown(std::string_view axisName) const;
    bool Custom_GetButtonUp(std::string_view axisName) const;
    engine::Vector2 Custom_GetFreeAim(bool cursorIsLocked) const;
    static int Custom_TouchCount();
    static int Custom_TouchFinger(int index);
    static engine::Vector2 Custom_TouchPosition(int index);
    static engine::Vector2 Custom_TouchDeltaPosition(int index);
    static engine::TouchPhase Custom_TouchPhase(int index);

    /// None for a name that isn't used.
    const engine::InputAction* GetInputAction(std::string_view axisName) const;
};

} // namespace Vel
