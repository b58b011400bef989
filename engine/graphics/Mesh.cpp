#include "engine/graphics/Mesh.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::MeshShape)
REGISTER_TYPE(engine::Mesh)
