#pragma once
#include "menus/ConversationDisplayType.h"
#include "menus/MenuListElement.h"

namespace Vel
{

enum class CraftingElementType
{
    Ingredients,
    Output
};
ENUM_NAMES(CraftingElementType, Ingredients, Output)

class InvInstance;

/// Takes ingredients, or shows what they make.
class MenuCrafting : public MenuListElement
{
    REFLECT(MenuCrafting, MenuListElement, craftingType, displayType)

public:
    CraftingElementType craftingType = CraftingElementType::Ingredients;
    ConversationDisplayType displayType = ConversationDisplayType::IconOnly;

    /// None for an empty slot.
    std::shared_ptr<InvInstance> GetInstance(int /*slot*/) const { return {}; }
    /// Works out what the ingredients make.
    virtual void SetOutput() {}
};

} // namespace Vel
