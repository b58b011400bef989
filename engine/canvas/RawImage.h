#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/core/Ref.h"

namespace engine
{

class Texture;

/// Shows a texture on a canvas, stretched to its rectangle, or a plain colour without one.
class RawImage : public Graphic
{
    REFLECT(RawImage, Graphic, texture)

public:
    Ref<Texture> texture;

    /// As many units as the texture has pixels.
    void SetNativeSize();

    void Draw(const CanvasPainter& painter) const override;
};

} // namespace engine
