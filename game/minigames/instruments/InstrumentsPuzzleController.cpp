/*
 * Leads the repair step by step. A tap on a tool locks the table and starts a chain: the tool
 * glides to the take-out place, the hand fetches it, and after the take sound it lies by the
 * battery and the order is checked. Each step passes the next one on as a reaction, so ChangeState
 * needs no stored state. A right tool opens the table for the next one, a wrong one sends the used
 * tools home, and the last right one finishes the puzzle.
 */
#include "game/minigames/instruments/InstrumentsPuzzleController.h"
#include "engine/reflect/Register.h"
#include "game/minigames/instruments/InstrumentsSoundController.h"
#include "game/minigames/instruments/Sailor.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include <ranges>

REGISTER_TYPE(Tinmoor2::MiniGames::InstrumentsPuzzzle::InstrumentsPuzzleController)

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

namespace
{

using enum ListRule;
// CheckForWin reads _correctSequence at the index of the tool used last, so the order needs at
// least one entry.
const bool needsLists =
    NeedLists(&InstrumentsPuzzleController::StaticType, {
                                                            {"_instruments", NamesEvery, "Instrument"},
                                                            {"_correctSequence", Filled},
                                                        });

} // namespace

void InstrumentsPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<InstrumentsPuzzleStartEvent>::EventCallback, &InstrumentsPuzzleController::StartGame);
    Listen(EventAggregator::Event<InstrumentClickedEvent>::EventCallback,
           &InstrumentsPuzzleController::OnInstrumentClicked);
}

void InstrumentsPuzzleController::StartGame(engine::Object*, const InstrumentsPuzzleStartEvent&)
{
    ResetPuzzle();
}

void InstrumentsPuzzleController::ResetPuzzle()
{
    // Counted up first, so that reactions from an earlier start no longer fit: one made at visit 2
    // does nothing once visit is 3.
    ++visit;
    ChangeState(InstrumentsPuzzleStates::Start);
}

void InstrumentsPuzzleController::OnInstrumentClicked(engine::Object*, const InstrumentClickedEvent& eventData)
{
    // Locked until Idle comes round again, so that no second tool replaces _currentInstrument in
    // the middle of the chain.
    SetInstrumentsInteractable(false);
    _soundController->PlayClickSound();
    _currentInstrument = eventData.Instrument;
    ChangeState(InstrumentsPuzzleStates::InstrumentMovesToTakeout);
}

void InstrumentsPuzzleController::ChangeState(InstrumentsPuzzleStates state)
{
    switch (state)
    {
    case InstrumentsPuzzleStates::Start:
        PrepareTable();
        ChangeState(InstrumentsPuzzleStates::Idle);
        break;
    case InstrumentsPuzzleStates::Reset:
        // Cleared now that the tools are home. If the player leaves before that, the list stays,
        // and PrepareTable sends them back at the next start.
        _usedInstruments.clear();
        ChangeState(InstrumentsPuzzleStates::Idle);
        break;
    case InstrumentsPuzzleStates::Idle: SetInstrumentsInteractable(true); break;
    case InstrumentsPuzzleStates::InstrumentMovesToTakeout:
        _currentInstrument->MoveToTarget(*_takeOutPlace, Then(InstrumentsPuzzleStates::HandMovesDown));
        break;
    case InstrumentsPuzzleStates::HandMovesDown:
        _sailor->MoveHandDown(Then(InstrumentsPuzzleStates::HandMovesUp));
        break;
    case InstrumentsPuzzleStates::HandMovesUp:
        // The tool has to hang in the hand before the hand goes up, or it would stay behind.
        _currentInstrument->PutInto(*_pickPlace);
        _sailor->MoveHandUp({this, &InstrumentsPuzzleController::TakeInstrument});
        break;
    case InstrumentsPuzzleStates::CheckForCorrectSequence: CheckForWin(); break;
    case InstrumentsPuzzleStates::Finish:
        Battery().SetInteractable(true);
        FinishPuzzle();
        break;
    }
}

engine::Reaction InstrumentsPuzzleController::Then(InstrumentsPuzzleStates state)
{
    return {this, [this, state, begun = visit]
            {
                if (visit == begun && IsActiveAndEnabled()) ChangeState(state);
            }};
}

// Keeps a good beginning: when two right tools of three have been used, they stay by the battery
// and the order goes on from there. A finished or broken order is sent home and forgotten.
void InstrumentsPuzzleController::PrepareTable()
{
    // A used one was taken up once more: it still counts.
    const bool isUsed = std::ranges::count(_usedInstruments, _currentInstrument) > 0;
    if (isUsed) _currentInstrument->PutInto(*_repairPlace);
    else if (_currentInstrument) _currentInstrument->ResetInstrument();
    _currentInstrument = nullptr;
    if (!IsOrderUnderWay())
    {
        SendUsedInstrumentsHome({});
        _usedInstruments.clear();
    }
    // A win has sent the battery home, so each start fetches it back.
    Battery().PutInto(*_repairPlace);
    Battery().SetImageActive();
    _sailor->ResetHand();
}

void InstrumentsPuzzleController::TakeInstrument()
{
    if (IsActiveAndEnabled()) _soundController->PlayTakeSound(Then(InstrumentsPuzzleStates::CheckForCorrectSequence));
}

void InstrumentsPuzzleController::CheckForWin()
{
    _currentInstrument->PutInto(*_repairPlace);
    _usedInstruments.push_back(_currentInstrument);
    _currentInstrument = nullptr;
    if (IsOrderUnderWay())
    {
        ChangeState(InstrumentsPuzzleStates::Idle);
        return;
    }
    _soundController->PlayEjectSound();
    // The earlier tools were right, or the order would have ended with them, so the last one
    // decides. If the second of three is wrong, last is 1 and the types differ; if all three are
    // right, last is 2 and they agree. The list was shorter than the order before this tool came,
    // so the index fits.
    const std::size_t last = _usedInstruments.size() - 1;
    if (_usedInstruments[last]->InstrumentType() == _correctSequence[last])
        Battery().ResetInstrument(Then(InstrumentsPuzzleStates::Finish));
    else SendUsedInstrumentsHome(Then(InstrumentsPuzzleStates::Reset));
}

// For the order Hammer, Nippers this is true with nothing used and after Hammer. It is false after
// Nippers, which is wrong, and after Hammer, Nippers, as nothing is left to come.
bool InstrumentsPuzzleController::IsOrderUnderWay() const
{
    return _usedInstruments.size() < _correctSequence.size() &&
           std::ranges::equal(_usedInstruments, _correctSequence | std::views::take(_usedInstruments.size()), {},
                              [](const auto& instrument) { return instrument->InstrumentType(); });
}

void InstrumentsPuzzleController::SendUsedInstrumentsHome(const engine::Reaction& onComplete)
{
    // The reaction goes with the last tool. An empty list would not run it, but CheckForWin has
    // just added a tool.
    for (Instrument* instrument : _usedInstruments)
        instrument->ResetInstrument(instrument == _usedInstruments.back() ? onComplete : engine::Reaction());
}

void InstrumentsPuzzleController::SetInstrumentsInteractable(bool isInteractable)
{
    for (Instrument* instrument : _instruments)
        instrument->SetInteractable(isInteractable);
}

void InstrumentsPuzzleController::FinishPuzzle()
{
    EventAggregator::Post(this, InstrumentsPuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
