/*
 * Keeps the list of played tweens and runs each with the seconds since its own start. Ended ones
 * and emptied places are swept out after the walk, never during it. `isListed` keeps a tween from
 * being listed twice.
 */
#include "engine/tweens/Tweens.h"
#include "engine/core/Clock.h"
#include <algorithm>

namespace engine
{

Tweens tweens;

void Tweens::RunFrame()
{
    // Reactions may add tweens, so the count is taken first and places are found by index, which
    // survives a growing vector.
    const std::size_t count = running.size();
    for (std::size_t index = 0; index < count; ++index)
    {
        // This copy keeps the tween alive if a reaction removes it from the list.
        const std::shared_ptr<Tween> tween = running[index];
        if (tween && tween->isRunning) tween->Run(clock.GetTime() - tween->startTime);
    }
    std::erase_if(running,
                  [](const std::shared_ptr<Tween>& tween)
                  {
                      if (tween && !tween->isRunning) tween->isListed = false;
                      return !tween || !tween->isRunning;
                  });
}

void Tweens::Clear()
{
    running.clear();
}

bool Tweens::IsAnyAwaitedIn(const SceneObject& part) const
{
    return std::ranges::any_of(running, [&](const std::shared_ptr<Tween>& tween)
                               { return tween && tween->isRunning && tween->IsAwaitedIn(part); });
}

void Tweens::Add(Tween& tween)
{
    if (tween.isListed) return;

    tween.isListed = true;
    running.push_back(tween.shared_from_this());
}

void Tweens::Remove(Tween& tween)
{
    // The list may be walked at this moment, so its places stay.
    const auto place = std::ranges::find(running, &tween, &std::shared_ptr<Tween>::get);
    if (place != running.end()) place->reset();
    tween.isListed = false;
}

} // namespace engine
