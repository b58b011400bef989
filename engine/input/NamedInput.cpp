/*
 * Registers the `NamedInput` struct with the engine's reflection.
 */
#include "engine/input/NamedInput.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::NamedInput)
