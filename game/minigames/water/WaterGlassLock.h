#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class HorizontalLayout;
}

namespace Tinmoor2::MiniGames::WaterPuzzle
{

struct LowerWaterLocksEvent : Tinmoor2Event
{
    engine::Reaction OnUnlock; ///< once for each lock
};

/// Slides away when the puzzle is solved.
class WaterGlassLock : public engine::Component
{
    REFLECT(WaterGlassLock, engine::Component, _lockLayoutGroup, _unlockTime)

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::HorizontalLayout> _lockLayoutGroup;
    float _unlockTime = 2; ///< seconds

    void LowerWaterLocks(engine::Object* sender, const LowerWaterLocksEvent& eventData);
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
