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
    if (physicsStep <= 0 || physicsTime + physicsStep > time) return false;

    physicsTime += physicsStep;
    return true;
}

} // namespace engine
