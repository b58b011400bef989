/*
 * Only registers the kind of ground with the reflection system.
 */
#include "characters/Surface.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Surface)
