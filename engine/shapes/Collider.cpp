#include "engine/shapes/Collider.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Collider)
