#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include <algorithm>

REGISTER_TYPE(engine::MeshRenderer)

namespace engine
{

float MeshRenderer::GetShapeWeight(int index) const
{
    return index >= 0 && index < std::ssize(shapeWeights) ? shapeWeights[index] : 0;
}

void MeshRenderer::SetShapeWeight(int index, float weight)
{
    if (!mesh || index < 0 || index >= std::ssize(mesh->shapes)) return;

    shapeWeights.resize(mesh->shapes.size());
    shapeWeights[index] = weight;
}

std::vector<Vector3> MeshRenderer::GetVertices() const
{
    std::vector<Vector3> vertices = mesh->vertices;
    for (std::size_t shape = 0; shape < std::min(shapeWeights.size(), mesh->shapes.size()); shape++)
    {
        const std::vector<Vector3>& offsets = mesh->shapes[shape].offsets;
        if (shapeWeights[shape] == 0) continue;
        for (std::size_t i = 0; i < std::min(vertices.size(), offsets.size()); i++)
            vertices[i] += offsets[i] * shapeWeights[shape];
    }
    const Matrix4& toWorld = GetTransform().GetLocalToWorld();
    for (Vector3& vertex : vertices)
        vertex = toWorld.MultiplyPoint(vertex);
    return vertices;
}

Bounds MeshRenderer::GetBounds() const
{
    if (!mesh || mesh->vertices.empty()) return {GetTransform().GetPosition(), {}};

    const std::vector<Vector3> vertices = GetVertices();
    Bounds bounds{vertices.front(), {}};
    for (const Vector3& vertex : vertices)
        bounds.Encapsulate(vertex);
    return bounds;
}

void MeshRenderer::Draw(const CameraView& view) const
{
    if (!mesh) return;

    struct Triangle
    {
        float distance;
        int part;
        std::array<int, 3> corners;
    };
    const std::vector<Vector3> vertices = GetVertices();
    std::vector<Triangle> triangles;
    mesh->ForEachNumbered(
        [&](std::size_t triangle, int a, int b, int c)
        {
            const Vector3 middle = (vertices[a] + vertices[b] + vertices[c]) / 3;
            const int part = triangle < mesh->parts.size() ? std::max(mesh->parts[triangle], 0) : 0;
            triangles.push_back({view.GetDistance(middle), part, {a, b, c}});
        });
    // What is nearer covers what lies behind it.
    std::ranges::stable_sort(triangles, std::greater(), &Triangle::distance);

    std::vector<Vector3> corners;
    std::vector<Vector2> texturePositions;
    for (std::size_t i = 0; i < triangles.size(); i++)
    {
        const Triangle& triangle = triangles[i];
        for (const int corner : triangle.corners)
        {
            corners.push_back(vertices[corner]);
            const bool isPlaced = corner < std::ssize(mesh->texturePositions);
            texturePositions.push_back(isPlaced ? mesh->texturePositions[corner] : Vector2());
        }
        const bool isLastOfPart = i + 1 == triangles.size() || triangles[i + 1].part != triangle.part;
        if (!isLastOfPart) continue;

        const Material& material = GetMaterial(triangle.part);
        view.DrawTriangles(material.texture, corners, texturePositions, color * material.color);
        corners.clear();
        texturePositions.clear();
    }
}

} // namespace engine
