/*
 * Registers a component that has no data or behaviour of its own.
 */
#include "game/services/scene/TemplateCreator.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(TemplateCreator)
