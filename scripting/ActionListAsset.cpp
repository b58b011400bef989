/*
 * Registers ActionListAsset, the asset form of a script, with engine reflection.
 */
#include "scripting/ActionListAsset.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionListAsset)
