#include "camera/Parallax2D.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Parallax2D)
