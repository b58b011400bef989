#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/water/Arrow.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::WaterPuzzle
{

class WaterPuzzleConfig;
class WaterTank;

/// Solved when all containers hold the same amount of water.
class WaterPuzzleController : public engine::Component
{
    REFLECT(WaterPuzzleController, engine::Component, _upperArrows, _lowerArrows, _waterTank, _waterPuzzleConfig)
    REFLECT_OPERATIONS(TestResetPuzzle, TestWaterLocks)
    NEEDS(_lowerArrows, _upperArrows, _waterTank, _waterPuzzleConfig, _sound)

public:
    // For designers who try the puzzle out
    void TestResetPuzzle() { ResetPuzzle(); }
    void TestWaterLocks();

protected:
    void OnEnabled() override;

private:
    // One for each container, in the tank's order
    std::vector<engine::Ref<Arrow>> _upperArrows;
    std::vector<engine::Ref<Arrow>> _lowerArrows;
    engine::Ref<WaterTank> _waterTank;
    engine::Ref<WaterPuzzleConfig> _waterPuzzleConfig;
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const WaterPuzzleStartEvent& eventData);
    void OnArrowClicked(engine::Object* sender, const ArrowClickedEvent& eventData);
    void ResetPuzzle();
    void CheckForWin();
    void FinishPuzzle();
    void SetArrowsInteractable(bool isInteractable);
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
