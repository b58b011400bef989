#pragma once
#include "characters/PathSnapping.h"
#include "scripting/Action.h"

namespace Vel
{

class Paths;

/// Keeps a player who is moved directly on a path, or lets it go.
class ActionPlayerLockPath : public Action
{
    REFLECT(ActionPlayerLockPath, Action, unlock, movePath, movePathConstantID, movePathParameterID, snapNodeIndex,
            snapNodeIndexParameterID, lockedPathCanReverse, pathSnapping)
    STEP(Player, "Lock to Path",
         "When using Direct or First Person control, constrains the Player's movement to a pre-defined Path.")

public:
    bool unlock = false;
    engine::Ref<Paths> movePath;
    int movePathConstantID = 0;
    int movePathParameterID = -1;
    int snapNodeIndex = 0; ///< where the player begins, with SnapToNode
    int snapNodeIndexParameterID = -1;
    bool lockedPathCanReverse = false;
    PathSnapping pathSnapping = PathSnapping::SnapToStart;

    static std::shared_ptr<ActionPlayerLockPath> CreateNew(Paths* limitToPath);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<Paths> runtimeMovePath;
};

} // namespace Vel
