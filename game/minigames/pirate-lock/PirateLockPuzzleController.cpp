/*
 * Judges the order in which the tiles are pressed, one press at a time. A click puts the tile
 * down, locks the row and starts a short wait; then the tile is compared with the entry of the
 * sequence for that press. A wrong tile releases all of them and the count starts again, while a
 * right one stays down. CheckForWin then either frees the row for the next press or ends the
 * puzzle.
 */
#include "game/minigames/pirate-lock/PirateLockPuzzleController.h"
#include "engine/reflect/Register.h"
#include "game/minigames/pirate-lock/LockTile.h"
#include "game/minigames/pirate-lock/PirateLockConfig.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PirateLockPuzzle::PirateLockPuzzleController)

namespace Tinmoor2::MiniGames::PirateLockPuzzle
{

namespace
{

using enum ListRule;
// The sequence has to hold something, because the check after the first press reads its entry 0.
const bool needsLists =
    NeedLists(&PirateLockPuzzleController::StaticType, {
                                                           {"_lockTiles", NamesEvery, "LockTile"},
                                                           {"_pirateLockConfig.CorrectTilesSequence", Filled},
                                                       });

} // namespace

void PirateLockPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<PirateLockPuzzleStartEvent>::EventCallback, &PirateLockPuzzleController::StartGame);
    Listen(EventAggregator::Event<LockTileClickedEvent>::EventCallback, &PirateLockPuzzleController::OnTileClicked);
}

void PirateLockPuzzleController::StartGame(engine::Object*, const PirateLockPuzzleStartEvent&)
{
    ResetPuzzle();
}

void PirateLockPuzzleController::ResetPuzzle()
{
    // A check still waiting would otherwise wake up after the next line and use -1 as an index
    // into the sequence.
    check.Stop();
    _lastPressedTileIndex = -1;
    ResetLockTiles();
    // Also needed after a win, which leaves the tiles locked.
    SetLockTilesInteractable(true);
}

void PirateLockPuzzleController::OnTileClicked(engine::Object*, const LockTileClickedEvent& eventData)
{
    _sound->Play(_pirateLockConfig->TileClickedSound, false);
    eventData.LockTile->SetIsPressed(true);
    ++_lastPressedTileIndex;
    // No second click may come in during the wait: it would move _lastPressedTileIndex on before
    // the check reads it.
    SetLockTilesInteractable(false);
    check = StartRoutine(CorrectSequenceChecking(GetPressedTileIndex(eventData.LockTile)));
}

int PirateLockPuzzleController::GetPressedTileIndex(const LockTile* tile) const
{
    const auto found = std::ranges::find(_lockTiles, tile);
    // Counts from 1 to match CorrectTilesSequence, so the tile at position 0 gives 1. A tile that
    // is not in the list gives -1.
    return found == _lockTiles.end() ? -1 : static_cast<int>(found - _lockTiles.begin()) + 1;
}

engine::Routine PirateLockPuzzleController::CorrectSequenceChecking(int pressedTileIndex)
{
    co_await engine::Seconds(_correctTileCheckTime);

    const auto last = static_cast<std::size_t>(_lastPressedTileIndex);
    // With the sequence {3, 1}, a second press on tile 2 compares 2 with entry 1, which is 1, and
    // so fails at once instead of at the end.
    if (pressedTileIndex != _pirateLockConfig->CorrectTilesSequence[last])
    {
        _sound->Play(_pirateLockConfig->WrongSequenceSound, false);
        _lastPressedTileIndex = -1;
        ResetLockTiles();
    }
    // Runs after a wrong tile too. The index is then -1, so the count is 0, which differs from the
    // length of a filled sequence, and the row is freed.
    CheckForWin();
}

void PirateLockPuzzleController::CheckForWin()
{
    // The index counts from 0, so with three entries the third right press has index 2, and 2 + 1
    // equals the length.
    if (static_cast<int>(_pirateLockConfig->CorrectTilesSequence.size()) != _lastPressedTileIndex + 1)
    {
        // Frees just the tiles that are still up, since LockTile keeps the pressed ones locked.
        SetLockTilesInteractable(true);
        return;
    }
    // The tiles stay down and locked from here until ResetPuzzle.
    _sound->Play(_pirateLockConfig->WinSound, false);
    LogPuzzle("Pirate lock puzzle finished");
    EventAggregator::Post(this, PirateLockPuzzleFinishEvent());
}

void PirateLockPuzzleController::ResetLockTiles()
{
    // Releasing a tile also makes it clickable again.
    for (LockTile* tile : _lockTiles)
        tile->SetIsPressed(false);
}

void PirateLockPuzzleController::SetLockTilesInteractable(bool isInteractable)
{
    for (LockTile* tile : _lockTiles)
        tile->SetInteractable(isInteractable);
}

} // namespace Tinmoor2::MiniGames::PirateLockPuzzle
