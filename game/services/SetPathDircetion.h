/*
 * Declares a step that keeps the path set up in its fields apart from the one it works on during a
 * run.
 */
#pragma once
#include "navigation/Vel_PathType.h"
#include "scripting/Action.h"

namespace Vel
{
class Paths;
}

/// Changes in which direction a path is walked.
class SetPathDircetion : public Vel::Action
{
    REFLECT(SetPathDircetion, Vel::Action, movePathID, movePathParameterID, movePath, pathDirection)
    STEP(Custom, "Set Paths Direction", "Set Paths Direction")

public:
    int movePathID = 0;
    int movePathParameterID = -1;
    engine::Ref<Vel::Paths> movePath;
    Vel::Vel_PathType pathDirection = Vel::Vel_PathType::Loop;

    void AssignValues(const Vel::ActionParameters& parameters) override;
    float Run() override;

private:
    // Filled by AssignValues; the only path that Run changes.
    engine::Ref<Vel::Paths> runtimeMovePath;
};
