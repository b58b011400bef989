#include "menus/Menu.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"

REGISTER_TYPE(Vel::Menu)

namespace Vel
{

void Menu::MatchInteractions(Hotspot* hotspot, bool /*includeInventory*/)
{
    forHotspot = hotspot;
    forInvInstance = nullptr;
}

void Menu::MatchInteractions(InvInstance* invInstance, bool /*includeInventory*/)
{
    forHotspot = nullptr;
    forInvInstance = invInstance;
}

} // namespace Vel
