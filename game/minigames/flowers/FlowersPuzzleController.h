#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Vel
{
class GVar;
class Sound;
class Variables;
} // namespace Vel

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

class Bee;
class Flower;
class FlowersConfig;
class Petal;
struct FlowerClickedEvent;

/// Bees sit in a ring on two flowers. The big one sends each to the next petal, the small one lets two change places.
class FlowersPuzzleController : public engine::Component
{
    REFLECT(FlowersPuzzleController, engine::Component, _bigFlower, _smallFlower, _tempParent, _flowersConfig,
            _localVariables)
    REFLECT_OPERATIONS(TestResetPuzzle, ApplySmallFlower)
    NEEDS(_bigFlower, _smallFlower, _tempParent, _flowersConfig, _localVariables, _sound)

public:
    void ApplySmallFlower();
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

    /// The petals along which the bees fly, from one to the next.
    std::vector<engine::Ref<Petal>> AssemblePetals() const;

protected:
    void OnEnabled() override;

private:
    engine::Ref<Flower> _bigFlower;
    engine::Ref<Flower> _smallFlower;
    engine::Ref<engine::SceneObject> _tempParent; ///< holds bees in the air
    engine::Ref<FlowersConfig> _flowersConfig;
    engine::Ref<Vel::Variables> _localVariables;
    engine::Ref<Vel::Sound> _sound;
    bool _isPuzzleInitialized = false;

    // The present move
    engine::Ref<Flower> _clickedFlower; ///< none between moves
    std::vector<engine::Ref<Bee>> _bees;
    std::size_t _beesArrivedCount = 0;

    void StartGame(engine::Object* sender, const FlowersPuzzleStartEvent& eventData);
    void OnFlowerClicked(engine::Object* sender, const FlowerClickedEvent& eventData);
    void OnSmallFlowerApplied(engine::Object* sender, const FlowersApplySmallFlowerEvent& eventData);
    void ResetPuzzle();
    /// Whether the small flower has been found.
    Vel::GVar& IsSmallFlowerApplied() const;

    void AssembleBeesBigFlower();
    void AssembleBeesSmallFlower();
    void PrepareToSpin();
    void Fly();
    /// Those that sat down before the flower stood still were turned a little with it.
    void PutBeesStraight();
    void OnBeesFlyCompleted();
    /// Everyone is at once where the move was to bring him.
    void BreakOffMove();
    void EndMove();
    void CheckForWin();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
