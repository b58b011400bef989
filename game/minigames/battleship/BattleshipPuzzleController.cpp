/*
 * Runs the battleship game from events. A start event gives both sides a fleet and unlocks the
 * opponent's field. A click there is booked against his ships, and unless that ends the game, a
 * routine locks the field, waits, fires the computer's shot and unlocks it again. The running
 * routine is kept so that a restart can stop it.
 */
#include "game/minigames/battleship/BattleshipPuzzleController.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "game/minigames/battleship/AIOpponent.h"
#include "game/minigames/battleship/Cell.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::BattleshipPuzzleController)

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

namespace
{

using enum ListRule;
// The constant is there for its initializer, which hands the rules over as the program loads.
// ResetPuzzle counts on the first one: with no presets, its remainder would divide by zero.
const bool needsLists =
    NeedLists(&BattleshipPuzzleController::StaticType,
              {
                  {"_fieldConfig.FieldPresets", Filled},
                  {"_playerPresetIndex", IndexesOrNoneOf, "_fieldConfig.FieldPresets"},
                  {"_fieldConfig.FieldPresets.ShipModels.CellIndexes", IndexesOf, "_usersField._cells"},
                  {"_opponentsField._cells", AsManyAs, "_usersField._cells"},
                  {"_aiOpponent._cells", AsManyAs, "_usersField._cells"},
                  {"_usersField._cells + _opponentsField._cells + _aiOpponent._cells", NamesEvery, "Cell"},
              });

} // namespace

void BattleshipPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<BattleshipPuzzleStartEvent>::EventCallback, &BattleshipPuzzleController::StartGame);
    Listen(EventAggregator::Event<CellClickedEvent>::EventCallback,
           &BattleshipPuzzleController::OnOpponentsCellClicked);
}

void BattleshipPuzzleController::StartGame(engine::Object*, const BattleshipPuzzleStartEvent&)
{
    ResetPuzzle();
}

void BattleshipPuzzleController::ResetPuzzle()
{
    // A move still waiting from the last game would otherwise fire into the new one.
    opponentsMove.Stop();
    _winnerField = FieldType::None;

    const auto& presets = _fieldConfig->FieldPresets;
    const int count = static_cast<int>(presets.size());
    // With 4 presets and users at 2, the second draw gives 0 to 2, so opponents becomes 3, 0 or 1.
    // With a single preset the remainder is 0, and both sides share it.
    const int users = _playerPresetIndex >= 0 ? _playerPresetIndex : engine::random.Range(0, count);
    // Any other one
    const int opponents = (users + 1 + engine::random.Range(0, count - 1)) % count;
    _usersField->InitializeField(presets[static_cast<std::size_t>(users)]);
    _opponentsField->InitializeField(presets[static_cast<std::size_t>(opponents)]);
    _opponentsField->SetCellsInteractable(true);
    _aiOpponent->ResetCells();
}

void BattleshipPuzzleController::OnOpponentsCellClicked(engine::Object*, const CellClickedEvent& eventData)
{
    // The cell took the hit before it posted the event; here its ship learns of it.
    _opponentsField->UpdateShipsByCell(*eventData.Cell);
    if (CheckForWinner()) FinishGame();
    else opponentsMove = StartRoutine(WaitForOpponentsMove());
}

engine::Routine BattleshipPuzzleController::WaitForOpponentsMove()
{
    _opponentsField->SetCellsInteractable(false);
    co_await engine::Seconds(_timeForOpponentsMove);
    // Reads from the inside out: the computer picks an index, the player's field takes the shot,
    // and the state that results goes back to the computer.
    _aiOpponent->CheckHit(_usersField->UpdateShipsByIndex(_aiOpponent->MakeHit()));
    co_await engine::Seconds(_timeForOpponentsMove);
    if (CheckForWinner()) FinishGame();
    else _opponentsField->SetCellsInteractable(true);
}

bool BattleshipPuzzleController::CheckForWinner()
{
    const bool hasUserShips = _usersField->AreShipsLeft();
    // Equal means that both sides have ships left, or neither has, so there is no winner.
    if (hasUserShips == _opponentsField->AreShipsLeft()) return false;

    _winnerField = hasUserShips ? FieldType::User : FieldType::Opponent;
    LogPuzzle(hasUserShips ? "Player won!" : "Opponent won!");
    if (hasUserShips) EventAggregator::Post(this, BattleshipPuzzlePlayerWonEvent());
    return true;
}

void BattleshipPuzzleController::FinishGame()
{
    _opponentsField->SetCellsInteractable(false);
    _opponentsField->RevealShips();
    EventAggregator::Post(this, BattleshipPuzzleFinishEvent());
    LogPuzzle("Finished game");
}

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
