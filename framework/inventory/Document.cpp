#include "inventory/Document.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Document)
