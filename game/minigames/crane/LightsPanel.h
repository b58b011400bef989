#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Tinmoor2::MiniGames::CranePuzzle
{

/// A lamp for each right press.
class LightsPanel : public engine::Component
{
    REFLECT(LightsPanel, engine::Component, _lights, _blinkInterval, _blinkCount)
    NEEDS(_lights)

public:
    /// All of them.
    void ResetLights(bool isOn);
    /// Does nothing when there are fewer.
    void ShowLight(int lightIndex);
    void BlinkWinningLights(engine::Reaction onComplete);
    void StopBlinking() { blinking.Stop(); }

private:
    std::vector<engine::Ref<engine::SceneObject>> _lights; ///< in the order in which they light
    float _blinkInterval = 0.2f;                           ///< seconds
    int _blinkCount = 3;
    engine::RoutineRun blinking;

    engine::Routine BlinkWinningLightsRoutine(engine::Reaction onComplete);
};

} // namespace Tinmoor2::MiniGames::CranePuzzle
