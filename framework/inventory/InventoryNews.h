#pragma once
#include "engine/core/Ref.h"
#include "inventory/InventoryEventType.h"
#include <memory>
#include <vector>

namespace Vel
{

class InvCollection;
class InvInstance;

/// What a move of items will tell. It does so once everything lies in its new place, since whoever hears of it may save
/// the game or move items again.
class InventoryNews
{
public:
    /// Nothing is told of a stack that lies nowhere.
    void Add(InvCollection* collection, std::shared_ptr<InvInstance> stack, InventoryEventType type, int amount);
    void Tell();

private:
    struct Change
    {
        engine::Ref<InvCollection> collection;
        std::shared_ptr<InvInstance> stack;
        InventoryEventType type;
        int amount;
    };
    std::vector<Change> changes;
};

} // namespace Vel
