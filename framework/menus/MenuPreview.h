#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Shows menus while a scene is being designed; a running game needs nothing of it.
class MenuPreview : public engine::Component
{
    REFLECT(MenuPreview, engine::Component)
};

} // namespace Vel
