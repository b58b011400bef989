/*
 * Holds the finger that touches the button and simulates the named input, once or for as long as
 * the finger stays. It lets go when gameplay stops or the boundary is hidden, and a button without
 * an input name takes no finger.
 */
#include "templates/JoystickButton.h"
#include "engine/canvas/RectTransform.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "sound/Sound.h"
#include "templates/JoystickUI.h"

REGISTER_TYPE(Vel::Templates::MobileJoystick::Button)

namespace Vel::Templates::MobileJoystick
{

void Button::Update(const JoystickUI& joystickUI)
{
    if (!boundary || !boundary->Owner().IsActive())
    {
        fingerID = -1;
        return;
    }
    const bool isInGameplay = KickStarter::stateHandler()->IsInGameplay();
    if (IsUsed())
    {
        if (!isInGameplay || !IsStillTouching()) fingerID = -1;
        else if (isContinuous) Press();
    }
    else if (isInGameplay && !inputName.empty())
    {
        // The index is stored as it comes, and `IsUsed` then tells whether there was a touch. The
        // sound belongs to this first press, not to the repeated ones above.
        fingerID = GetBeginningTouchIndex(*joystickUI.GetCanvas());
        if (IsUsed())
        {
            if (soundOnPress) soundOnPress->Play(false);
            Press();
        }
    }
    UpdateVisibility(isInGameplay);
}

void Button::Press() const
{
    if (PlayerInput* input = KickStarter::playerInput()) input->SimulateInputButton(inputName);
}

} // namespace Vel::Templates::MobileJoystick
