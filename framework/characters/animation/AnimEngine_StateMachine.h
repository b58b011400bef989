#pragma once
#include "characters/animation/ParameterEngine.h"

namespace Vel
{

/// Tells the animator of a model what the character does. The animation may turn and move it, and its hands can reach
/// for things.
class AnimEngine_StateMachine : public ParameterEngine
{
    REFLECT(AnimEngine_StateMachine, ParameterEngine)

public:
    void Declare(Char* newCharacter) override;
    bool IKEnabled() const override { return true; }

    void PlayIdle() override;
    void PlayWalk() override { PlayIdle(); }
    void PlayRun() override { PlayIdle(); }
    void PlayTalk() override { PlayIdle(); }
    void PlayVertical() override;
    void PlayJump() override;
    void TurnHead(engine::Vector2 angles) override;
    void OnSetExpression() override { ShapeExpression(); }

    void ActionCharAnimAssignValues(ActionCharAnim& action, const ActionParameters& parameters) override;
    void ActionSpeechRun(ActionSpeech& action) override;
    void ActionSpeechSkip(ActionSpeech& /*action*/) override {}
    std::string ActionAnimLabel(const ActionAnim& action) const override;
    void ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters) override;
    float ActionAnimRun(ActionAnim& action) override;
    void ActionAnimSkip(ActionAnim& action) override;

protected:
    void SetStandard(const ActionCharAnim& action) override;
};

} // namespace Vel
