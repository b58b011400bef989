#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Vel
{

class Menu;

/// The game's menus, as designed.
class MenuManager : public engine::Asset
{
    REFLECT(MenuManager, engine::Asset, menus, globalDepth, scaleTextEffects)

public:
    std::vector<engine::Ref<Menu>> menus;
    int globalDepth = 0; ///< of all menus in the GUI pass
    bool scaleTextEffects = false; ///< outlines and shadows grow with the screen
};

} // namespace Vel
