#include "persistence/remember/RememberSceneItem.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RememberSceneItem)
