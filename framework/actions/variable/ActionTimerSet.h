#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Starts or stops a timer.
class ActionTimerSet : public Action
{
public:
    enum class TimerMethod
    {
        Start,
        Resume,
        Stop
    };

private:
    REFLECT(ActionTimerSet, Action, timerID, timerMethod, resetTicker)
    STEP(Variable, "Set timer", "Starts, resumes or stops a timer.")

public:
    int timerID = 0;
    TimerMethod timerMethod = TimerMethod::Start;
    bool resetTicker = true; ///< a timer that goes on begins with a whole interval

    static std::shared_ptr<ActionTimerSet> CreateNew(int timerID, TimerMethod timerMethod);

    float Run() override;
};
ENUM_NAMES(ActionTimerSet::TimerMethod, Start, Resume, Stop)

} // namespace Vel
