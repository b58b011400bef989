#include "navigation/PlayerStart.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerStart)
