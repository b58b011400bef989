#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/core/Ref.h"

namespace engine
{

class Texture;

/// Shows a texture on a canvas, stretched to its rectangle, or a plain colour without one.
class RawImage : public Graphic
{
    REFLECT(RawImage, Graphic, texture, isCropped)

public:
    Ref<Texture> texture;
    bool isCropped = false; ///< keeps the texture's shape: what reaches beyond the rectangle is cut off

    /// As many units as the texture has pixels.
    void SetNativeSize();

    void Draw(const CanvasPainter& painter) const override;

private:
    Rect GetShownPart(Vector2 size) const;
};

} // namespace engine
