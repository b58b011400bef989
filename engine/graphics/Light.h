#pragma once
#include "engine/graphics/Renderer.h"

namespace engine
{

/// A soft round glow over what lies behind it.
class Light : public Renderer
{
    REFLECT(Light, Renderer, color, range)

public:
    Color color = {1, 0.9f, 0.6f, 0.5f};
    float range = 1; ///< how far it reaches, in units

    Bounds GetBounds() const override;
    void Draw(const CameraView& view) const override;
};

} // namespace engine
