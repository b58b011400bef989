/*
 * Registers the record of a pending hotspot use for reflection.
 */
#include "persistence/HotspotUseData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::HotspotUseData)
