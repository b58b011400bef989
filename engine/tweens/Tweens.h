#pragma once
#include "engine/tweens/Tween.h"
#include <vector>

namespace engine
{

/// All tweens that run, in the order in which they were created.
class Tweens
{
public:
    /// Between the routines and the animation of a frame. What begins meanwhile waits for the next frame.
    void RunFrame();
    void Clear();

    bool IsAnyAwaitedIn(const SceneObject& part) const;

private:
    friend class Tween;
    friend class TweenSequence;

    std::vector<std::shared_ptr<Tween>> running;

    void Add(Tween& tween);
    void Remove(Tween& tween);
};

extern Tweens tweens;

} // namespace engine
