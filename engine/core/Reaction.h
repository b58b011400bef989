#pragma once
#include "engine/core/Ref.h"
#include <functional>
#include <utility>

namespace engine
{

/// What an object does once something else is done. It is left undone when the object is gone by then.
///     tween->onComplete = {this, &Board::OnTurned};
///     hand.Move({this, [this, index] { Take(index); }});
class Reaction
{
public:
    Reaction() = default;

    template <class T, class Function>
    Reaction(T* owner, Function function) : owner(owner)
    {
        if constexpr (std::is_member_function_pointer_v<Function>) run = [owner, function] { (owner->*function)(); };
        else run = std::move(function);
    }

    void operator()() const
    {
        if (!owner.GetObject()) return;

        // The call may replace the reaction that it comes from.
        const std::function<void()> call = run;
        call();
    }

    /// None when it is gone.
    Object* GetOwner() const { return owner.GetObject(); }

private:
    RefBase owner;
    std::function<void()> run;
};

} // namespace engine
