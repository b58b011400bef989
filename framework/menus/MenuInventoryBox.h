#pragma once
#include "menus/MenuElement.h"

namespace Vel
{

/// Shows what the player or a container holds.
class MenuInventoryBox : public MenuElement
{
    REFLECT(MenuInventoryBox, MenuElement)

public:
    /// Back to the first slot.
    void ResetOffset() { offset = 0; }
};

} // namespace Vel
