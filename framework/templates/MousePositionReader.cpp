/*
 * Puts a `Reader` bound to this component into the player input, and takes it out when the
 * component ends.
 */
#include "templates/MousePositionReader.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::MousePositionReader)

namespace Vel
{

void MousePositionReader::InstallReader()
{
    if (PlayerInput* input = KickStarter::playerInput()) input->InputMousePositionDelegate = Reader{this};
}

void MousePositionReader::OnDestroyed()
{
    PlayerInput* input = KickStarter::playerInput();
    // `target` gives null for a callable of another type, so a reader that came from elsewhere
    // since then stays in place.
    const Reader* installed = input ? input->InputMousePositionDelegate.target<Reader>() : nullptr;
    if (installed && installed->component == this) input->InputMousePositionDelegate = nullptr;
}

} // namespace Vel
