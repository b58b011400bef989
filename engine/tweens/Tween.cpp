/*
 * Carries one tween from start to end. `Run` takes the seconds since the beginning, not those of a
 * frame; its first call fires the start reactions and reads the start value, and later ones only
 * advance. A reaction may stop or rewind the tween, so the state is checked again after each.
 */
#include "engine/tweens/Tween.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/tweens/Tweens.h"
#include <algorithm>

namespace engine
{

void Tween::Play()
{
    Rewind();
    startTime = clock.GetTime();
    tweens.Add(*this);
}

bool Tween::IsAwaitedIn(const SceneObject& part) const
{
    const auto* component = dynamic_cast<const Component*>(onComplete.GetOwner());
    return component && component->Owner().IsChildOf(part);
}

void Tween::Rewind()
{
    isRunning = true;
    hasBegun = false;
}

double Tween::Run(double seconds)
{
    if (!hasBegun)
    {
        hasBegun = true;
        if (HasTarget()) onStart();
        if (HasTarget() && isRunning) onPlay();
        if (HasTarget() && isRunning) Begin();
    }
    if (!HasTarget()) Stop();
    if (!isRunning) return seconds;

    const double rest = Advance(seconds);
    const bool wasRewound = !hasBegun;
    if (rest < -tolerance || wasRewound || !isRunning) return rest;

    // Stopping comes before the call, so that an `onComplete` that plays this tween again isn't
    // undone.
    Stop();
    if (HasTarget()) onComplete();
    return std::max(rest, 0.0);
}

} // namespace engine
