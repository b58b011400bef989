#include "scripting/MenuActionList.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuActionList)
