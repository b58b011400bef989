#pragma once
#include "menus/MenuElement.h"

namespace Vel
{

/// A box that the player types a text into.
class MenuInput : public MenuElement
{
    REFLECT(MenuInput, MenuElement, label)

public:
    std::string label = "Input"; ///< what stands in it

    const std::string& GetContents() const { return label; }
};

} // namespace Vel
