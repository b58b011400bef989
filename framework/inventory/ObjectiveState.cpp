#include "inventory/ObjectiveState.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ObjectiveState)
