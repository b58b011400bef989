/*
 * Registers InvActionList with the reflection system; its behaviour comes from ActionListAsset.
 */
#include "scripting/InvActionList.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InvActionList)
