#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class ObjectiveState;

/// A task for the player, as designed.
class Objective : public engine::Object
{
    REFLECT(Objective, engine::Object, ID, title, states)

public:
    int ID = 0;
    std::string title;
    std::vector<std::shared_ptr<ObjectiveState>> states;

    /// None when there is no such state.
    ObjectiveState* GetState(int stateID) const;
    /// 0 for the language that it was written in.
    std::string GetTitle(int /*languageNumber*/) const { return title; }
};

} // namespace Vel
