#pragma once
#include "engine/core/Reaction.h"
#include "engine/tweens/Ease.h"
#include <memory>

namespace engine
{

class SceneObject;

/// A change that takes some game time. It goes on while its target is inactive, and ends without a word when the target
/// is destroyed. The functions of "TweenTo.h" make them. By itself it is a step without a length.
class Tween : public std::enable_shared_from_this<Tween>
{
public:
    Ease ease = Ease::Default;
    Reaction onStart;    ///< before it reads the value from which it starts
    Reaction onPlay;     ///< right after `onStart`
    Reaction onComplete; ///< the end value is written by then

    virtual ~Tween() = default;

    /// From the beginning, also when it is running or over.
    void Play();
    /// Leaves everything as it is at this moment.
    void Stop() { isRunning = false; }
    bool IsRunning() const { return isRunning; }
    /// Whether a component of this object, or of one below it, does something when it ends.
    virtual bool IsAwaitedIn(const SceneObject& part) const;

protected:
    /// Sums of frame times miss a round number by a hair.
    static constexpr double tolerance = 1e-6;

    virtual bool HasTarget() const { return true; }
    virtual void Begin() {}
    /// Brings about what is so after that many seconds. Returns those that it didn't need; less than 0 while it goes
    /// on.
    virtual double Advance(double seconds) { return seconds; }

private:
    friend class Tweens;
    friend class TweenSequence;

    double startTime = 0;
    bool isRunning = false;
    bool hasBegun = false;
    bool isListed = false;

    void Rewind();
    /// Like `Advance`, with everything around it.
    double Run(double seconds);
};

} // namespace engine
