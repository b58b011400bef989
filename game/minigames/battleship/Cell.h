/*
 * Declares a square of the board and the event that reports a click on it. The field drives the
 * square through its state, and the square looks up sprite and sounds in the shared config.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/battleship/CellConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

class Cell : public engine::Component
{
    REFLECT(Cell, engine::Component, _cellConfig, _isOnPlayArea)
    NEEDS(_cellConfig, _cellButton, _cellImage)

public:
    bool IsHeard() const { return _isOnPlayArea; }
    CellState CurrentState() const { return _currentState; }
    void SetCurrentState(CellState state);
    /// Neither hit nor missed yet.
    bool IsUntouched() const;

    // May be repeated: after the first hit, the state stays as it is.
    void TakeHit();
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<CellConfig> _cellConfig;
    bool _isOnPlayArea = true; ///< else it is silent
    engine::Ref<engine::Button> _cellButton;
    engine::Ref<engine::Image> _cellImage;
    CellState _currentState = CellState::Empty;

    void OnClicked();
    void SetSprite();
    void PlaySound();
};

struct CellClickedEvent : Tinmoor2Event
{
    // The type is qualified because the member bears the same name.
    BattleshipPuzzle::Cell* Cell;
};

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
