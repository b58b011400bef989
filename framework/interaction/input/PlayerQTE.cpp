#include "interaction/input/PlayerQTE.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerQTE)
