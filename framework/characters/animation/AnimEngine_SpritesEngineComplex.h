#pragma once
#include "characters/animation/ParameterEngine.h"

namespace Vel
{

/// Tells the animator of a sprite what the character does and which way it faces.
class AnimEngine_SpritesEngineComplex : public ParameterEngine
{
    REFLECT(AnimEngine_SpritesEngineComplex, ParameterEngine)

public:
    void Declare(Char* newCharacter) override;

    void PlayIdle() override;
    void PlayWalk() override { PlayIdle(); }
    void PlayRun() override { PlayIdle(); }
    void PlayTalk() override { PlayIdle(); }
    void PlayVertical() override;
    void PlayJump() override;
    void PlayTurnLeft() override { PlayTurn(-1); }
    void PlayTurnRight() override { PlayTurn(1); }
    void TurnHead(engine::Vector2 angles) override;

protected:
    void SetStandard(const ActionCharAnim& action) override;

private:
    void PlayTurn(float side);
    void SetDirection(engine::Animator& animator) const;
};

} // namespace Vel
