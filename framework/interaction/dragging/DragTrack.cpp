#include "interaction/dragging/DragTrack.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::DragTrack)
