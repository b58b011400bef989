#include "camera/_Camera.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::_Camera)
