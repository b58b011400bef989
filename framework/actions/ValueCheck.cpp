/*
 * Compares a variable with an entered value or with another variable. `AssignValues` has to run
 * first, as it fills the runtime text and objects that `Compare` reads. `Compare` then picks the
 * fields and the condition by the variable's type; given another variable, it takes the expected
 * value from there.
 */
#include "actions/ValueCheck.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "persistence/Options.h"
#include "persistence/Serializer.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::ValueCheck)

namespace Vel
{

void ValueCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(intValue, checkParameterID);
    bind(boolValue, checkParameterID);
    bind(floatValue, checkParameterID);
    bind(vector3Value, checkParameterID);
    bind(stringValue, checkParameterID);
    // After the binding of `stringValue`, so that a text from the parameter has its tokens
    // replaced too. The result goes to a field of its own and leaves the entered text as it is.
    runtimeStringValue = AdvGame::ConvertParameterTokens(stringValue, parameters, Options::GetLanguage());
    // Here `intValue` serves as the object's ConstantID.
    bind(runtimeSceneObjectValue, sceneObjectValue, intValue, checkParameterID);
    runtimeEngineObjectValue = AssignObject(parameters, checkParameterID, engineObjectValue);
}

bool ValueCheck::Compare(const GVar& variable, const GVar* other, LocalVariables* localVariables) const
{
    switch (variable.type)
    {
    // Flags are kept as whole numbers, so the entered one becomes 1 or 0 before it is compared.
    case VariableType::Boolean: return Holds(boolCondition, variable.val == (other ? other->val : boolValue ? 1 : 0));
    case VariableType::Integer:
    case VariableType::PopUp: return Holds(intCondition, variable.val, other ? other->val : intValue);
    case VariableType::Float: return Holds(intCondition, variable.floatVal, other ? other->floatVal : floatValue);
    case VariableType::String: return CompareText(variable, other, localVariables);
    case VariableType::Vector3: return CompareVector(variable, other);
    case VariableType::SceneObject: return CompareSceneObject(variable, other);
    case VariableType::EngineObject:
        return Holds(boolCondition, variable.EngineObjectValue() ==
                                        (other ? other->EngineObjectValue() : runtimeEngineObjectValue.Get()));
    }
    return false;
}

bool ValueCheck::CompareText(const GVar& variable, const GVar* other, LocalVariables* localVariables) const
{
    const int language = Options::GetLanguage();
    // The remaining tokens are replaced at each comparison, so the text follows the current
    // language and the local variables.
    const std::string expected =
        other ? other->GetValue(language) : AdvGame::ConvertTokens(runtimeStringValue, language, localVariables);
    const bool isEqual =
        checkCase ? variable.textVal == expected : engine::ToLower(variable.textVal) == engine::ToLower(expected);
    return Holds(boolCondition, isEqual);
}

bool ValueCheck::CompareVector(const GVar& variable, const GVar* other) const
{
    if (vectorCondition == VectorCondition::EqualTo)
        return variable.vector3Val == (other ? other->vector3Val : vector3Value);
    // Only lengths count: (3, 4, 0) has length 5 and exceeds a `floatValue` of 4.5. Another
    // variable supplies the length of its vector instead.
    return variable.vector3Val.Length() > (other ? other->vector3Val.Length() : floatValue);
}

bool ValueCheck::CompareSceneObject(const GVar& variable, const GVar* other) const
{
    const engine::SceneObject* object = variable.SceneObjectValue();
    const engine::SceneObject* expected = other ? other->SceneObjectValue() : runtimeSceneObjectValue.Get();
    // The same object settles it at once, and `NotEqualTo` goes by identity alone. Only `EqualTo`
    // with two different objects goes on to compare their numbers.
    if (object == expected || boolCondition == BoolCondition::NotEqualTo)
        return Holds(boolCondition, object == expected);

    // A template and its copy in the scene can have the same number.
    const int constantID = Serializer::GetConstantID(object, false);
    // 0 stands for no number, so two objects without one don't match.
    return constantID != 0 && constantID == Serializer::GetConstantID(expected, false);
}

} // namespace Vel
