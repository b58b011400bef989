#include "inventory/Container.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Container)
