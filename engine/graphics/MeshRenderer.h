#pragma once
#include "engine/graphics/Renderer.h"

namespace engine
{

class Mesh;
class SolidMesh;

/// Shows a mesh at its object's place, unlit and from both sides. Each of the mesh's parts has a material of its own.
class MeshRenderer : public Renderer
{
    REFLECT(MeshRenderer, Renderer, mesh, color)

public:
    Ref<Mesh> mesh;
    Color color = Color::White;

    /// How far it takes one of the mesh's shapes, from 0 to 1; 0 for an index that there isn't.
    float GetShapeWeight(int index) const;
    void SetShapeWeight(int index, float weight);

    Bounds GetBounds() const override;
    void Draw(const CameraView& view) const override;
    bool IsSolid() const override { return mesh; }

private:
    std::vector<float> shapeWeights;

    mutable std::shared_ptr<const SolidMesh> bent; ///< while its shapes have a weight

    std::vector<Vector3> BendVertices() const;
    const std::shared_ptr<const SolidMesh>& GetSolid() const;
};

} // namespace engine
