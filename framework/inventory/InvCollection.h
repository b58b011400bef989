#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <memory>
#include <vector>

namespace Vel
{

class Container;
class InvInstance;

/// Slots with stacks of items: what a player carries, or what lies in a container.
class InvCollection : public engine::Object
{
    REFLECT(InvCollection, engine::Object)

public:
    std::vector<std::shared_ptr<InvInstance>> invInstances; ///< in slot order; none for an empty slot

    /// From the text in a saved game. The container is the one that holds the items, if any.
    static std::shared_ptr<InvCollection> LoadData(const std::string& dataString, Container* container = nullptr);

    bool Contains(const InvInstance* invInstance) const;
    bool IsPlayerInventory() const;
    /// The container whose content this is; may be none.
    Container* GetSourceContainer() const;
};

} // namespace Vel
