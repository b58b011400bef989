#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

class Menu;
class MenuElement;

/// The project's own hooks in the menus.
class MenuSystem : public engine::Component
{
    REFLECT(MenuSystem, engine::Component)

public:
    /// Before the menu turns on.
    static void OnMenuEnable(Menu* menu);
    /// For elements whose clicks are left to a script.
    static void OnElementClick(Menu* /*menu*/, MenuElement* /*element*/, int /*slot*/, int /*buttonPressed*/) {}
};

} // namespace Vel
