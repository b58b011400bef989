#include "characters/NPC.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NPC)
