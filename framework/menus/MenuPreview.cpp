/*
 * Registers a component that has no behaviour of its own.
 */
#include "menus/MenuPreview.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuPreview)
