/*
 * Registers a check whose condition is false until a copy changes it.
 */
#include "actions/custom/ActionCheckTemplate.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionCheckTemplate)
