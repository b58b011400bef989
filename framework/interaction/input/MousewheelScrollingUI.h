#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{

class MenuElement;

/// On a menu's canvas: the mouse wheel scrolls one of the menu's elements.
class MousewheelScrollingUI : public engine::Component
{
    REFLECT(MousewheelScrollingUI, engine::Component, inputName, elementToScroll, inputThreshold)

public:
    std::string inputName = "Mouse ScrollWheel";
    std::string elementToScroll; ///< its title
    float inputThreshold = 0.05f;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    engine::Ref<MenuElement> element;
    bool allowScrollWheel = false; ///< it has been at rest since the last step
};

} // namespace Vel
