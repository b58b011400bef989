#pragma once
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Rect.h"
#include <array>

namespace engine
{

class CameraView;
class RectTransform;
class Texture;

/// Draws the graphics of a canvas, on the screen or through a camera.
class CanvasPainter
{
public:
    /// Without a view, the units of the world are pixels of the screen.
    explicit CanvasPainter(const CameraView* view = nullptr) : view(view) {}

    /// The graphic that is drawn next.
    void Begin(const RectTransform& rect, const Color& newTint);
    /// Pixels in one unit of it.
    float GetPixelsPerUnit() const;

    /// Whether a place of the graphic may be seen.
    bool IsOnScreen(const Rect& place) const;

    /// A place of the graphic, from its pivot, with y up. A part of the texture with y down, from 0 to 1. Without a
    /// texture the place has the plain colour. The magnification is that of the painter.
    void DrawRect(const Texture* texture, const Rect& place, const Rect& part, const Color& color,
                  float magnification = 0) const;

    /// Pixels from the lower left; nothing is drawn outside.
    void SetClip(const Rect& clip) const;
    void EndClip() const;

private:
    const CameraView* view;
    const Matrix4* toWorld = nullptr;
    Color tint;

    std::array<Vector3, 4> FindCorners(const Rect& place) const;
};

} // namespace engine
