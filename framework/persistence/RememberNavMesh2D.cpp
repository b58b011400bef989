/*
 * Registers this recorder type, which adds no reflected fields to `Remember`.
 */
#include "persistence/RememberNavMesh2D.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RememberNavMesh2D)
