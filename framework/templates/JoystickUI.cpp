/*
 * Puts the joysticks and buttons of a touch screen in the place of the devices that the framework
 * reads. While enabled, it lends its readers to the player input as delegates. `OnFrame` lets the
 * controls take and free their fingers, and the readers then answer from the state of the
 * joysticks, or from the engine's input for names that no joystick has. The buttons don't pass
 * through the readers but simulate their inputs themselves.
 */
#include "templates/JoystickUI.h"
#include "camera/GameCameraThirdPerson.h"
#include "engine/canvas/Canvas.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelScreen.h"

REGISTER_TYPE(Vel::Templates::MobileJoystick::JoystickUI)

namespace Vel::Templates::MobileJoystick
{

void JoystickUI::OnEnabled()
{
    Listen(EventManager::OnSwitchCamera, &JoystickUI::OnSwitchCamera);
    playerInput = KickStarter::playerInput();
    if (!playerInput) return;

    // The delegates hold a bare pointer to this component, so `OnDisabled` has to take them out
    // again. It uses the same `playerInput` that is remembered here.
    playerInput->InputGetAxisDelegate = [this](std::string_view axis) { return InputGetAxis(axis); };
    playerInput->InputGetButtonDelegate = [this](std::string_view axis) { return InputGetButton(axis); };
    playerInput->InputGetFreeAimDelegate = [this](bool isLocked) { return InputGetFreeAim(isLocked); };
    playerInput->InputGetMouseButtonDownDelegate = [this](int button) { return InputGetMouseButtonDown(button); };
    playerInput->InputGetTouchPhaseDelegate = [this](int index) { return InputGetTouchPhase(index); };
}

void JoystickUI::OnDisabled()
{
    if (!playerInput) return;

    playerInput->InputGetAxisDelegate = nullptr;
    playerInput->InputGetButtonDelegate = nullptr;
    playerInput->InputGetFreeAimDelegate = nullptr;
    playerInput->InputGetMouseButtonDownDelegate = nullptr;
    playerInput->InputGetTouchPhaseDelegate = nullptr;
}

void JoystickUI::OnStarted()
{
    canvas = GetComponent<engine::Canvas>();
}

void JoystickUI::OnFrame()
{
    if (!canvas) return;

    // The order decides who gets a new finger. `cameraJoystick` already finds what
    // `playerJoystick` took among the active fingers, so the player's joystick wins where the two
    // overlap.
    playerJoystick.Update(*this);
    cameraJoystick.Update(*this);
    for (Button& button : buttons)
        button.Update(*this);
}

void JoystickUI::OnLateFrame()
{
    playerJoystick.LateUpdate();
    cameraJoystick.LateUpdate();
}

std::vector<int> JoystickUI::GetActiveFingerIDs() const
{
    std::vector<int> fingers;
    const auto add = [&](const BaseUI& control)
    {
        if (control.IsUsed()) fingers.push_back(control.fingerID);
    };
    add(playerJoystick);
    add(cameraJoystick);
    for (const Button& button : buttons)
        add(button);
    return fingers;
}

// --- Readers ---

float JoystickUI::InputGetAxis(std::string_view axis) const
{
    // The camera's joystick is asked first and wins if both have the same axis name. A joystick's
    // axis gives 0 while it is untouched and doesn't fall back on the devices.
    for (const Joystick* joystick : {&cameraJoystick, &playerJoystick})
    {
        if (axis == joystick->horizontalAxis) return joystick->GetDragVector().x * joystick->effectScaler;
        if (axis == joystick->verticalAxis) return joystick->GetDragVector().y * joystick->effectScaler;
    }
    const auto* input = engine::input.Find(axis);
    return input ? input->value : 0;
}

bool JoystickUI::InputGetButton(std::string_view axis) const
{
    const auto selected = KickStarter::runtimeInventory()->selectedInstance;
    // The push decides about running only while the player's joystick is held and no item is
    // selected. In other cases the run input is read like the rest.
    if (axis == runAxis && autoSetRunState && playerJoystick.IsUsed() && !InvInstance::IsValid(selected.get()))
    {
        const float push = playerJoystick.GetDragVector().Length() / static_cast<float>(VelScreen::LongestDimension());
        return push > KickStarter::settingsManager()->dragRunThreshold;
    }
    const auto* input = engine::input.Find(axis);
    return input && input->isHeld;
}

engine::Vector2 JoystickUI::InputGetFreeAim(bool /*cursorIsLocked*/) const
{
    return cameraJoystick.GetDragVector() * cameraJoystick.effectScaler * 0.01f;
}

bool JoystickUI::InputGetMouseButtonDown(int button) const
{
    // A thumb on a joystick mustn't count as a click in the scene as well. Only the two joysticks
    // block it, not the buttons.
    return !IsAnyJoystickUsed() && engine::input.WentDown(engine::Control::MouseLeft + button);
}

engine::TouchPhase JoystickUI::InputGetTouchPhase(int index) const
{
    const auto& touches = engine::input.GetTouches();
    const bool isThere = index >= 0 && index < std::ssize(touches);
    // Canceled stands both for an index without a touch and for touches that are withheld while a
    // joystick is in use.
    return isThere && !IsAnyJoystickUsed() ? touches[index].phase : engine::TouchPhase::Canceled;
}

void JoystickUI::OnSwitchCamera(_Camera* /*fromCamera*/, _Camera* toCamera, float /*transitionTime*/)
{
    auto* thirdPerson = engine::Cast<GameCameraThirdPerson>(toCamera);
    if (!thirdPerson) return;

    thirdPerson->isDragControlled = false;
    // The camera asks for its axes by name, so with the joystick's names its questions end in
    // `InputGetAxis`. Other kinds of camera are left as they are.
    thirdPerson->spinAxis = cameraJoystick.horizontalAxis;
    thirdPerson->pitchAxis = cameraJoystick.verticalAxis;
}

} // namespace Vel::Templates::MobileJoystick
