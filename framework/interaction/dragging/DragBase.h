#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Something that the player can grab and move.
class DragBase : public engine::Component
{
    REFLECT(DragBase, engine::Component)

public:
    // Called by the frame driver
    virtual void UpdateMovement() {}
    virtual void _FixedUpdate() {}
    virtual void DrawGrabIcon() {}
};

} // namespace Vel
