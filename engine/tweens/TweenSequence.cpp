/*
 * Runs its steps one after the other within a single tween's time. The steps aren't in the global
 * list; `Advance` runs the current one and goes on to the next in the same frame when it ends.
 */
#include "engine/tweens/TweenSequence.h"
#include "engine/tweens/Tweens.h"
#include <algorithm>

namespace engine
{

void TweenSequence::Append(std::shared_ptr<Tween> tween)
{
    tweens.Remove(*tween);
    tween->Rewind();
    steps.push_back(std::move(tween));
}

void TweenSequence::Append(Reaction call)
{
    auto step = std::make_shared<Tween>();
    step->onComplete = std::move(call);
    Append(std::move(step));
}

bool TweenSequence::IsAwaitedIn(const SceneObject& part) const
{
    return Tween::IsAwaitedIn(part) ||
           std::ranges::any_of(steps, [&](const auto& step) { return step->IsAwaitedIn(part); });
}

void TweenSequence::Begin()
{
    current = 0;
    currentStart = 0;
    for (const std::shared_ptr<Tween>& step : steps)
        step->Rewind();
}

double TweenSequence::Advance(double seconds)
{
    while (current < steps.size())
    {
        const std::shared_ptr<Tween> step = steps[current];
        const double rest = step->Run(seconds - currentStart);
        // A step's reaction may have stopped or rewound the whole sequence; -1 then keeps `Run`
        // from completing it.
        const bool wasStopped = !isRunning || !hasBegun;
        if (wasStopped || step->isRunning) return -1;

        // Time left over goes to the next step: one of 0.5 seconds, run at 0.52, leaves 0.02, so
        // the next counts from 0.5.
        currentStart = seconds - rest;
        ++current;
    }
    return seconds - currentStart;
}

} // namespace engine
