#include "interaction/CursorManager.h"
#include "engine/reflect/Register.h"
#include "interaction/CursorIcon.h"

REGISTER_TYPE(Vel::CursorManager)
