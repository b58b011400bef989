#include "inventory/SceneItem.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SceneItem)
