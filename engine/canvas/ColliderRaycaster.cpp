#include "engine/canvas/ColliderRaycaster.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::ColliderRaycaster)
