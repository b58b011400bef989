#pragma once
#include "engine/graphics/Renderer.h"
#include "engine/math/Vector3.h"
#include <array>

namespace engine
{

class Sprite;

/// Shows a sprite at its object's place.
class SpriteRenderer : public Renderer
{
    REFLECT(SpriteRenderer, Renderer, sprite, color, flipX, flipY)

public:
    Ref<Sprite> sprite;
    Color color = Color::White;
    bool flipX = false; ///< mirrored about the pivot
    bool flipY = false;

    Bounds GetBounds() const override;
    void Draw(const CameraView& view) const override;

private:
    /// In the world: lower left, lower right, upper right, upper left of the picture.
    std::array<Vector3, 4> GetCorners() const;
};

} // namespace engine
