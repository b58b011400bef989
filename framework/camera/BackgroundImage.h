#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// A picture that a camera shows behind the scene.
class BackgroundImage : public engine::Component
{
    REFLECT(BackgroundImage, engine::Component)
};

} // namespace Vel
