#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Draws the background behind the scene.
class BackgroundCamera : public engine::Component
{
    REFLECT(BackgroundCamera, engine::Component)

public:
    void UpdateRect() {}
};

} // namespace Vel
