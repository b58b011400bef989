#pragma once
#include "actions/Conditions.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

class Container;

/// Tests how many of an item a container holds.
class ActionContainerCheck : public ActionCheck
{
    REFLECT(ActionContainerCheck, ActionCheck, container, parameterID, constantID, useActive, invID, invParameterID,
            doCount, intValue, intCondition)
    STEP(Container, "Check", "Queries the contents of a Container for a stored Item, and reacts accordingly.")

public:
    engine::Ref<Container> container;
    int parameterID = -1;
    int constantID = 0;
    bool useActive = false; ///< the open one
    int invID = 0;
    int invParameterID = -1;
    bool doCount = false; ///< otherwise one is enough
    int intValue = 1;
    IntCondition intCondition = IntCondition::EqualTo;

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    engine::Ref<Container> runtimeContainer;
};

} // namespace Vel
