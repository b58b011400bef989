/*
 * Registers Menu, whose members stand in the header, with engine reflection.
 */
#include "menus/Menu.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Menu)
