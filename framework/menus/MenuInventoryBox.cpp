/*
 * Registers the box's type with the reflection system, nothing more.
 */
#include "menus/MenuInventoryBox.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuInventoryBox)
