#include "game/minigames/water/WaterContainer.h"
#include "engine/canvas/Slider.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include <cmath>

REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::WaterContainer)

namespace Tinmoor2::MiniGames::WaterPuzzle
{

float WaterContainer::WatterFillingAmount() const
{
    return _waterFilling->GetValue();
}

float WaterContainer::MaxFillingAmount() const
{
    return _waterFilling->GetMaximum();
}

/// Sums of many small steps would miss the level that the designers mean by a hair.
float WaterContainer::GetLevelAfter(float fillingAmount) const
{
    constexpr double parts = 10000;
    return static_cast<float>(std::round((WatterFillingAmount() + fillingAmount) * parts) / parts);
}

bool WaterContainer::IsMoveAvailable(float fillingAmount) const
{
    const float filling = GetLevelAfter(fillingAmount);
    return filling >= 0 && filling <= MaxFillingAmount();
}

void WaterContainer::ChangeWaterFilling(float fillingAmount, engine::Reaction onCompleteAction)
{
    pouring = engine::TweenValue(*_waterFilling, &engine::Slider::GetValue, &engine::Slider::SetValue,
                                 GetLevelAfter(fillingAmount), _waterFillTime, std::move(onCompleteAction));
}

void WaterContainer::SetStartWaterFilling(float startFilling)
{
    if (pouring) pouring->Stop();
    _waterFilling->SetValue(startFilling);
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
