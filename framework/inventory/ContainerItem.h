#pragma once
#include "engine/reflect/Reflect.h"
#include <vector>

namespace Vel
{

class InvItem;

/// What the designer has put into a container.
struct ContainerItem
{
    REFLECT_VALUE(ContainerItem, linkedID, count, id)

    int linkedID = -1; ///< the item; -1 leaves a slot empty
    int count = 1;
    int id = 0; ///< unique in its container

    ContainerItem() = default;
    ContainerItem(int linkedID, int count) : linkedID(linkedID), count(count) {}
    ContainerItem(int linkedID, const std::vector<ContainerItem>& otherItems);

    /// None when there is no such item.
    Vel::InvItem* InvItem() const;
};

} // namespace Vel
