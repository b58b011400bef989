/*
 * Only registers the type; its arranging is inline in the header.
 */
#include "engine/canvas/HorizontalLayout.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::HorizontalLayout)
