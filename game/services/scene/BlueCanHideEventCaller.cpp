/*
 * Registers the component, whose one operation sets a global variable to true.
 */
#include "game/services/scene/BlueCanHideEventCaller.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(BlueCanHideEventCaller)
