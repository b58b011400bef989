/*
 * Registers the type for reflection; the class adds nothing to NavMeshSegment.
 */
#include "navigation/StaticObstacle.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::StaticObstacle)
