#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Container;
class MenuInventoryBox;

/// Opens a container, or shows it in a menu of the designer's choice.
class ActionContainerOpen : public Action
{
    REFLECT(ActionContainerOpen, Action, container, parameterID, constantID, useActive, setElement, menuName,
            menuParameterID, containerElementName, elementParameterID)
    STEP(Container, "Open",
         "Opens a chosen Container, causing any Menu of Appear type: On Container to open. To close the Container, "
         "simply close the Menu.")

public:
    engine::Ref<Container> container;
    int parameterID = -1;
    int constantID = 0;
    bool useActive = false;  ///< the open one
    bool setElement = false; ///< shows it in this inventory box
    std::string menuName;    ///< may hold text tokens
    int menuParameterID = -1;
    std::string containerElementName;
    int elementParameterID = -1;

    /// The menu of an open container takes over from the script.
    int NumSockets() const override { return setElement && !useActive ? 1 : 0; }
    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<LocalVariables> localVariables;
    engine::Ref<Container> runtimeContainer;
    engine::Ref<MenuInventoryBox> runtimeInventoryBox;
};

} // namespace Vel
