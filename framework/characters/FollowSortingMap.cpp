#include "characters/FollowSortingMap.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::FollowSortingMap)
