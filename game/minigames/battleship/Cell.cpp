/*
 * Keeps one square's state and shows it by sprite, sound and button. A click goes through TakeHit
 * first and is posted afterwards, so listeners find the new state in place.
 */
#include "game/minigames/battleship/Cell.h"
#include "engine/audio/AudioClip.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Needs.h"
#include "game/services/EventAggregator.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::Cell)

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

namespace
{

// PlaySound fetches the Sound from the cell's own object, so a cell that is heard must have one.
// Silent cells pass without it.
const bool needsSound = engine::AddNeed(&Cell::StaticType,
                                        [](engine::Component& cell)
                                        {
                                            const bool isMissing =
                                                static_cast<Cell&>(cell).IsHeard() && !cell.GetComponent<Vel::Sound>();
                                            return std::string(isMissing ? "the object has no Sound" : "");
                                        });

} // namespace

void Cell::OnEnabled()
{
    Listen(_cellButton->clicked, &Cell::OnClicked);
}

void Cell::SetCurrentState(CellState state)
{
    _currentState = state;
    SetSprite();
    if (_isOnPlayArea) PlaySound();
}

void Cell::SetSprite()
{
    // A state without a model leaves the former sprite in place.
    const auto model = std::ranges::find(_cellConfig->CellModels, _currentState, &CellModel::CellState);
    if (model != _cellConfig->CellModels.end()) _cellImage->sprite = model->CellSprite;
}

void Cell::PlaySound()
{
    // The three states before a shot make no noise, so dealing a new fleet is silent.
    switch (_currentState)
    {
    case CellState::Empty:
    case CellState::Ship:
    case CellState::ShipHidden: break;
    case CellState::Hit: GetComponent<Vel::Sound>()->Play(_cellConfig->HitSound, false); break;
    case CellState::Killed: GetComponent<Vel::Sound>()->Play(_cellConfig->KillSound, false); break;
    case CellState::Miss: GetComponent<Vel::Sound>()->Play(_cellConfig->MissSound, false); break;
    }
}

bool Cell::IsUntouched() const
{
    return _currentState == CellState::Empty || _currentState == CellState::Ship ||
           _currentState == CellState::ShipHidden;
}

// Empty turns into Miss, Ship and ShipHidden into Hit. A cell that was shot at keeps its state, so
// the second call, which the field makes after a click, changes nothing and plays nothing.
void Cell::TakeHit()
{
    if (IsUntouched()) SetCurrentState(_currentState == CellState::Empty ? CellState::Miss : CellState::Hit);
    SetInteractable(false);
}

void Cell::SetInteractable(bool isInteractable)
{
    _cellButton->isInteractable = isInteractable;
}

void Cell::OnClicked()
{
    TakeHit();
    EventAggregator::Post(this, CellClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
