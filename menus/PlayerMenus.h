#pragma once
#include "engine/scene/Component.h"
#include <vector>

namespace Vel
{

class Menu;

/// Shows and hides the game's menus.
class PlayerMenus : public engine::Component
{
    REFLECT(PlayerMenus, engine::Component)

public:
    void CreateEventSystem(bool /*force*/) {}
    /// Copies the project's menus for this game.
    void OnInitPersistentEngine() {}
    void OnInitialiseScene() {}
    void RecalculateAll() {}
    void ShowEnabledOnStartMenus() {}

    // Called by the frame driver
    void UpdateLoadingMenus() {}
    void CheckForInput() {}
    void UpdateAllMenus() {}
    void DrawLoadingMenus() {}
    void DrawMenus() {}

    /// Takes the menus out of the scene, so that they outlast it.
    void ClearParents() {}
    static std::vector<Menu*> GetMenus(bool /*includeDuplicatesAndCustom*/ = false) { return {}; }
    /// By a script.
    bool PreventSaving() const { return false; }
    bool ArePauseMenusOn(const Menu* /*excludingMenu*/ = nullptr) const { return false; }
};

} // namespace Vel
