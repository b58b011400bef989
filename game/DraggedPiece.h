#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/scene/Component.h"

namespace engine
{
class Button;
}

/// A piece that one tap takes and another one puts somewhere. A finger that drags it there does both at once, and one
/// that lets go beside everything leaves it taken.
class DraggedPiece : public engine::Component, public engine::DragHandler
{
    REFLECT(DraggedPiece, engine::Component)
    NEEDS(button)

public:
    void OnDrag(engine::PointerEvent&) override {}
    void OnDragEnd(engine::PointerEvent& event) override;

private:
    engine::Ref<engine::Button> button;
};
