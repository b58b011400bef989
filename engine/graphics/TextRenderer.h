#pragma once
#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextStyle.h"

namespace engine
{

/// Shows a text in the world, sharp at any distance. Its anchor is what lies at its object's place: with `Bottom` the
/// text stands above it.
class TextRenderer : public Renderer
{
    REFLECT(TextRenderer, Renderer, text, style, width, pixelsPerUnit)

public:
    std::string text;
    TextStyle style;
    float width = 0; ///< in units, where the lines of a style that wraps break; 0 for no limit
    float pixelsPerUnit = 100;

    Bounds GetBounds() const override;
    void Draw(const CameraView& view) const override;

private:
    /// In pixels, y down.
    Rect GetPlace() const;
    /// The rectangle's corners in the world, round from the lower left one.
    std::array<Vector3, 4> GetCorners(const Rect& place) const;
};

} // namespace engine
