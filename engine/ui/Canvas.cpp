/*
 * Registers the canvas component with the reflection; its data stands in the header.
 */
#include "engine/ui/Canvas.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Canvas)
