/*
 * Makes the abstract base of event bindings known to reflection.
 */
#include "events/EventBase.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::EventBase)
