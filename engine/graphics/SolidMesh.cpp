/*
 * Turns an indexed mesh into a flat list of vertices, three for each triangle, grouped by material
 * so that each part is one unbroken run. The constructor also keeps copies of what it read, and
 * Update compares them with the current mesh. A difference leads to a new object, so other holders
 * of the old one see no change.
 */
#include "engine/graphics/SolidMesh.h"
#include "engine/graphics/Mesh.h"
#include <cstring>
#include <map>

namespace engine
{
namespace
{

template <class T>
bool IsSame(const std::vector<T>& one, const std::vector<T>& other)
{
    // Bytes are compared, so 0 and -0 count as different, which costs only a needless rebuild.
    // Empty lists skip memcmp, as their data may be null.
    return one.size() == other.size() &&
           (one.empty() || std::memcmp(one.data(), other.data(), one.size() * sizeof(T)) == 0);
}

Bounds MeasureBounds(std::span<const SolidVertex> vertices)
{
    Bounds bounds = {vertices.front().position, {}};
    for (const SolidVertex& vertex : vertices)
        bounds.Encapsulate(vertex.position);
    return bounds;
}

float MeasureTextureLength(std::span<const SolidVertex> vertices)
{
    // Both sums hold doubled areas, so the factor cancels out. A right triangle with legs of 2 in
    // space and 0.5 in the texture gives 4 / 0.25 = 16, thus a length of 4.
    double space = 0, texture = 0;
    for (std::size_t i = 0; i < vertices.size(); i += 3)
    {
        const SolidVertex &a = vertices[i], &b = vertices[i + 1], &c = vertices[i + 2];
        const Vector2 toB = b.texturePosition - a.texturePosition, toC = c.texturePosition - a.texturePosition;
        const float area = std::abs(toB.x * toC.y - toB.y * toC.x);
        if (area == 0) continue;
        texture += area;
        space += Cross(b.position - a.position, c.position - a.position).Length();
    }
    return texture > 0 ? static_cast<float>(std::sqrt(space / texture)) : 0;
}

} // namespace

SolidMesh::SolidMesh(const Mesh& mesh, std::vector<Vector3> newCorners)
    : corners(std::move(newCorners)),
      triangles(mesh.triangles),
      texturePositions(mesh.texturePositions),
      materials(mesh.parts)
{
    std::map<int, std::vector<SolidVertex>> byMaterial;
    const auto vertexAt = [&](int corner)
    {
        const bool isPlaced = corner < std::ssize(texturePositions);
        const Vector2 place = isPlaced ? texturePositions[corner] : Vector2();
        return SolidVertex{corners[corner], {Clamp01(place.x), Clamp01(place.y)}};
    };
    mesh.ForEachNumbered(
        [&](std::size_t triangle, int a, int b, int c)
        {
            // Triangles without an entry, or with a negative one, go to material 0.
            const int material = triangle < materials.size() ? std::max(materials[triangle], 0) : 0;
            std::vector<SolidVertex>& part = byMaterial[material];
            part.insert(part.end(), {vertexAt(a), vertexAt(b), vertexAt(c)});
        });
    for (const auto& [material, part] : byMaterial)
        vertices.insert(vertices.end(), part.begin(), part.end());

    // The spans point into vertices, so they are taken only once it is complete; growing it later
    // would leave them dangling.
    std::span<const SolidVertex> rest = vertices;
    for (const auto& [material, part] : byMaterial)
    {
        parts.push_back({material, rest.first(part.size()), MeasureBounds(part), MeasureTextureLength(part)});
        rest = rest.subspan(part.size());
    }
}

bool SolidMesh::IsOf(const Mesh& mesh, const std::vector<Vector3>& newCorners) const
{
    return IsSame(corners, newCorners) && IsSame(triangles, mesh.triangles) && IsSame(materials, mesh.parts) &&
           IsSame(texturePositions, mesh.texturePositions);
}

const std::shared_ptr<const SolidMesh>& SolidMesh::Update(std::shared_ptr<const SolidMesh>& kept, const Mesh& mesh,
                                                          const std::vector<Vector3>& corners)
{
    if (!kept || !kept->IsOf(mesh, corners)) kept = std::make_shared<const SolidMesh>(mesh, corners);
    return kept;
}

} // namespace engine
