#include "navigation/Paths.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Paths)
