#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

namespace Vel
{

class Action;

/// A script in a scene: steps that run one after another.
class ActionList : public engine::Component
{
    REFLECT(ActionList, engine::Component, actions)

public:
    std::vector<std::shared_ptr<Action>> actions;

    virtual void Interact() {}
};

} // namespace Vel
