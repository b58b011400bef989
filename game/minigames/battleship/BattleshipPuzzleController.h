#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/minigames/battleship/CellsField.h"
#include "game/services/GameEvents.h"

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

class AIOpponent;
class FieldConfig;
struct CellClickedEvent;

/// A sea battle. The computer answers each shot of the player with one of its own.
class BattleshipPuzzleController : public engine::Component
{
    REFLECT(BattleshipPuzzleController, engine::Component, _usersField, _opponentsField, _fieldConfig, _aiOpponent,
            _timeForOpponentsMove, _playerPresetIndex)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_usersField, _opponentsField, _fieldConfig, _aiOpponent)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    engine::Ref<CellsField> _usersField;
    engine::Ref<CellsField> _opponentsField;
    engine::Ref<FieldConfig> _fieldConfig;
    engine::Ref<AIOpponent> _aiOpponent;
    float _timeForOpponentsMove = 0.5f; ///< seconds, before and after his shot
    int _playerPresetIndex = -1;        ///< the player's fleet; -1 for any
    FieldType _winnerField = FieldType::None;
    engine::RoutineRun opponentsMove;

    void StartGame(engine::Object* sender, const BattleshipPuzzleStartEvent& eventData);
    void OnOpponentsCellClicked(engine::Object* sender, const CellClickedEvent& eventData);
    void ResetPuzzle();
    engine::Routine WaitForOpponentsMove();
    bool CheckForWinner();
    void FinishGame();
};

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
