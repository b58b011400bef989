/*
 * Registers the abstract base of the colliders with the reflection system.
 */
#include "engine/shapes/Collider.h"
#include "engine/bodies/Body.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Collider)
