#include "scripting/VariablesManager.h"
#include "engine/reflect/Register.h"
#include "scripting/Timer.h"

REGISTER_TYPE(Vel::VariablesManager)
