#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// The scene's hook for custom menu scripts.
class MenuSystem : public engine::Component
{
    REFLECT(MenuSystem, engine::Component)
};

} // namespace Vel
