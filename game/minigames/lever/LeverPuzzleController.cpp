/*
 * Runs the puzzle from events: a start or a finished load resets it, a tapped lever is passed to
 * each column, and a found lever is stored and shown. A tap locks all levers, and the end of one
 * column's slide unlocks them unless the puzzle has been won. Bulbs and the win are worked out
 * from the places the columns record, which MoveLever updates without waiting for the slides.
 */
#include "game/minigames/lever/LeverPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "game/minigames/lever/Lever.h"
#include "game/minigames/lever/LeverBulb.h"
#include "game/minigames/lever/LeverColumn.h"
#include "game/minigames/lever/LeverPuzzleRepository.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverPuzzleController)

namespace Tinmoor2::MiniGames::LeverPuzzle
{

namespace
{

using enum ListRule;
// LeverColumn::Initialize reads StartLeverPositions by column index, hence one entry for each
// column; SetBulbsState takes the front column, hence a filled list.
const bool needsLists =
    NeedLists(&LeverPuzzleController::StaticType, {
                                                      {"_columns", Filled},
                                                      {"_columns", NamesEvery, "LeverColumn"},
                                                      {"_columns._leverPlaces", NamesEvery, "LeverPlace"},
                                                      {"_leverConfig.StartLeverPositions", OneForEach, "_columns"},
                                                  });

} // namespace

void LeverPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<LeverPuzzleStartEvent>::EventCallback, &LeverPuzzleController::StartGame);
    Listen(EventAggregator::Event<LeverClickedEvent>::EventCallback, &LeverPuzzleController::OnLeverClicked);
    Listen(EventAggregator::Event<LeverPuzzleAddDoorLeverEvent>::EventCallback, &LeverPuzzleController::OnAddDoorLever);
    Listen(EventAggregator::Event<LeverPuzzleAddStickLeverEvent>::EventCallback,
           &LeverPuzzleController::OnAddStickLever);
    Listen(Vel::EventManager::OnFinishLoading, &LeverPuzzleController::OnFinishLoading);
}

// --- The start ---

void LeverPuzzleController::StartGame(engine::Object*, const LeverPuzzleStartEvent&)
{
    ResetPuzzle();
}

void LeverPuzzleController::OnFinishLoading(int)
{
    ResetPuzzle();
}

void LeverPuzzleController::ResetPuzzle()
{
    isFinished = false;
    // This has to come first, because it caches the levers, and SetLeversInteractable passes over
    // a column that has none cached.
    for (std::size_t index = 0; index < _columns.size(); ++index)
        _columns[index]->Initialize(*_leverConfig, index, *_leverPuzzleRepository);
    SetLeversInteractable(true);
    SetBulbsState();
}

// --- A move ---

void LeverPuzzleController::OnLeverClicked(engine::Object*, const LeverClickedEvent& eventData)
{
    SetLeversInteractable(false);
    // One slide serves as the timer for all. It has to belong to a lever that is present, since
    // MoveLever returns without using the reaction for a missing one.
    const auto firstPresent =
        std::ranges::find_if(_columns, [](const auto& column) { return column->IsLeverPresent(); });
    for (auto column = _columns.begin(); column != _columns.end(); ++column)
    {
        const bool isTimer = column == firstPresent;
        (*column)->MoveLever(*eventData.Lever, isTimer ? engine::Reaction(this, &LeverPuzzleController::OnLeversMoved)
                                                       : engine::Reaction());
    }
    _sound->Play(_leverConfig->MoveSound, false);
    SetBulbsState();
    if (!CheckForWin()) return;

    _sound->Play(_leverConfig->WinSound, false);
    FinishPuzzle();
}

void LeverPuzzleController::OnLeversMoved()
{
    // After a winning tap isFinished is already set while the slides still run, so their end
    // leaves the levers locked.
    if (!isFinished) SetLeversInteractable(true);
}

void LeverPuzzleController::SetBulbsState()
{
    // Row 2 in the first column lights bulb 2 only if every lever is present and also at 2. An
    // empty first column gives -1, which matches no bulb.
    const int row = _columns.front()->GetOccupiedPlaceIndex();
    const bool isRowFull =
        std::ranges::all_of(_columns, [=](const auto& column)
                            { return column->GetOccupiedPlaceIndex() == row && column->IsLeverPresent(); });
    for (std::size_t index = 0; index < _bulbs.size(); ++index)
        _bulbs[index]->SetIsOn(isRowFull && static_cast<int>(index) == row);
}

bool LeverPuzzleController::CheckForWin() const
{
    return std::ranges::all_of(_columns, [this](const auto& column)
                               { return column->GetOccupiedPlaceIndex() == _correctPlaceIndex; });
}

void LeverPuzzleController::FinishPuzzle()
{
    isFinished = true;
    SetLeversInteractable(false);
    EventAggregator::Post(this, LeverPuzzleFinishedEvent());
}

void LeverPuzzleController::SetLeversInteractable(bool isInteractable)
{
    for (LeverColumn* column : _columns)
        column->SetLeverInteractable(isInteractable);
}

// --- A lever that the player has found ---

void LeverPuzzleController::OnAddDoorLever(engine::Object*, const LeverPuzzleAddDoorLeverEvent&)
{
    AddDoorLever();
}

void LeverPuzzleController::OnAddStickLever(engine::Object*, const LeverPuzzleAddStickLeverEvent&)
{
    AddStickLever();
}

void LeverPuzzleController::AddDoorLever()
{
    // Stored as well as shown, since ResetPuzzle asks the repository again and would hide a lever
    // that is only shown.
    _leverPuzzleRepository->AddDoorLever();
    AddLever(LeverCategory::Door);
}

void LeverPuzzleController::AddStickLever()
{
    _leverPuzzleRepository->AddStickLever();
    AddLever(LeverCategory::Stick);
}

void LeverPuzzleController::AddLever(LeverCategory category)
{
    const auto column =
        std::ranges::find_if(_columns, [=](const auto& each) { return each->GetLeverCategory() == category; });
    if (column != _columns.end())
    {
        (*column)->SetLeverPresent(true);
        // A lever found after the win must stay locked like the rest.
        if (isFinished) (*column)->SetLeverInteractable(false);
        _sound->Play(_leverConfig->AddItemSound, false);
    }
    // Presence counts for the bulbs, so a full row can light up without a move.
    SetBulbsState();
}

} // namespace Tinmoor2::MiniGames::LeverPuzzle
