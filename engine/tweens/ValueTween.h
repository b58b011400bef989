#pragma once
#include "engine/tweens/Tween.h"
#include <functional>

namespace engine
{

/// Takes a value of an object from where it is to another one, which is written exactly.
template <class Value>
class ValueTween : public Tween
{
public:
    RefBase target;
    std::function<Value()> get;
    std::function<void(const Value&)> set;
    Value end{};
    bool isRelative = false; ///< `end` is added to the value at the start
    float duration = 0;

protected:
    bool HasTarget() const override { return target.GetObject(); }

    void Begin() override
    {
        from = get();
        to = isRelative ? from + end : end;
    }

    double Advance(double seconds) override
    {
        const double rest = seconds - duration;
        if (rest >= -tolerance) set(to);
        else set(from + (to - from) * Apply(ease, static_cast<float>(seconds / duration)));
        return rest;
    }

private:
    Value from{};
    Value to{};
};

} // namespace engine
