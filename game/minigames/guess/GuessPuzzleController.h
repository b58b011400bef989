#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"

class GuessSet;
class ScoreBoard;

namespace Tinmoor2::MiniGames::GuessPuzzle
{

struct GuessItemsSwapedEvent;

/// The player finds out a hidden order: after each exchange he learns how many items are right.
class GuessPuzzleController : public engine::Component
{
    REFLECT(GuessPuzzleController, engine::Component, _playerSet, _referenceSet, _scoreBoard)
    NEEDS(_playerSet, _referenceSet, _scoreBoard)

protected:
    void OnEnabled() override;

private:
    static constexpr int MaxDealsWithMatches = 1000;

    engine::Ref<GuessSet> _playerSet;
    engine::Ref<GuessSet> _referenceSet;
    engine::Ref<ScoreBoard> _scoreBoard;

    void StartGame(engine::Object* sender, const GuessPuzzleStartEvent& eventData);
    void OnItemsSwapped(engine::Object* sender, const GuessItemsSwapedEvent& eventData);
    void ResetPuzzle();
    int CheckMatches() const;
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::GuessPuzzle
