#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include <memory>

namespace Vel
{

class Action;
class ActionList;

/// One thread of a running list: where it stands, and what it waits for.
struct ScriptBranch
{
    enum class Place
    {
        Delayed,    ///< before the list, during its start delay
        BeforeStep, ///< before the step with the index
        InStep,     ///< the step wants to be called again
        HasRun,     ///< the step has just been called
        AfterStep,  ///< about to follow its outputs
        Last,       ///< ended, and perhaps the list with it
        AtEnd,      ///< the list ends in the next frame
        Over
    };

    engine::Ref<ActionList> list;
    int runNumber = 0; ///< the branch is over once the list has started anew
    Place place = Place::BeforeStep;
    int index = 0;
    std::shared_ptr<Action> step; ///< lives on while it runs, whatever becomes of the list
    int output = 0;               ///< the next to follow, of a step whose outputs go on side by side
    bool isStepSkipped = false;
    bool isDelayed = false; ///< waits before the step
    bool isHeld = false;    ///< by a change of scene
    bool addToSkipQueue = false;

    // While it waits
    engine::RoutineRun routine;
    bool isWaiting = false;
    float wait = 0;        ///< seconds; one frame when negative
    double startTime = -1; ///< of the wait; of a step's first one
    long startFrame = 0;
    long order = 0; ///< those that are due at the same time go on as they began to wait
};

} // namespace Vel
