#pragma once

namespace engine
{

/// The times of the frame that runs, in seconds. They change only between frames.
class Clock
{
public:
    float timeScale = 1;       ///< 0 pauses the game: frames go on, game time stands still
    float physicsStep = 0.02f; ///< game time between two physics steps

    double GetTime() const { return time; } ///< game time
    double GetRealTime() const { return realTime; }
    float GetFrameTime() const { return frameTime; } ///< game time since the last frame
    float GetRealFrameTime() const { return realFrameTime; }
    long GetFrameCount() const { return frameCount; }

    void Advance(double realSeconds);
    /// Whether another physics step is due in this frame; takes its time when it is.
    bool TakePhysicsStep();

private:
    /// After a stall the game goes on from where it was, rather than leap ahead.
    static constexpr double longestFrame = 1.0 / 3;
    /// In one frame. However fast time goes, what is more than that is left out.
    static constexpr int mostPhysicsSteps = 100;

    double time = 0;
    double realTime = 0;
    double physicsTime = 0;
    float frameTime = 0;
    float realFrameTime = 0;
    long frameCount = 0;
};

extern Clock clock;

} // namespace engine
