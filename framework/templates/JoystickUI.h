#pragma once
#include "engine/scene/Component.h"
#include "templates/Joystick.h"
#include "templates/JoystickButton.h"
#include <string_view>
#include <vector>

namespace Vel
{
class PlayerInput;
class _Camera;
} // namespace Vel

namespace Vel::Templates::MobileJoystick
{

/// Lets a player on a touch screen walk with one thumb and look around with the other. Lies on the canvas that holds
/// the joysticks and buttons.
class JoystickUI : public engine::Component
{
    REFLECT(JoystickUI, engine::Component, playerJoystick, autoSetRunState, cameraJoystick, buttons)

public:
    Joystick playerJoystick;
    bool autoSetRunState = true; ///< the player runs when the joystick is pushed far enough
    Joystick cameraJoystick;
    std::vector<Button> buttons;

    engine::Canvas* GetCanvas() const { return canvas; }
    std::vector<int> GetActiveFingerIDs() const;
    /// Keeps the first ones.
    void ResizeButtonArray(int newLength) { buttons.resize(std::max(newLength, 0)); }

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    static constexpr std::string_view runAxis = "Run";

    engine::Ref<engine::Canvas> canvas;
    engine::Ref<PlayerInput> playerInput; ///< that reads the joysticks

    bool IsAnyJoystickUsed() const { return playerJoystick.IsUsed() || cameraJoystick.IsUsed(); }

    // What the framework reads in place of the devices
    float InputGetAxis(std::string_view axis) const;
    bool InputGetButton(std::string_view axis) const;
    engine::Vector2 InputGetFreeAim(bool cursorIsLocked) const;
    bool InputGetMouseButtonDown(int button) const;
    engine::TouchPhase InputGetTouchPhase(int index) const;

    void OnSwitchCamera(_Camera* fromCamera, _Camera* toCamera, float transitionTime);
};

} // namespace Vel::Templates::MobileJoystick
