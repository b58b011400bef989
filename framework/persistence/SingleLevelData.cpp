#include "persistence/SingleLevelData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SingleLevelData)
