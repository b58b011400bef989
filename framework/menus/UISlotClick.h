#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{

class Menu;
class MenuElement;

/// Lies on a control of a menu's canvas. When keys or a controller select it, it sounds and tells others which slot it
/// is.
class UISlotClick : public engine::Component, public engine::SelectHandler
{
    REFLECT(UISlotClick, engine::Component)

public:
    void Setup(Menu* newMenu, MenuElement* newMenuElement, int newSlot);
    /// For an element that still exists.
    bool IsSetUp() const { return menuElement; }

    void OnSelect() override;

protected:
    engine::Ref<Menu> menu;
    engine::Ref<MenuElement> menuElement;
    int slot = 0;

    void OnEnabled() override;

private:
    double menuLastTurnOnTime = 0; ///< the selection that comes with the menu is silent

    void OnMenuTurnOn(Menu* turnedOnMenu, bool isInstant);
};

} // namespace Vel
