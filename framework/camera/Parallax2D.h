#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Moves a layer of the scene against the camera.
class Parallax2D : public engine::Component
{
    REFLECT(Parallax2D, engine::Component)

public:
    /// Once a frame, after the camera.
    void UpdateOffset() {}
};

} // namespace Vel
