#include "interaction/PlayerCursor.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerCursor)
