/*
 * Describes a step that writes to a global, local or component variable, and holds the different
 * ways in which the new value can be chosen. Four method fields, for different kinds of variable,
 * say where the value comes from, and beside them lie the fields that these methods draw on. A
 * step made in code goes from one of the CreateNew_ functions through CreateNew, which obtains a
 * step for the variable and then lets the overloads of SetNewValue pick the field to fill. Values
 * that belong to a run have private fields of their own, so the entered ones can stay as they are.
 */
#pragma once
#include "actions/VariableReference.h"
#include "scripting/Action.h"
#include "speech/ITranslatable.h"
#include <concepts>

namespace engine
{
class Animator;
}

namespace Vel
{

/// Gives a variable another value.
class ActionVarSet : public Action, public VariableReference, public ITranslatable
{
public:
    enum class SetVarMethod
    {
        SetValue,
        IncreaseByValue,
        SetAsRandom,
        Formula
    };
    enum class SetVarMethodIntBool
    {
        EnteredHere,
        SetAsStateMachineParameter
    };
    enum class SetVarMethodString
    {
        EnteredHere,
        SetAsMenuElementText,
        CombinedWithOtherString
    };
    enum class SetVarMethodVector
    {
        SetValue,
        IncreaseByValue,
        MultiplyByValue
    };

private:
    // The names up to variablesConstantID are not declared in this class but reached through its
    // bases. The runtime fields at the end of the class are left out of the list.
    REFLECT(ActionVarSet, Action, location, variableID, parameterID, variables, variablesConstantID, setVarMethod,
            setVarMethodIntBool, setVarMethodString, setVarMethodVector, setParameterID, intValue, floatValue,
            boolValue, vector3Value, stringValue, lineID, preProcessTokens, formula, sceneObjectValue,
            engineObjectValue, menuName, elementName, slotNumber, slotNumberParameterID, slotAccountsForOffset, doLoop,
            animator, parameterName)
    STEP(Variable, "Set",
         "Sets a variable to a given, increased or random value, or to that of a formula, a menu "
         "element or an animator's parameter.")

public:
    SetVarMethod setVarMethod = SetVarMethod::SetValue; ///< for numbers and pop-ups
    // SetAsStateMachineParameter is what makes IsFromAnimator true; animator and parameterName
    // belong to that case.
    SetVarMethodIntBool setVarMethodIntBool = SetVarMethodIntBool::EnteredHere;
    SetVarMethodString setVarMethodString = SetVarMethodString::EnteredHere;
    SetVarMethodVector setVarMethodVector = SetVarMethodVector::SetValue;

    // The value. The variable's type decides which field counts.
    int setParameterID = -1; ///< the parameter that supplies it
    int intValue = 0;
    float floatValue = 0;
    bool boolValue = false;
    engine::Vector3 vector3Value;
    std::string stringValue;
    int lineID = -1;              ///< of the text's translations; -1 for none
    bool preProcessTokens = true; ///< puts in what the text's tokens stand for now, rather than when it is shown
    std::string formula;
    engine::Ref<engine::SceneObject> sceneObjectValue;
    engine::Ref<engine::Asset> engineObjectValue;

    // The menu element whose text is taken
    std::string menuName;
    std::string elementName;
    int slotNumber = 0;
    int slotNumberParameterID = -1;
    bool slotAccountsForOffset = false; ///< the number counts all that the element can show, not what shows now

    bool doLoop = false; ///< a pop-up that is increased goes on from its first label
    engine::Ref<engine::Animator> animator;
    std::string parameterName; ///< the animator's

    // A global or local variable is found without a Variables component, so null is passed on for
    // it.
    template <class Value>
    static std::shared_ptr<ActionVarSet> CreateNew_Global(int variableID, const Value& newValue)
    {
        return CreateNew(VariableLocation::Global, nullptr, variableID, newValue);
    }
    template <class Value>
    static std::shared_ptr<ActionVarSet> CreateNew_Local(int variableID, const Value& newValue)
    {
        return CreateNew(VariableLocation::Local, nullptr, variableID, newValue);
    }
    template <class Value>
    static std::shared_ptr<ActionVarSet> CreateNew_Component(Variables* variables, int variableID,
                                                             const Value& newValue)
    {
        return CreateNew(VariableLocation::Component, variables, variableID, newValue);
    }

    // Takes exactly a bool. With an ordinary bool parameter, a literal such as "door" would end up
    // here, because C++ prefers turning a pointer into a bool to building a std::string; the
    // constraint leaves it to the text overload. True is stored twice, as boolValue true and as
    // intValue 1.
    void SetNewValue(std::same_as<bool> auto value) { intValue = boolValue = value; }
    void SetNewValue(int value) { intValue = value; }
    // A double converts to int and to float equally well, so a call with 0.5 is ambiguous and does
    // not compile; pass 0.5f.
    void SetNewValue(float value) { floatValue = value; }
    void SetNewValue(const engine::Vector3& value) { vector3Value = value; }
    void SetNewValue(const std::string& value) { stringValue = value; }

    // The local variables are looked up from the list that is handed over, so both change together
    // when the step gets another list.
    void AssignParentList(ActionList* list) override { SetParentList(list, LocalVariablesOf(list)); }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

    // There is one text for each step, so the index makes no difference. It is the entered text,
    // not runtimeStringValue.
    std::string GetTranslatableString(int /*index*/) const override { return stringValue; }
    int GetTranslationID(int /*index*/) const override { return lineID; }

private:
    // Counterparts of stringValue, formula and the two object values. The numbers, the boolean and
    // the vector have none here.
    std::string runtimeStringValue;
    std::string runtimeFormula;
    engine::Ref<engine::SceneObject> runtimeSceneObjectValue;
    engine::Ref<engine::Asset> runtimeEngineObjectValue;

    template <class Value>
    static std::shared_ptr<ActionVarSet> CreateNew(VariableLocation location, Variables* variables, int variableID,
                                                   const Value& newValue)
    {
        // Only the field that suits the value's type is filled; the method fields stay as
        // CreateFor returned them.
        const auto step = CreateFor(location, variables, variableID);
        step->SetNewValue(newValue);
        return step;
    }
    static std::shared_ptr<ActionVarSet> CreateFor(VariableLocation location, Variables* variables, int variableID);

    void SetVariable();
    bool IsFromAnimator() const { return setVarMethodIntBool == SetVarMethodIntBool::SetAsStateMachineParameter; }
    bool GetBoolean() const;
    int GetInteger() const;
    int GetPopUp() const;
    float GetFloat() const;
    std::string GetText() const;
    int GetLineID() const;
    std::string GetMenuElementText() const;
    engine::Vector3 GetVector() const;
};
// The enumerators are repeated in the order of the class, so one that is added or renamed there
// has to be changed here too.
ENUM_NAMES(ActionVarSet::SetVarMethod, SetValue, IncreaseByValue, SetAsRandom, Formula)
ENUM_NAMES(ActionVarSet::SetVarMethodIntBool, EnteredHere, SetAsStateMachineParameter)
ENUM_NAMES(ActionVarSet::SetVarMethodString, EnteredHere, SetAsMenuElementText, CombinedWithOtherString)
ENUM_NAMES(ActionVarSet::SetVarMethodVector, SetValue, IncreaseByValue, MultiplyByValue)

} // namespace Vel
