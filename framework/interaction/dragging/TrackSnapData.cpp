#include "interaction/dragging/TrackSnapData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::TrackSnapData)
