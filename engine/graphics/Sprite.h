#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"
#include "engine/resources/Asset.h"

namespace engine
{

class Texture;

/// A picture, or a part of one, with its size in the world. Every picture file is also a sprite of the same name.
class Sprite : public Asset
{
    REFLECT(Sprite, Asset, texture, part, pivot, pixelsPerUnit)

public:
    Ref<Texture> texture;
    Rect part;                    ///< in pixels from the picture's upper left; all of it when empty
    Vector2 pivot = {0.5f, 0.5f}; ///< what lies at the object's place, in fractions from the lower left
    float pixelsPerUnit = 100;

    Rect GetPixelRect() const; ///< the part
    /// From the pivot, in units.
    Rect GetPlace() const;
    /// As the painter takes it.
    Rect GetTexturePart() const;

    void OnLoaded() override;
};

} // namespace engine
