#include "persistence/remember/RememberAnimator.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RememberAnimator)
