#pragma once
#include "engine/resources/Asset.h"
#include "persistence/ConstantID.h"
#include "scripting/Action.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

class LocalVariables;

/// The table of a step's bound fields: one line for each, with the companions that say where its value comes from.
///     void ActionFade::AssignValues(const ActionParameters& parameters)
///     {
///         const FieldBinder bind(parameters);
///         bind(runtimeCamera, linkedCamera, constantID, parameterID);
///         bind(fadeSpeed, fadeSpeedParameterID);
///     }
class FieldBinder
{
public:
    explicit FieldBinder(const ActionParameters& parameters) : parameters(parameters) {}

    // Values are replaced in place, and so stay for later runs without such a parameter.

    void operator()(int& field, int parameterID) const;
    void operator()(float& field, int parameterID) const;
    void operator()(bool& field, int parameterID) const;
    void operator()(std::string& field, int parameterID) const;
    void operator()(engine::Vector3& field, int parameterID) const;
    template <class Enum>
    requires std::is_enum_v<Enum>
    void operator()(Enum& field, int parameterID) const
    {
        field = static_cast<Enum>(Action::AssignInteger(parameters, parameterID, static_cast<int>(field)));
    }
    template <class T>
    void operator()(engine::Ref<T>& asset, int parameterID) const
    {
        asset = Action::AssignObject(parameters, parameterID, asset);
    }

    void Item(int& itemID, int parameterID) const;
    void Document(int& documentID, int parameterID) const;
    void Objective(int& objectiveID, int parameterID) const;

    /// A scene object, a transform or a component, found anew for each run. The result may be the field itself.
    template <class T>
    void operator()(engine::Ref<T>& result, const engine::Ref<T>& field, int constantID, int parameterID) const
    {
        result = Action::AssignFile(parameters, parameterID, constantID, field);
    }

    /// The variable that the designer chose, or the one that a parameter names; with the component that holds it, when
    /// one does. A step in an asset passes no local variables.
    void Variable(engine::Ref<GVar>& result, engine::Ref<Variables>& resultHolder, VariableLocation location,
                  int& variableID, int parameterID, const engine::Ref<Variables>& holder, int holderConstantID,
                  const LocalVariables* localVariables) const;

    /// A parameter that takes the step's result; none unless it is of this type.
    void Output(engine::Ref<ActionParameter>& result, int parameterID, ParameterType type) const;

private:
    const ActionParameters& parameters;
};

template <class T>
T* Action::AssignObject(const ActionParameters& parameters, int parameterID, const engine::Ref<T>& field)
{
    return static_cast<T*>(AssignAsset(parameters, parameterID, field, T::StaticType()));
}

template <class T>
T* Action::AssignFile(const ActionParameters& parameters, int parameterID, int constantID, const engine::Ref<T>& field,
                      bool doLog)
{
    if constexpr (std::is_same_v<T, engine::SceneObject>)
    {
        return AssignSceneObject(parameters, parameterID, constantID, field);
    }
    else
    {
        const auto byConstantID = [](int number) -> engine::Component* { return ConstantID::GetComponent<T>(number); };
        return static_cast<T*>(
            AssignComponent(parameters, parameterID, constantID, field, {T::StaticType(), byConstantID}, doLog));
    }
}

template <class T>
T* Action::AssignFile(int constantID, const engine::Ref<T>& field)
{
    return AssignFile({}, -1, constantID, field);
}

} // namespace Vel
