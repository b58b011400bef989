#pragma once
#include <string>

namespace Vel
{

class Action;
class ActionList;

/// While it lives, all messages say that they come from this step of this list.
class StepInProgress
{
public:
    StepInProgress(const ActionList* actionList, const Action* action);
    ~StepInProgress();
    StepInProgress(const StepInProgress&) = delete;
    StepInProgress& operator=(const StepInProgress&) = delete;

    /// Of the newest, for the end of a message; empty when no step runs.
    static std::string GetSuffix();

private:
    inline static const StepInProgress* current = nullptr;

    const ActionList* actionList;
    const Action* action;
    const StepInProgress* outer;
};

} // namespace Vel
