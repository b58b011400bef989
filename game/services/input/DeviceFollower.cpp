/*
 * Changes the input method as soon as the player uses the device that isn't in use. OnFrame checks
 * the pointer and, if need be, the controller, and calls UseController only when the method has to
 * change. Turning to the controller also places the simulated cursor and selects a menu element.
 */
#include "game/services/input/DeviceFollower.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(DeviceFollower)

void DeviceFollower::OnStarted()
{
    // Otherwise the first frame would compare the pointer with a position that was never read, and
    // could take that for a movement.
    lastPointerPosition = engine::input.GetPointerPosition();
}

void DeviceFollower::OnFrame()
{
    const bool isInUse = Vel::KickStarter::settingsManager()->inputMethod == Vel::InputMethod::KeyboardOrController;
    // Asked even when the answer isn't needed, because the call also stores the pointer's
    // position. If it were skipped while the mouse is in use, an old movement would count as new
    // right after the change to the controller.
    const bool isPointerUsed = IsPointerUsed();
    if (isInUse ? isPointerUsed : IsControllerUsed()) UseController(!isInUse);
}

bool DeviceFollower::IsControllerUsed()
{
    constexpr float push = 0.3f; // a stick at rest may still lean a little
    constexpr int first = static_cast<int>(engine::Control::ButtonSouth);
    constexpr int last = static_cast<int>(engine::Control::RightStickRight);
    // Relies on the controller's buttons and sticks forming one unbroken run of values in Control.
    for (int control = first; control <= last; control++)
    {
        if (engine::input.GetValue(static_cast<engine::Control>(control)) > push) return true;
    }
    return false;
}

bool DeviceFollower::IsPointerUsed()
{
    const engine::Vector2 position = engine::input.GetPointerPosition();
    // The exchange stores the new position and returns the old one, so a movement counts in one
    // frame only.
    const bool hasMoved = !(std::exchange(lastPointerPosition, position) == position);
    return hasMoved || engine::input.IsHeld(engine::Control::MouseLeft);
}

void DeviceFollower::UseController(bool isUsed)
{
    using Vel::KickStarter;
    KickStarter::settingsManager()->inputMethod =
        isUsed ? Vel::InputMethod::KeyboardOrController : Vel::InputMethod::MouseAndKeyboard;
    Vel::MenuManager* menus = KickStarter::menuManager();
    // Both flags follow the device in either direction; what comes after the return is for the
    // controller alone.
    menus->keyboardControlWhenPaused = menus->keyboardControlWhenDialogOptions = isUsed;
    if (!isUsed) return;

    // The cursor goes on from where the pointer was left, if it has ever been used, and a menu that is open gets its
    // first choice.
    Vel::PlayerInput* input = KickStarter::playerInput();
    const engine::Vector2 pointer = engine::input.GetPointerPosition();
    if (input && !(pointer == engine::Vector2::Zero)) input->SetSimulatedCursorPosition(pointer);
    KickStarter::playerMenus()->FindFirstSelectedElement(nullptr, true);
}
