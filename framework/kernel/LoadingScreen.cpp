/*
 * Makes the LoadingScreen component known to the engine's type registry.
 */
#include "kernel/LoadingScreen.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::LoadingScreen)
