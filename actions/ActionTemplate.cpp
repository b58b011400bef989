/*
 * Registers Vel::ActionTemplate with the engine's type reflection, and does nothing else.
 */
#include "actions/ActionTemplate.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionTemplate)
