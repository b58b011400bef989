/*
 * Declares the step that moves a value between an inventory item's property and a variable. The
 * public fields are the saved settings; AssignParentList and AssignValues turn them into the
 * private runtime references, and Run works on those. `method` sets the direction, and some
 * settings, such as `itemSource` and the container, matter just when a property is read.
 */
#pragma once
#include "actions/inventory/ItemSource.h"
#include "scripting/Action.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

class Container;
class InvInstance;
class InvVar;

/// Copies a property of an item into a variable, or the other way round.
class ActionInvProperty : public Action
{
public:
    enum class Method
    {
        PropertyToVariable,
        VariableToProperty
    };
    // Says how the item is found: by `invID`, or through what the player has selected now or had
    // selected last.
    enum class SetVarAsPropertyMethod
    {
        SpecificItem,
        SelectedItem,
        LastSelectedItem
    };

private:
    // The `runtime` references and `localVariables` are not listed, because they are resolved
    // again from these settings.
    REFLECT(ActionInvProperty, Action, method, setVarAsPropertyMethod, itemSource, invID, invParameterID, propertyID,
            multiplyByItemCount, varLocation, variableID, varParameterID, variables, variablesConstantID, container,
            containerParameterID, containerConstantID, useLiveValues)
    STEP(Inventory, "Property to Variable", "Sets the value of a Variable as an Inventory item property.")

public:
    Method method = Method::PropertyToVariable;
    SetVarAsPropertyMethod setVarAsPropertyMethod = SetVarAsPropertyMethod::SpecificItem;
    ItemSource itemSource = ItemSource::NoSource; ///< without one, the item as designed
    int invID = 0;
    int invParameterID = -1;
    int propertyID = 0;
    // Takes effect when an Integer or Float variable is read from a property and `itemSource` is
    // not NoSource.
    bool multiplyByItemCount = false;

    VariableLocation varLocation = VariableLocation::Global;
    int variableID = 0;
    int varParameterID = -1;
    // The component that holds the variable when `varLocation` is Component.
    engine::Ref<Variables> variables;
    int variablesConstantID = 0;

    engine::Ref<Container> container;
    int containerParameterID = -1;
    int containerConstantID = 0;
    bool useLiveValues = false; ///< of older data; see `Upgrade`

    // Of the selected item when the ID is negative
    static std::shared_ptr<ActionInvProperty> CreateNew_ToGlobalVariable(int variableID, int propertyID,
                                                                         int itemID = -1);
    static std::shared_ptr<ActionInvProperty> CreateNew_ToLocalVariable(int variableID, int propertyID,
                                                                        int itemID = -1);
    static std::shared_ptr<ActionInvProperty> CreateNew_ToComponentVariable(Variables* variables, int variableID,
                                                                            int propertyID, int itemID = -1);

    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    float Run() override;

private:
    // Set by AssignParentList, unlike the references below, which AssignValues fills in.
    engine::Ref<LocalVariables> localVariables;
    // May be empty, in which case Run does nothing.
    engine::Ref<GVar> runtimeVariable;
    engine::Ref<Variables> runtimeVariables;
    engine::Ref<Container> runtimeContainer;

    // Used in both directions; the caller has to handle an empty result.
    std::shared_ptr<InvInstance> ChosenInstance() const;
    std::shared_ptr<InvInstance> FindInstance() const;
    void RunPropertyToVariable() const;
    void RunVariableToProperty() const;
    // Writes to a single stack; the overload without arguments decides which stacks those are.
    void RunVariableToProperty(const InvInstance& item) const;
    // Logs the mismatch itself, so callers just return. `runtimeVariable` must be set.
    bool HasSameType(const InvVar& property) const;
};
ENUM_NAMES(ActionInvProperty::Method, PropertyToVariable, VariableToProperty)
ENUM_NAMES(ActionInvProperty::SetVarAsPropertyMethod, SpecificItem, SelectedItem, LastSelectedItem)

} // namespace Vel
