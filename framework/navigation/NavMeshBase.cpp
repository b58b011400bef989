#include "navigation/NavMeshBase.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NavMeshBase)
