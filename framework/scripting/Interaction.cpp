/*
 * Registers Interaction with the reflection system; its behaviour comes from ActionList.
 */
#include "scripting/Interaction.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Interaction)
