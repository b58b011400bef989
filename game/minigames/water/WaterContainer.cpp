/*
 * Keeps a container's water level in its slider and nowhere else, so reading, checking and pouring
 * all work on the slider's value.
 */
#include "game/minigames/water/WaterContainer.h"
#include "engine/canvas/Slider.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"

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

bool WaterContainer::IsMoveAvailable(float fillingAmount) const
{
    // With a maximum of 4 and a level of 3.5, a change of 1 gives 4.5 and is refused, while -3.5
    // gives 0 and is allowed.
    const float filling = WatterFillingAmount() + fillingAmount;
    return filling >= -tolerance && filling <= MaxFillingAmount() + tolerance;
}

// Doesn't check the range itself; WaterTank asks IsMoveAvailable first.
void WaterContainer::ChangeWaterFilling(float fillingAmount, engine::Reaction onCompleteAction)
{
    pouring = engine::TweenValue(*_waterFilling, &engine::Slider::GetValue, &engine::Slider::SetValue,
                                 WatterFillingAmount() + fillingAmount, _waterFillTime, std::move(onCompleteAction));
}

void WaterContainer::SetStartWaterFilling(float startFilling)
{
    // A pour still running would write its own level over the new one.
    if (pouring) pouring->Stop();
    _waterFilling->SetValue(startFilling);
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
