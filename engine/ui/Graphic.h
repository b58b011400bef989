#pragma once
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/scene/Component.h"

namespace engine
{

/// Something to see on a canvas that covers the screen. It lies around the place of its object, which counts from the
/// middle of the screen, in units of the canvas.
class Graphic : public Component
{
    REFLECT(Graphic, Component, size, color)

public:
    Vector2 size = {100, 100};
    Color color = Color::White;

protected:
    void OnGui() override;
    /// With the place in pixels from the upper left, and the pixels in one unit.
    virtual void Draw(const Rect& place, float scale) = 0;
};

} // namespace engine
