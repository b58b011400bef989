#pragma once
#include "engine/math/Vector3.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{

/// Corners in space and the triangles between them.
class Mesh : public Asset
{
    REFLECT(Mesh, Asset, vertices, triangles)

public:
    std::vector<Vector3> vertices;
    std::vector<int> triangles; ///< three places in `vertices` for each

    /// The corners of each triangle; those that name a corner that isn't there are left out.
    template <class Visitor>
    void ForEachTriangle(Visitor&& visit) const
    {
        const auto isThere = [&](int index) { return index >= 0 && index < static_cast<int>(vertices.size()); };
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        {
            const int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
            if (isThere(a) && isThere(b) && isThere(c)) visit(vertices[a], vertices[b], vertices[c]);
        }
    }
};

} // namespace engine
