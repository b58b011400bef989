/*
 * Registers the PlayerMenus component with the engine's reflection under Vel.
 */
#include "menus/PlayerMenus.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerMenus)
