#pragma once
#include "scripting/ScriptBranch.h"
#include <vector>

namespace Vel
{

/// Runs the branches of all lists. What doesn't wait is done at once, however many lists start each other, and what is
/// skipped goes on by a clock of its own, which leaps from wait to wait.
class ScriptRunner
{
public:
    static constexpr int mostSteps = 200'000; ///< without a wait, or in one skip

    /// Runs on until it waits or ends.
    void Start(ScriptBranch branch);
    /// Lets it wait; it goes on by itself.
    void Wait(ScriptBranch branch);
    /// After its wait. Returns whether it waits again.
    bool GoOn(ScriptBranch& branch);

    /// Whether there is a branch to run before the current one may go on.
    bool IsInterrupted() const { return isInterrupted; }
    /// False when too many have run: their list has to end.
    bool CountStep() { return --stepsLeft >= 0; }
    /// A new run costs as much as many steps.
    void CountStart() { stepsLeft -= 100; }
    /// A list was ended for its many steps. Returns whether that is worth a message.
    bool AllowMoreSteps();

    // --- Skipping ---

    /// Lists that start meanwhile are skipped as well.
    bool IsSkipping() const { return isSkipping; }
    bool HasSkipped() const;
    void AddSkipped(ScriptBranch branch);
    /// Until nothing is left, or nothing but what waits for the game. Returns whether something is left.
    bool RunSkipped();
    /// What is left goes on without being skipped.
    void PlaySkipped();

private:
    struct Skipped
    {
        ScriptBranch branch;
        long dueFrame;
        long idleSince; ///< the change after which it looked in vain
    };

    static constexpr int deepest = 20; ///< lists that start each other within their steps

    std::vector<ScriptBranch> started; ///< the last one goes first
    int depth = 0;
    bool isInterrupted = false;
    int stepsLeft = mostSteps;
    int stepsGranted = mostSteps;

    std::vector<Skipped> skipped;
    bool isSkipping = false;
    bool hasChanged = false;
    long changes = 0;
    long orders = 0;

    // The clock of the skip, in frames as long as the last one that was played
    long frame = 0;
    long baseFrame = 0;
    double baseTime = 0;
    double frameTime = 0;

    void BeginCall();
    void SetClock();
    double GetTime() const;
    long GetDueFrame(const ScriptBranch& branch) const;
    void BeginWait(ScriptBranch& branch);
    static bool IsWaitOfTheGame(const ScriptBranch& branch);
    bool IsTooLateForScene(long dueFrame) const;
    static bool LooksAgain(const ScriptBranch& branch);
};

extern ScriptRunner scriptRunner;

} // namespace Vel
