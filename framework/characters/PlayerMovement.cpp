#include "characters/PlayerMovement.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerMovement)
