#pragma once
#include "engine/math/Bounds.h"
#include "engine/math/Vector2.h"
#include <memory>
#include <span>
#include <vector>

namespace engine
{

class Mesh;

struct SolidVertex
{
    Vector3 position;
    Vector2 texturePosition;

    bool operator==(const SolidVertex&) const = default;
};

/// The triangles of a mesh as they are drawn. The graphics card keeps them for as long as somebody here does.
class SolidMesh
{
public:
    /// What shows the same material; three vertices for each triangle.
    struct Part
    {
        int material;
        std::span<const SolidVertex> vertices;
        Bounds bounds;
        float textureLength; ///< how many units a whole texture spans, on average; 0 when it is nowhere spread out
    };

    /// The corners may be elsewhere than the mesh has them.
    SolidMesh(const Mesh& mesh, std::vector<Vector3> corners);
    SolidMesh(const SolidMesh&) = delete;
    SolidMesh& operator=(const SolidMesh&) = delete;

    /// Makes a kept one anew when the mesh is no longer the same.
    static const std::shared_ptr<const SolidMesh>& Update(std::shared_ptr<const SolidMesh>& kept, const Mesh& mesh,
                                                          const std::vector<Vector3>& corners);

    const std::vector<SolidVertex>& GetVertices() const { return vertices; }
    const std::vector<Part>& GetParts() const { return parts; }

private:
    // What it was made from
    std::vector<Vector3> corners;
    std::vector<int> triangles;
    std::vector<Vector2> texturePositions;
    std::vector<int> materials;

    std::vector<SolidVertex> vertices;
    std::vector<Part> parts;

    bool IsOf(const Mesh& mesh, const std::vector<Vector3>& newCorners) const;
};

} // namespace engine
