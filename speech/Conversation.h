#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

class ActionList;

/// Offers the player lines to choose from.
class Conversation : public engine::Component
{
    REFLECT(Conversation, engine::Component)

public:
    void Interact() {}
    /// Whether its options stand in for the outputs of a step in that list.
    bool IsOverridingActionList(const ActionList* /*actionList*/) const { return false; }
};

} // namespace Vel
