/*
 * Registers ActionList; Action.h supplies the complete type of its steps.
 */
#include "scripting/ActionList.h"
#include "engine/reflect/Register.h"
#include "scripting/Action.h"

REGISTER_TYPE(Vel::ActionList)
