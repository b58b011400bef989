#pragma once
#include "templates/BaseUI.h"

namespace Vel
{
class Sound;
}

namespace Vel::Templates::MobileJoystick
{

class JoystickUI;

/// Presses a named input.
struct Button : BaseUI
{
    REFLECT_RECORD(Button, BaseUI, soundOnPress, inputName, isContinuous)

    engine::Ref<Sound> soundOnPress;
    std::string inputName;
    bool isContinuous = false; ///< in every frame, for as long as the finger is down

    void Update(const JoystickUI& joystickUI);

private:
    void Press() const;
};

} // namespace Vel::Templates::MobileJoystick
