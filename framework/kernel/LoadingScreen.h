#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Marks the game's loading scene for its designers.
class LoadingScreen : public engine::Component
{
    REFLECT(LoadingScreen, engine::Component)
};

} // namespace Vel
