#include "characters/SortingMap.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SortingMap)
