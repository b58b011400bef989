#include "navigation/NavigationMesh.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NavigationMesh)
