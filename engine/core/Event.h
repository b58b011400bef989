#pragma once
#include "engine/core/HandlerList.h"
#include <cstring>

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
        handlers.Add(MakeHandler(static_cast<Class*>(target), operation));
    }

    void Add(Result (*function)(Arguments...)) { handlers.Add(MakeHandler(function)); }

    /// Takes out the last equal handler; does nothing when there is none.
    template <class T, class Class>
    void Remove(T* target, Result (Class::*operation)(Arguments...))
    {
        handlers.RemoveLast(MakeHandler(static_cast<Class*>(target), operation));
    }

    void Remove(Result (*function)(Arguments...)) { handlers.RemoveLast(MakeHandler(function)); }

    void Clear() { handlers.Clear(); }
    HandlerList& GetHandlers() { return handlers; }
    bool HasHandlers() const { return handlers.HasLiving(); }

    /// The result is that of the last handler, or a default without one.
    Result operator()(Arguments... arguments) const
    {
        const HandlerList::Handlers list = handlers.Get();
        if constexpr (std::is_void_v<Result>)
        {
            if (!list) return;
            for (const Handler& handler : *list)
            {
                if (handler.IsAlive()) reinterpret_cast<Call>(handler.call)(handler, arguments...);
            }
        }
        else
        {
            Result result{};
            if (!list) return result;
            for (const Handler& handler : *list)
            {
                if (handler.IsAlive()) result = reinterpret_cast<Call>(handler.call)(handler, arguments...);
            }
            return result;
        }
    }

private:
    using Call = Result (*)(const Handler& handler, Arguments... arguments);

    HandlerList handlers;

    template <class Pointer>
    static Handler MakeHandler(Pointer operation, Call call)
    {
        Handler handler;
        handler.call = reinterpret_cast<void (*)()>(call);
        std::memcpy(handler.operation.data(), &operation, sizeof(Pointer));
        return handler;
    }

    template <class Pointer>
    static Pointer OperationOf(const Handler& handler)
    {
        Pointer operation;
        std::memcpy(&operation, handler.operation.data(), sizeof(Pointer));
        return operation;
    }

    template <class Class>
    static Handler MakeHandler(Class* target, Result (Class::*operation)(Arguments...))
    {
        using Pointer = decltype(operation);
        const Call call = [](const Handler& self, Arguments... arguments) -> Result
        {
            auto* object = static_cast<Class*>(self.target.GetObject());
            return (object->*OperationOf<Pointer>(self))(static_cast<Arguments>(arguments)...);
        };
        Handler handler = MakeHandler(operation, call);
        handler.hasTarget = true;
        handler.target = RefBase(target);
        return handler;
    }

    static Handler MakeHandler(Result (*function)(Arguments...))
    {
        using Pointer = decltype(function);
        const Call call = [](const Handler& self, Arguments... arguments) -> Result
        { return OperationOf<Pointer>(self)(static_cast<Arguments>(arguments)...); };
        return MakeHandler(function, call);
    }
};

} // namespace engine
