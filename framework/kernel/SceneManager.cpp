/*
 * Registers the scene layout asset type with the engine's reflection.
 */
#include "kernel/SceneManager.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SceneManager)
