#pragma once
#include "menus/UISlotClick.h"

namespace Vel
{

/// The same for a slot that takes right clicks, of the mouse, of a controller or with a second finger.
class UISlotClickRight : public UISlotClick, public engine::PointerClickHandler
{
    REFLECT(UISlotClickRight, UISlotClick)

public:
    void OnPointerClick(engine::PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    bool IsUsable() const;
    bool IsRightClicked() const;
};

} // namespace Vel
