#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// A view of the scene that the main camera can take.
class _Camera : public engine::Component
{
    REFLECT(_Camera, engine::Component)

public:
    bool isDragControlled = false; ///< the player moves it by dragging

    /// Once a frame.
    virtual void _Update() {}
    /// Follows the player again, after another one became active.
    virtual void ResetTarget() {}
};

} // namespace Vel
