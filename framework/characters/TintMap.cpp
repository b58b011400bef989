#include "characters/TintMap.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::TintMap)
