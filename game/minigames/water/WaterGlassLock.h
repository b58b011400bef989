#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <memory>

namespace engine
{
class HorizontalLayout;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::WaterPuzzle
{

struct LowerWaterLocksEvent : Tinmoor2Event
{
    engine::Reaction OnUnlock; ///< once for each lock
};

/// Slides away when the puzzle is solved, and is closed again when it starts anew.
class WaterGlassLock : public engine::Component
{
    REFLECT(WaterGlassLock, engine::Component, _lockLayoutGroup, _unlockTime)
    NEEDS(_lockLayoutGroup)

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::HorizontalLayout> _lockLayoutGroup;
    float _unlockTime = 2; ///< seconds
    std::shared_ptr<engine::Tween> slide;
    float closedHeight = 0;

    void Close(engine::Object* sender, const WaterPuzzleStartEvent& eventData);
    void LowerWaterLocks(engine::Object* sender, const LowerWaterLocksEvent& eventData);
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
