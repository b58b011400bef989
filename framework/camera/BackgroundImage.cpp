#include "camera/BackgroundImage.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::BackgroundImage)
