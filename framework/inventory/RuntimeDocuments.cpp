#include "inventory/RuntimeDocuments.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RuntimeDocuments)
