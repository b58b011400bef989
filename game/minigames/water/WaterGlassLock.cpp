#include "game/minigames/water/WaterGlassLock.h"
#include "engine/canvas/HorizontalLayout.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::WaterGlassLock)

namespace Tinmoor2::MiniGames::WaterPuzzle
{

void WaterGlassLock::OnEnabled()
{
    Listen(EventAggregator::Event<LowerWaterLocksEvent>::EventCallback, &WaterGlassLock::LowerWaterLocks);
}

void WaterGlassLock::LowerWaterLocks(engine::Object*, const LowerWaterLocksEvent& eventData)
{
    engine::Transform& shown = _lockLayoutGroup->GetTransform();
    const float height = _lockLayoutGroup->GetComponent<engine::RectTransform>()->GetSize().y;
    engine::TweenPositionY(shown, shown.GetPosition().y - std::trunc(height), _unlockTime, eventData.OnUnlock);
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
