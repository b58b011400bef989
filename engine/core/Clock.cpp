#include "engine/core/Clock.h"
#include <algorithm>

namespace engine
{

Clock clock;

void Clock::Advance(double realSeconds)
{
    const double passed = std::clamp(realSeconds, 0.0, longestFrame) * std::max(timeScale, 0.0f);
    time += passed;
    frameTime = static_cast<float>(passed);
    realTime += realSeconds;
    realFrameTime = static_cast<float>(realSeconds);
    ++frameCount;
}

bool Clock::TakePhysicsStep()
{
    physicsTime = std::max(physicsTime, time - mostPhysicsSteps * static_cast<double>(physicsStep));
    if (physicsStep <= 0 || physicsTime + physicsStep > time)
    {
        frameTime = static_cast<float>(std::clamp<double>(realFrameTime, 0, longestFrame)) * std::max(timeScale, 0.0f);
        return false;
    }
    // What moves in a step moves by the step's time, however many of them a frame has.
    physicsTime += physicsStep;
    frameTime = physicsStep;
    return true;
}

} // namespace engine
