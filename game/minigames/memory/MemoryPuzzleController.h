#pragma once
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

class MemorySoundController;
class MemoryTile;
class MemoryTileConfig;
class Underlay;
struct MemoryTileClickedEvent;

/// Tiles with pictures that the player uncovers two at a time, to find those that are alike.
class MemoryPuzzleController : public engine::Component
{
    REFLECT(MemoryPuzzleController, engine::Component, _memoryTiles, _tileConfig, _tileTypeCount, _timeForCheck,
            _underlay)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_memoryTiles, _tileConfig, _underlay, _soundController)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<MemoryTile>> _memoryTiles;
    engine::Ref<MemoryTileConfig> _tileConfig;
    int _tileTypeCount = 2;  ///< tiles with the same picture
    float _timeForCheck = 1; ///< seconds for which both pictures are seen
    engine::Ref<Underlay> _underlay;
    engine::Ref<MemoryTile> _previousTile; ///< waits for its pair
    int _guessedTilePairs = 0;
    engine::Ref<MemorySoundController> _soundController;
    engine::RoutineRun comparison;

    void StartGame(engine::Object* sender, const MemoryPuzzleStartEvent& eventData);
    void ResetPuzzle();
    void OnTileClicked(engine::Object* sender, const MemoryTileClickedEvent& eventData);
    engine::Routine WaitForCompareTiles(engine::Ref<MemoryTile> tile);
    void CompareTiles(MemoryTile& tile);
    void CheckGuessedTiles();
    int CountGuessedTiles() const;
    void CheckForWin();
    void SetTilesInteractable(bool isInteractable);
    void SetTilesExecutingRaycast(bool isExecuting);
};

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
