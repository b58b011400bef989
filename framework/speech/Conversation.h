#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{

class ActionList;
class MenuDialogList;

/// Offers the player lines to choose from.
class Conversation : public engine::Component
{
    REFLECT(Conversation, engine::Component)

public:
    engine::Ref<MenuDialogList> linkedDialogList; ///< which shows the options

    void Interact() {}
    /// Chooses the option in a slot; one that is off only when forced.
    virtual void RunOption(int /*slot*/, bool /*force*/) {}
    /// Whether its options stand in for the outputs of a step in that list.
    bool IsOverridingActionList(const ActionList* /*actionList*/) const { return false; }
};

} // namespace Vel
