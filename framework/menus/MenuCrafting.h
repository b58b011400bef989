#pragma once
#include "menus/ConversationDisplayType.h"
#include "menus/MenuElement.h"

namespace Vel
{

/// Takes ingredients, or shows what they make.
class MenuCrafting : public MenuElement
{
    REFLECT(MenuCrafting, MenuElement, displayType)

public:
    ConversationDisplayType displayType = ConversationDisplayType::IconOnly;

    /// Works out what the ingredients make.
    virtual void SetOutput() {}
};

} // namespace Vel
