#include "persistence/remember/RememberHotspot.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RememberHotspot)
