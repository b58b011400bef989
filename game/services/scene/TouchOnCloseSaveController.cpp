/*
 * Registers the component, whose SaveGame operation has an empty body.
 */
#include "game/services/scene/TouchOnCloseSaveController.h"
#include "engine/reflect/Register.h"
#include "game/services/scene/BackgroundActionListStarter.h"

REGISTER_TYPE(TouchOnCloseSaveController)
