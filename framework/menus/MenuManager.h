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
    REFLECT(MenuManager, engine::Asset, menus, globalDepth, scaleTextEffects, keyboardControlWhenPaused,
            keyboardControlWhenDialogOptions, hasUpgraded)

public:
    std::vector<engine::Ref<Menu>> menus;
    int globalDepth = 0;           ///< of all menus in the GUI pass
    bool scaleTextEffects = false; ///< outlines and shadows grow with the screen
    // Keys and controllers move from one menu element to the next, and no cursor shows
    bool keyboardControlWhenPaused = false;
    bool keyboardControlWhenDialogOptions = false;
    bool hasUpgraded = false; ///< the two above hold as they are, whatever the input method

    /// Without a mouse or a finger, the keys are needed in any case.
    void Upgrade();
};

} // namespace Vel
