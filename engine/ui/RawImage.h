#pragma once
#include "engine/core/Ref.h"
#include "engine/ui/Graphic.h"

namespace engine
{

class Texture;

/// Shows a texture on a canvas.
class RawImage : public Graphic
{
    REFLECT(RawImage, Graphic, texture)

public:
    Ref<Texture> texture;

    /// As many units as the texture has pixels.
    void SetNativeSize();

protected:
    void Draw(const Rect& place, float scale) override;
};

} // namespace engine
