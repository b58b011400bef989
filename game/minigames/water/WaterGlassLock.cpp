/*
 * Lowers a lock's layout group by its own height on LowerWaterLocksEvent, and puts it back when
 * the puzzle starts again. The slide handle doubles as the mark that the lock has moved:
 * LowerWaterLocks sets it, and Close acts only when it is set.
 */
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
    Listen(EventAggregator::Event<WaterPuzzleStartEvent>::EventCallback, &WaterGlassLock::Close);
    Listen(EventAggregator::Event<LowerWaterLocksEvent>::EventCallback, &WaterGlassLock::LowerWaterLocks);
}

void WaterGlassLock::LowerWaterLocks(engine::Object*, const LowerWaterLocksEvent& eventData)
{
    engine::Transform& shown = _lockLayoutGroup->GetTransform();
    const float height = _lockLayoutGroup->GetComponent<engine::RectTransform>()->GetSize().y;
    // Taken only while no slide is kept, so that a repeated event can't record a lowered position
    // as the closed one.
    if (!slide) closedHeight = shown.GetLocalPosition().y;
    slide = engine::TweenPositionY(shown, shown.GetPosition().y - std::trunc(height), _unlockTime, eventData.OnUnlock);
}

void WaterGlassLock::Close(engine::Object*, const WaterPuzzleStartEvent&)
{
    // A slide that has ended is still kept, so a fully lowered lock is closed too. Without a
    // slide, closedHeight holds nothing to go back to.
    if (!slide) return;

    slide->Stop();
    // Lets the next lowering take the closed height afresh.
    slide = nullptr;
    engine::Transform& shown = _lockLayoutGroup->GetTransform();
    const engine::Vector3 position = shown.GetLocalPosition();
    shown.SetLocalPosition({position.x, closedHeight, position.z});
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
