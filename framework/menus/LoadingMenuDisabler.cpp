#include "menus/LoadingMenuDisabler.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::LoadingMenuDisabler)
