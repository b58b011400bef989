/*
 * Switches the crane's lamps singly or together, and plays the winning blink as a routine that
 * calls back at its end. If StopBlinking ends the routine early, the callback stays out.
 */
#include "game/minigames/crane/LightsPanel.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(Tinmoor2::MiniGames::CranePuzzle::LightsPanel)

namespace Tinmoor2::MiniGames::CranePuzzle
{

void LightsPanel::ResetLights(bool isOn)
{
    for (engine::SceneObject* light : _lights)
        light->SetActive(isOn);
}

void LightsPanel::ShowLight(int lightIndex)
{
    // A negative index turns into a huge one here, so the single comparison rejects both ends.
    const auto index = static_cast<std::size_t>(lightIndex);
    if (index < _lights.size()) _lights[index]->SetActive(true);
}

void LightsPanel::BlinkWinningLights(engine::Reaction onComplete)
{
    blinking = StartRoutine(BlinkWinningLightsRoutine(std::move(onComplete)));
}

engine::Routine LightsPanel::BlinkWinningLightsRoutine(engine::Reaction onComplete)
{
    for (int blink = 0; blink < _blinkCount; ++blink)
    {
        ResetLights(false);
        co_await engine::Seconds(_blinkInterval);
        // Each round ends lit, so the lamps stay on afterwards. Three blinks at 0.2 seconds take 3
        // * 2 * 0.2 = 1.2 seconds before onComplete.
        ResetLights(true);
        co_await engine::Seconds(_blinkInterval);
    }
    onComplete();
}

} // namespace Tinmoor2::MiniGames::CranePuzzle
