#pragma once
#include "inventory/InvCollection.h"

namespace Vel
{

/// What the player has put into the ingredient box of a menu.
struct IngredientCollection
{
    std::string MenuName;
    std::string ElementName;
    std::shared_ptr<Vel::InvCollection> InvCollection = std::make_shared<Vel::InvCollection>();

    bool Matches(const std::string& menuName, const std::string& elementName) const
    {
        return MenuName == menuName && ElementName == elementName;
    }
};

} // namespace Vel
