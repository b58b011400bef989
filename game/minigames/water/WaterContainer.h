#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include <memory>

namespace engine
{
class Slider;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::WaterPuzzle
{

/// Holds water up to the maximum of its slider.
class WaterContainer : public engine::Component
{
    REFLECT(WaterContainer, engine::Component, _waterFilling, _waterFillTime)
    NEEDS(_waterFilling)

public:
    float WatterFillingAmount() const;
    float MaxFillingAmount() const;

    bool IsMoveAvailable(float fillingAmount) const;
    void ChangeWaterFilling(float fillingAmount, engine::Reaction onCompleteAction = {});
    /// At once. What was being poured is forgotten.
    void SetStartWaterFilling(float startFilling);

private:
    float GetLevelAfter(float fillingAmount) const;

    engine::Ref<engine::Slider> _waterFilling;
    float _waterFillTime = 0.5f; ///< seconds
    std::shared_ptr<engine::Tween> pouring;
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
