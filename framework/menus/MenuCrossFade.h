#pragma once
#include "engine/core/Ref.h"
#include <vector>

namespace Vel
{

class Menu;

/// One menu after another: the next one comes once those that make room for it have gone, unless somebody opens one of
/// them or closes the next one meanwhile.
class MenuCrossFade
{
public:
    void Begin(Menu& menuTo, const std::vector<engine::Ref<Menu>>& menus);

    // What menus tell
    void OnTurnOn(const Menu& menu);
    void OnTurnOff(const Menu& menu);
    void OnGone();

private:
    engine::Ref<Menu> next;
    std::vector<engine::Ref<Menu>> leaving;
};

} // namespace Vel
