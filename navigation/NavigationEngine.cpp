/*
 * Registers NavigationEngine, the base with overridable hooks, with engine reflection.
 */
#include "navigation/NavigationEngine.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NavigationEngine)
