/*
 * Registers the Language type; its data is defined in the header.
 */
#include "speech/Language.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Language)
