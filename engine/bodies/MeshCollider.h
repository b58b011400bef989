#pragma once
#include "engine/bodies/Collider3D.h"
#include "engine/core/Ref.h"

namespace engine
{

class Mesh;

/// The triangles of a mesh, from both sides; they enclose nothing. As a trigger or on a `Body` it is what a sheet
/// wrapped around the mesh would hold.
class MeshCollider : public Collider3D
{
    REFLECT(MeshCollider, Collider3D, mesh)

public:
    Ref<Mesh> mesh;

    Bounds GetBounds() const override;
    Vector3 ClosestPoint(const Vector3& point) const override;
    void CollectTriangles(std::vector<Vector3>& corners) const override;
};

} // namespace engine
