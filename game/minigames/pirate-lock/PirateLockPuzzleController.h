/*
 * Declares the controller of the lock, which listens for the start event and the clicks of its
 * tiles. Its state is the number of presses so far and the one check that may be waiting; the
 * tiles remember for themselves whether they are down.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::PirateLockPuzzle
{

class LockTile;
class PirateLockConfig;
struct LockTileClickedEvent;

/// Opens when its tiles are pressed in the right order.
class PirateLockPuzzleController : public engine::Component
{
    REFLECT(PirateLockPuzzleController, engine::Component, _lockTiles, _pirateLockConfig, _correctTileCheckTime)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_lockTiles, _pirateLockConfig, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    // The position in this list, counted from 1, is the tile's number in the sequence, so a new
    // order here changes the solution.
    std::vector<engine::Ref<LockTile>> _lockTiles;
    engine::Ref<PirateLockConfig> _pirateLockConfig;
    // Also the time for which the row is locked after each press.
    float _correctTileCheckTime = 0.2f; ///< seconds
    // It is -1 before the first press, 0 after it, and serves as the index into
    // CorrectTilesSequence.
    int _lastPressedTileIndex = -1;     ///< in the order of pressing
    engine::Ref<Vel::Sound> _sound;
    // The waiting CorrectSequenceChecking, kept so that ResetPuzzle can stop it.
    engine::RoutineRun check;

    void StartGame(engine::Object* sender, const PirateLockPuzzleStartEvent& eventData);
    void ResetPuzzle();
    void OnTileClicked(engine::Object* sender, const LockTileClickedEvent& eventData);
    int GetPressedTileIndex(const LockTile* tile) const;
    // Takes the number by value, so that it outlives the click event during the wait.
    engine::Routine CorrectSequenceChecking(int pressedTileIndex);
    void CheckForWin();
    void ResetLockTiles();
    void SetLockTilesInteractable(bool isInteractable);
};

} // namespace Tinmoor2::MiniGames::PirateLockPuzzle
