/*
 * Registers a step whose Run waits once, then ends.
 */
#include "actions/custom/ActionTemplate.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionTemplate)
