#pragma once
#include "engine/core/Ref.h"
#include <algorithm>
#include <array>
#include <atomic>
#include <cstring>
#include <memory>
#include <vector>

namespace engine
{

template <class Signature>
class Event;

/// Handlers called in the order in which they were added. Firing walks the list as it was when it began; a handler
/// whose object is gone is passed over. Two handlers are equal when object and operation are.
///     Event<void(int score)> scored;
///     scored.Add(this, &Board::OnScored);
///     scored(10);
template <class Result, class... Arguments>
class Event<Result(Arguments...)>
{
public:
    template <class T, class Class>
    void Add(T* target, Result (Class::*operation)(Arguments...))
    {
        Append(MakeHandler(static_cast<Class*>(target), operation));
    }

    void Add(Result (*function)(Arguments...)) { Append(MakeHandler(function)); }

    /// Takes out the last equal handler; does nothing when there is none.
    template <class T, class Class>
    void Remove(T* target, Result (Class::*operation)(Arguments...))
    {
        RemoveLast(MakeHandler(static_cast<Class*>(target), operation));
    }

    void Remove(Result (*function)(Arguments...)) { RemoveLast(MakeHandler(function)); }

    void Clear() { handlers.store(nullptr); }

    bool HasHandlers() const
    {
        const std::shared_ptr<const List> list = handlers.load();
        return list &&
               std::any_of(list->begin(), list->end(), [](const Handler& handler) { return handler.IsAlive(); });
    }

    /// The result is that of the last handler, or a default without one.
    Result operator()(Arguments... arguments) const
    {
        const std::shared_ptr<const List> list = handlers.load();
        if constexpr (std::is_void_v<Result>)
        {
            if (!list) return;
            for (const Handler& handler : *list)
            {
                if (handler.IsAlive()) handler.call(handler, arguments...);
            }
        }
        else
        {
            Result result{};
            if (!list) return result;
            for (const Handler& handler : *list)
            {
                if (handler.IsAlive()) result = handler.call(handler, arguments...);
            }
            return result;
        }
    }

private:
    struct Handler
    {
        Result (*call)(const Handler& handler, Arguments... arguments) = nullptr;
        std::array<std::byte, 2 * sizeof(void*)> operation = {};
        bool hasTarget = false;
        RefBase target;

        bool IsAlive() const { return !hasTarget || target.GetObject(); }
        bool operator==(const Handler& other) const
        {
            return call == other.call && operation == other.operation && target.GetObject() == other.target.GetObject();
        }
    };
    using List = std::vector<Handler>;

    std::atomic<std::shared_ptr<const List>> handlers;

    template <class Class>
    static Handler MakeHandler(Class* target, Result (Class::*operation)(Arguments...))
    {
        using Pointer = decltype(operation);
        Handler handler;
        std::memcpy(handler.operation.data(), &operation, sizeof(Pointer));
        handler.hasTarget = true;
        handler.target = RefBase(target);
        handler.call = [](const Handler& self, Arguments... arguments) -> Result
        {
            Pointer pointer;
            std::memcpy(&pointer, self.operation.data(), sizeof(Pointer));
            return (static_cast<Class*>(self.target.GetObject())->*pointer)(static_cast<Arguments>(arguments)...);
        };
        return handler;
    }

    static Handler MakeHandler(Result (*function)(Arguments...))
    {
        Handler handler;
        std::memcpy(handler.operation.data(), &function, sizeof(function));
        handler.call = [](const Handler& self, Arguments... arguments) -> Result
        {
            Result (*pointer)(Arguments...);
            std::memcpy(&pointer, self.operation.data(), sizeof(pointer));
            return pointer(static_cast<Arguments>(arguments)...);
        };
        return handler;
    }

    /// Replaces the list as a whole, so that a walk in progress keeps its own.
    template <class Change>
    void Replace(Change change)
    {
        std::shared_ptr<const List> old = handlers.load();
        std::shared_ptr<const List> replacement;
        do
        {
            List list = old ? *old : List();
            change(list);
            replacement = list.empty() ? nullptr : std::make_shared<const List>(std::move(list));
        } while (!handlers.compare_exchange_weak(old, replacement));
    }

    void Append(const Handler& handler)
    {
        Replace(
            [&](List& list)
            {
                std::erase_if(list, [](const Handler& other) { return !other.IsAlive(); });
                list.push_back(handler);
            });
    }

    void RemoveLast(const Handler& handler)
    {
        if (!handlers.load()) return;
        Replace(
            [&](List& list)
            {
                const auto last = std::find(list.rbegin(), list.rend(), handler);
                if (last != list.rend()) list.erase(std::next(last).base());
            });
    }
};

} // namespace engine
