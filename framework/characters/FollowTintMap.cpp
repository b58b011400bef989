#include "characters/FollowTintMap.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::FollowTintMap)
