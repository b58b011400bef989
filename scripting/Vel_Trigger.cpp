/*
 * Registers Vel_Trigger, a kind of ActionList, with the engine's reflection.
 */
#include "scripting/Vel_Trigger.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Vel_Trigger)
