#pragma once
#include "actions/Conditions.h"
#include "engine/math/Vector3.h"
#include "scripting/ActionCheck.h"
#include <concepts>

namespace Vel
{

class GVar;

/// Compares a variable, or what is like one, with a value that the designer enters. The variable's type decides which
/// fields count.
class ValueCheck : public ActionCheck
{
    REFLECT(ValueCheck, ActionCheck, checkParameterID, intValue, floatValue, boolValue, stringValue, vector3Value,
            sceneObjectValue, engineObjectValue, intCondition, boolCondition, vectorCondition, checkCase)

public:
    int checkParameterID = -1; ///< the parameter that supplies the value
    int intValue = 0;          ///< also the ConstantID of the object below
    float floatValue = 0;
    bool boolValue = true;
    std::string stringValue; ///< may hold text tokens
    engine::Vector3 vector3Value;
    engine::Ref<engine::SceneObject> sceneObjectValue;
    engine::Ref<engine::Asset> engineObjectValue;

    IntCondition intCondition = IntCondition::EqualTo;    ///< for numbers and pop-ups
    BoolCondition boolCondition = BoolCondition::EqualTo; ///< for flags, texts and objects
    VectorCondition vectorCondition = VectorCondition::EqualTo;
    bool checkCase = true; ///< capitals make a difference

    void SetCheckValue(std::same_as<bool> auto value) { intValue = boolValue = value; }
    void SetCheckValue(int value) { intValue = value; }
    void SetCheckValue(float value) { floatValue = value; }
    void SetCheckValue(const engine::Vector3& value) { vector3Value = value; }
    void SetCheckValue(const std::string& value) { stringValue = value; }

    void AssignValues(const ActionParameters& parameters) override;

protected:
    /// With the other variable, of the same type unless the first one is a text, in place of the value.
    bool Compare(const GVar& variable, const GVar* other, LocalVariables* localVariables) const;

private:
    std::string runtimeStringValue;
    engine::Ref<engine::SceneObject> runtimeSceneObjectValue;
    engine::Ref<engine::Asset> runtimeEngineObjectValue;

    bool CompareText(const GVar& variable, const GVar* other, LocalVariables* localVariables) const;
    bool CompareVector(const GVar& variable, const GVar* other) const;
    bool CompareSceneObject(const GVar& variable, const GVar* other) const;
};

} // namespace Vel
