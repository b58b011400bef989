#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{
class SpriteFader;
}

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

/// Lets the puzzle appear and vanish. Each takes as long as the fade.
class OrbitSpriteFader : public engine::Component
{
    REFLECT(OrbitSpriteFader, engine::Component, _fadeInTime, _fadeOutTime, _spriteFader)

public:
    engine::Routine FadeIn(bool isInstant);
    engine::Routine FadeOut(bool isInstant);

protected:
    void OnEnabled() override;

private:
    // Seconds
    float _fadeInTime = 0.25f;
    float _fadeOutTime = 0.25f;
    engine::Ref<Vel::SpriteFader> _spriteFader; ///< the one on its object when there is none
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
