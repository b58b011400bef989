#include "interaction/input/ArrowPrompt.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::ArrowPrompt)

namespace Vel
{

void ArrowPrompt::TurnOff()
{
    if (PlayerInput* input = KickStarter::playerInput()) input->activeArrows = nullptr;
}

} // namespace Vel
