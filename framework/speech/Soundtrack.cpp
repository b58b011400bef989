/*
 * Registers Soundtrack, whose members are defined in its header.
 */
#include "speech/Soundtrack.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Soundtrack)
