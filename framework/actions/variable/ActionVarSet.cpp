/*
 * Gives a variable a new value, which may be entered, added, random, calculated, or read from an
 * animator or a menu element. AssignValues first replaces the fields by parameters and resolves
 * tokens that depend on them. Run then lets the variable's type decide which getter supplies the
 * value, stores it and uploads the variable. The getters read the variable's current value through
 * runtimeVariable, so they rely on Run having found it non-null.
 */
#include "actions/variable/ActionVarSet.h"
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/elements/MenuInput.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/ActionList.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::ActionVarSet)

namespace Vel
{

std::shared_ptr<ActionVarSet> ActionVarSet::CreateFor(VariableLocation location, Variables* variables, int variableID)
{
    const auto step = Action::CreateNew<ActionVarSet>();
    step->location = location;
    step->variables = variables;
    step->variableID = variableID;
    return step;
}

void ActionVarSet::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // One parameter serves all kinds of value. The type of the variable decides later which of
    // these fields is used.
    bind(intValue, setParameterID);
    bind(boolValue, setParameterID);
    bind(floatValue, setParameterID);
    bind(vector3Value, setParameterID);
    bind(formula, setParameterID);
    bind(slotNumber, slotNumberParameterID);
    bind(runtimeSceneObjectValue, sceneObjectValue, 0, setParameterID);
    runtimeEngineObjectValue = AssignObject(parameters, setParameterID, engineObjectValue);

    const int language = Options::GetLanguage();
    // The parameters are at hand just during this call, so their tokens have to be replaced now.
    // Other tokens can wait for GetText.
    runtimeStringValue =
        AdvGame::ConvertParameterTokens(AssignString(parameters, setParameterID, stringValue), parameters, language);
    FindVariable(parameters, isAssetFile);
    // Comes after the binding above, so a formula given by a parameter is the one converted. The
    // result goes into a separate field, and the tokens in formula stay for the next run.
    runtimeFormula = AdvGame::ConvertFormulaTokens(formula, language, localVariables, parameters);
}

float ActionVarSet::Run()
{
    // A missing variable is reported along with the list that holds the step, and the list goes
    // on.
    if (runtimeVariable) SetVariable();
    else LogWarning("Variable with ID=" + std::to_string(variableID) + " not found!", parentList);
    return 0;
}

void ActionVarSet::SetVariable()
{
    GVar& variable = *runtimeVariable;
    switch (variable.type)
    {
    case VariableType::Boolean: variable.SetBooleanValue(GetBoolean()); break;
    case VariableType::Integer: variable.SetIntegerValue(GetInteger()); break;
    // A pop-up stores its choice as an integer, but has a getter of its own because the choice can
    // wrap around.
    case VariableType::PopUp: variable.SetIntegerValue(GetPopUp()); break;
    case VariableType::Float: variable.SetFloatValue(GetFloat()); break;
    // Both getters look at the old text, and both are evaluated before SetStringValue replaces it.
    case VariableType::String: variable.SetStringValue(GetText(), GetLineID()); break;
    case VariableType::Vector3: variable.SetVector3Value(GetVector()); break;
    case VariableType::SceneObject: variable.SetSceneObjectValue(runtimeSceneObjectValue); break;
    case VariableType::EngineObject: variable.SetEngineObjectValue(runtimeEngineObjectValue); break;
    }
    // Has to come after the switch, so that the new value is the one passed on.
    UploadVariable();
}

// --- The new value ---

bool ActionVarSet::GetBoolean() const
{
    // Without an animator the result is false, not the entered boolValue.
    return IsFromAnimator() ? animator && animator->GetBool(parameterName) : boolValue;
}

int ActionVarSet::GetInteger() const
{
    // An animator takes precedence over setVarMethod, and a missing one gives 0.
    if (IsFromAnimator()) return animator ? animator->GetInteger(parameterName) : 0;

    switch (setVarMethod)
    {
    case SetVarMethod::SetValue: break;
    // Added as doubles, since the sum of two large ints could overflow before TruncateToInt sees
    // it.
    case SetVarMethod::IncreaseByValue: return engine::TruncateToInt(double(runtimeVariable->val) + intValue);
    case SetVarMethod::SetAsRandom: return engine::random.Range(0, intValue);
    case SetVarMethod::Formula: return engine::TruncateToInt(AdvGame::CalculateFormula(runtimeFormula));
    }
    return intValue;
}

int ActionVarSet::GetPopUp() const
{
    const int count = runtimeVariable->GetNumPopUpValues();
    switch (setVarMethod)
    {
    case SetVarMethod::SetValue: break;
    case SetVarMethod::IncreaseByValue:
    {
        // Added in 64 bits, where two ints can't overflow.
        const std::int64_t sum = std::int64_t(runtimeVariable->val) + intValue;
        // A pop-up without values can't wrap around, and the modulo below would divide by zero.
        if (!doLoop || count == 0) return engine::TruncateToInt(static_cast<double>(sum));
        // In C++ the remainder of a negative number is not positive, hence the second step. With 4
        // values, 0 plus -1 gives -1, then 3; 3 plus 2 gives 5, then 1.
        return static_cast<int>((sum % count + count) % count);
    }
    // The range comes from the number of pop-up values, not from intValue as it does for an
    // integer.
    case SetVarMethod::SetAsRandom: return engine::random.Range(0, count);
    case SetVarMethod::Formula: return engine::TruncateToInt(AdvGame::CalculateFormula(runtimeFormula));
    }
    return intValue;
}

float ActionVarSet::GetFloat() const
{
    if (IsFromAnimator()) return animator ? animator->GetFloat(parameterName) : 0;

    switch (setVarMethod)
    {
    case SetVarMethod::SetValue: break;
    case SetVarMethod::IncreaseByValue: return runtimeVariable->floatVal + floatValue;
    // floatValue is the other end of the range here, not the value itself.
    case SetVarMethod::SetAsRandom: return engine::random.Range(0.0f, floatValue);
    case SetVarMethod::Formula: return static_cast<float>(AdvGame::CalculateFormula(runtimeFormula));
    }
    return floatValue;
}

engine::Vector3 ActionVarSet::GetVector() const
{
    switch (setVarMethodVector)
    {
    case SetVarMethodVector::SetValue: break;
    case SetVarMethodVector::IncreaseByValue: return runtimeVariable->vector3Val + vector3Value;
    // The factor is floatValue, so vector3Value plays no part: (1, 2, 3) with 2 becomes (2, 4, 6).
    case SetVarMethodVector::MultiplyByValue: return runtimeVariable->vector3Val * floatValue;
    }
    return vector3Value;
}

std::string ActionVarSet::GetText() const
{
    // Leaves before any token is converted, so preProcessTokens has no effect on the text of a
    // menu element.
    if (setVarMethodString == SetVarMethodString::SetAsMenuElementText) return GetMenuElementText();

    const std::string text = preProcessTokens
                                 ? AdvGame::ConvertTokens(runtimeStringValue, Options::GetLanguage(), localVariables)
                                 : runtimeStringValue;
    // The old text comes first and gets no separator: "Hi" and "you" become "Hiyou".
    return setVarMethodString == SetVarMethodString::CombinedWithOtherString ? runtimeVariable->textVal + text : text;
}

/// What is added to another text would be all that is left in other languages.
int ActionVarSet::GetLineID() const
{
    // Joining to an empty text leaves the new text alone, so its lineID still fits. Only with
    // something before it does the ID become -1.
    const bool isJoined =
        setVarMethodString == SetVarMethodString::CombinedWithOtherString && !runtimeVariable->textVal.empty();
    return isJoined ? -1 : lineID;
}

std::string ActionVarSet::GetMenuElementText() const
{
    MenuElement* element = PlayerMenus::GetElementWithName(menuName, elementName);
    if (!element)
    {
        LogWarning("Could not find MenuInput '" + elementName + "' in Menu '" + menuName + "'");
        return {};
    }
    const int language = Options::GetLanguage();
    // An input element hands over its contents directly, so the slot and its offset don't matter
    // for it.
    if (const auto* input = engine::Cast<MenuInput>(element)) return input->GetContents();
    // Done before numSlots and offset are read, so that these come from the recalculated menu. If
    // the menu isn't found, the element is used as it is.
    if (Menu* menu = PlayerMenus::GetMenuWithName(menuName)) menu->Recalculate();

    // Turns a place in the whole list into one among the slots shown: with an offset of 3,
    // slotNumber 5 becomes slot 2.
    const int slot = slotAccountsForOffset ? slotNumber - element->offset : slotNumber;
    // An item scrolled out of view falls outside the slots and gives an empty text. With an offset
    // of 3, slotNumber 1 becomes -2.
    if (slot < 0 || slot >= element->numSlots) return {};

    // The element is prepared for this slot and language before its label is read, so the order
    // has to stay.
    element->PreDisplay(slot, language, false);
    return element->GetLabel(slot, language);
}

} // namespace Vel
