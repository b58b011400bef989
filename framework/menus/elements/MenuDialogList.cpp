#include "menus/elements/MenuDialogList.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuDialogList)
