/*
 * Declares a check of the player's input, with fields for buttons, axes and clicks, of which
 * checkType decides the ones that are read.
 */
#pragma once
#include "actions/Conditions.h"
#include "actions/input/InputCheckType.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Looks in the next frame, so that a click that started the list is over.
class ActionInputCheck : public ActionCheck
{
    REFLECT(ActionInputCheck, ActionCheck, inputName, parameterID, checkType, axisCondition, axisValue)
    STEP(Input, "Check",
         "Queries whether or not the player is invoking a button or axis declared in the project's inputs.")

public:
    // Names a button or an axis, depending on checkType; clicks don't use it.
    std::string inputName;
    int parameterID = -1;
    InputCheckType checkType = InputCheckType::Button;
    // CreateNew_Axis sets MoreThan unless told otherwise, so a step made through it differs from
    // this default.
    IntCondition axisCondition = IntCondition::EqualTo;
    float axisValue = 0;

    static std::shared_ptr<ActionInputCheck> CreateNew_Button(const std::string& buttonName);
    static std::shared_ptr<ActionInputCheck> CreateNew_Axis(const std::string& axisName, float axisValue,
                                                            IntCondition condition = IntCondition::MoreThan);
    static std::shared_ptr<ActionInputCheck> CreateNew_TapOrClick(bool requireDoubleClick);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    // Matches the single pause that Run asks for.
    float SkippedTime() const override { return defaultPauseTime; }
    bool CheckCondition() override;
};

} // namespace Vel
