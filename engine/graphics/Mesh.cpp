/*
 * Has SolidMesh::Update bring the kept `solid` in line with the mesh's own vertices.
 */
#include "engine/graphics/Mesh.h"
#include "engine/graphics/SolidMesh.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::MeshShape)
REGISTER_TYPE(engine::Mesh)

namespace engine
{

const std::shared_ptr<const SolidMesh>& Mesh::GetSolid() const
{
    return SolidMesh::Update(solid, *this, vertices);
}

} // namespace engine
