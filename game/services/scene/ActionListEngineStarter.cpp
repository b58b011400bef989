/*
 * Registers the component, whose lists run when it starts.
 */
#include "game/services/scene/ActionListEngineStarter.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(ActionListEngineStarter)
