#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Vel
{

class Menu;

/// While it exists, only menus that appear while loading show. Lies in a loading scene.
class LoadingMenuDisabler : public engine::Component
{
    REFLECT(LoadingMenuDisabler, engine::Component)

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<engine::Ref<Menu>> menusToReEnable;
};

} // namespace Vel
