#include "camera/BackgroundCamera.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::BackgroundCamera)
