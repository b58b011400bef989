#include "inventory/InventoryManager.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InventoryManager)
