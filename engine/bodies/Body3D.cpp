/*
 * Registers the solid body, which otherwise behaves as `Body` does.
 */
#include "engine/bodies/Body3D.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Body3D)
