#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <memory>
#include <vector>

namespace Vel
{

class ObjectiveState;

/// A task for the player, as designed.
class Objective : public engine::Object
{
    REFLECT(Objective, engine::Object, ID, states)

public:
    int ID = 0;
    std::vector<std::shared_ptr<ObjectiveState>> states;

    /// None when there is no such state.
    ObjectiveState* GetState(int stateID) const;
};

} // namespace Vel
