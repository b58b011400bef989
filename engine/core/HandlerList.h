#pragma once
#include "engine/core/Ref.h"
#include <array>
#include <atomic>
#include <cstddef>
#include <memory>
#include <vector>

namespace engine
{

/// A function, or an operation of an object, without the types of its arguments: only its `Event` knows them.
struct Handler
{
    void (*call)() = nullptr;
    std::array<std::byte, 2 * sizeof(void*)> operation = {};
    bool hasTarget = false;
    RefBase target;

    bool IsAlive() const { return !hasTarget || target.GetObject(); }
    bool operator==(const Handler& other) const;
};

/// The handlers of one event. Every change replaces the list as a whole, so that a walk in progress keeps its own.
class HandlerList
{
public:
    using Handlers = std::shared_ptr<const std::vector<Handler>>;

    HandlerList() = default;
    ~HandlerList();

    void Add(const Handler& handler);
    void RemoveLast(const Handler& handler);
    void RemoveAllOf(const Object& target);
    void Clear();

    /// None when nobody has ever listened, or nobody does any more.
    Handlers Get() const;
    bool HasLiving() const;

private:
    std::atomic<Handlers> handlers;
};

} // namespace engine
