/*
 * Registers a step that adds no behaviour of its own to Action.
 */
#include "game/services/RateUsWindowOpen.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(RateUsWindowOpen)
