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
    /// Sums of many small steps miss the level that the designers mean by a hair.
    static constexpr float tolerance = 0.0001f;

    float WatterFillingAmount() const;
    float MaxFillingAmount() const;

    bool IsMoveAvailable(float fillingAmount) const;
    void ChangeWaterFilling(float fillingAmount, engine::Reaction onCompleteAction = {});
    /// At once. What was being poured is forgotten.
    void SetStartWaterFilling(float startFilling);

private:
    engine::Ref<engine::Slider> _waterFilling;
    float _waterFillTime = 0.5f; ///< seconds
    std::shared_ptr<engine::Tween> pouring;
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
