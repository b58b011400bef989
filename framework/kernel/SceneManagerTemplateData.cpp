/*
 * Registers the palette entry type with the engine's reflection.
 */
#include "kernel/SceneManagerTemplateData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SceneManagerTemplateData)
