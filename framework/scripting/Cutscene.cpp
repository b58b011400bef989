/*
 * Registers Cutscene for reflection; what it does comes from ActionList.
 */
#include "scripting/Cutscene.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Cutscene)
