#pragma once
#include "engine/canvas/RectTransform.h"
#include "engine/math/Color.h"

namespace engine
{

class CanvasPainter;

/// Something to see on a canvas. The pointer finds its rectangle, or only what lies behind when it is no target.
/// A disabled one is neither drawn nor found.
class Graphic : public Component
{
    REFLECT(Graphic, Component, color, isRaycastTarget)

public:
    Color color = Color::White;
    bool isRaycastTarget = true;

    /// Its object's; made with the graphic where there is none.
    RectTransform& GetRectTransform() const;

    virtual void Draw(const CanvasPainter& painter) const = 0;

protected:
    void OnCreated() override { GetRectTransform(); }

private:
    friend class Canvas;
    friend class Selectable;

    Color tint = Color::White; ///< by the control that it belongs to
};

} // namespace engine
