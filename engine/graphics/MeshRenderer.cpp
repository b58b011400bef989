/*
 * Bends a mesh by its weighted shapes and hands it to the camera view part by part. While no
 * weight is set, GetSolid uses the mesh's own solid form, which other renderers can share;
 * otherwise it keeps one of its own in `bent`, made from BendVertices. The bounds follow the bent
 * vertices too.
 */
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/SolidMesh.h"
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

    // The weights get their places only here; new ones start at 0.
    shapeWeights.resize(mesh->shapes.size());
    shapeWeights[index] = weight;
}

// Needs a mesh, which GetBounds and Draw check before they come here.
std::vector<Vector3> MeshRenderer::BendVertices() const
{
    std::vector<Vector3> vertices = mesh->vertices;
    // The counts may differ: there are no weights before the first is set, and the mesh can be
    // exchanged afterwards.
    for (std::size_t shape = 0; shape < std::min(shapeWeights.size(), mesh->shapes.size()); shape++)
    {
        const std::vector<Vector3>& offsets = mesh->shapes[shape].offsets;
        if (shapeWeights[shape] == 0) continue;
        // Shapes add up: an offset of (0, 2, 0) with the weight 0.5 raises the vertex by 1, on top
        // of what other shapes do.
        for (std::size_t i = 0; i < std::min(vertices.size(), offsets.size()); i++)
            vertices[i] += offsets[i] * shapeWeights[shape];
    }
    return vertices;
}

const std::shared_ptr<const SolidMesh>& MeshRenderer::GetSolid() const
{
    const bool isBent = std::ranges::any_of(shapeWeights, [](float weight) { return weight != 0; });
    return isBent ? SolidMesh::Update(bent, *mesh, BendVertices()) : mesh->GetSolid();
}

Bounds MeshRenderer::GetBounds() const
{
    if (!mesh || mesh->vertices.empty()) return {GetTransform().GetPosition(), {}};

    const Matrix4& toWorld = GetTransform().GetLocalToWorld();
    const std::vector<Vector3> vertices = BendVertices();
    // Starts at a real vertex, since a box from the origin would take in that place as well.
    Bounds bounds{toWorld.MultiplyPoint(vertices.front()), {}};
    for (const Vector3& vertex : vertices)
        bounds.Encapsulate(toWorld.MultiplyPoint(vertex));
    return bounds;
}

void MeshRenderer::Draw(const CameraView& view) const
{
    if (!mesh) return;

    const std::shared_ptr<const SolidMesh>& solid = GetSolid();
    for (std::size_t part = 0; part < solid->GetParts().size(); part++)
    {
        const Material& material = GetMaterial(solid->GetParts()[part].material);
        view.DrawPart(solid, part, GetTransform().GetLocalToWorld(), material.texture, color * material.color);
    }
}

} // namespace engine
