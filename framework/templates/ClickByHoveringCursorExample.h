#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{

class Hotspot;
class Menu;
class MenuElement;

/// Clicks on what the cursor rests on, for players who can't press anything. An example of input by script.
class ClickByHoveringCursorExample : public engine::Component
{
    REFLECT(ClickByHoveringCursorExample, engine::Component, hoverDuration)

public:
    float hoverDuration = 1; ///< seconds at the rate of the physics steps, one for each frame

    void OnSelectHotspot(Hotspot* hotspot);
    void OnDeselectHotspot(Hotspot* hotspot);
    void OnMouseOverMenu(Menu* menu, MenuElement* element, int slot);
    void OnMenuTurnOff(Menu* menu, bool isInstant);

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    // Seconds until the click; 0 while there is nothing to click on
    float hotspotHoverDuration = 0;
    float menuHoverDuration = 0;

    std::string elementOverIdentifier; ///< the slot that was hovered last
    engine::Ref<Hotspot> hoverHotspot;
    engine::Ref<Menu> hoverMenu;
    engine::Ref<MenuElement> hoverElement;
    int hoverSlot = 0;

    static bool CountDown(float& duration);
    void ClickHotspot();
    void ClickMenu();
};

} // namespace Vel
