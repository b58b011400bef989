#include "interaction/dragging/DragBase.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::DragBase)
