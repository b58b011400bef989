#pragma once
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/resources/Asset.h"
#include <memory>
#include <vector>

namespace engine
{

class SolidMesh;

/// How a mesh can be bent.
struct MeshShape
{
    REFLECT_VALUE(MeshShape, name, offsets)

    std::string name = {};
    std::vector<Vector3> offsets = {}; ///< where it takes each vertex
};

/// Corners in space and the triangles between them.
class Mesh : public Asset
{
    REFLECT(Mesh, Asset, vertices, triangles, texturePositions, parts, shapes)

public:
    std::vector<Vector3> vertices;
    std::vector<int> triangles;            ///< three places in `vertices` for each
    std::vector<Vector2> texturePositions; ///< of each vertex, from 0 to 1 from the texture's upper left
    std::vector<int> parts;                ///< which of a renderer's materials each triangle shows; else the first
    std::vector<MeshShape> shapes;

    /// As it is drawn; made anew when something has changed.
    const std::shared_ptr<const SolidMesh>& GetSolid() const;

    /// The corners of each triangle; those that name a corner that isn't there are left out.
    template <class Visitor>
    void ForEachTriangle(Visitor&& visit) const
    {
        ForEachNumbered([&](std::size_t, int a, int b, int c) { visit(vertices[a], vertices[b], vertices[c]); });
    }

    /// The same by their numbers: that of the triangle, then those of its corners.
    template <class Visitor>
    void ForEachNumbered(Visitor&& visit) const
    {
        const auto isThere = [&](int index) { return index >= 0 && index < static_cast<int>(vertices.size()); };
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        {
            const int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
            if (isThere(a) && isThere(b) && isThere(c)) visit(i / 3, a, b, c);
        }
    }

private:
    mutable std::shared_ptr<const SolidMesh> solid;
};

} // namespace engine
