#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// While it exists, only menus that appear while loading show.
class LoadingMenuDisabler : public engine::Component
{
    REFLECT(LoadingMenuDisabler, engine::Component)
};

} // namespace Vel
