/*
 * Declares the controller that leads the rounds between the player's and the guard's hand. It
 * includes RPSHand.h in full because it stores a HandType and handles the events of the hand,
 * while buttons and config are just referred to.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/rps/RPSHand.h"
#include "game/services/GameEvents.h"
#include "scripting/GVar.h"
#include <vector>

namespace Vel
{
class Variables;
}

namespace Tinmoor2::MiniGames::RPSPuzzle
{

class RPSButton;
class RPSConfig;
struct RPSButtonClickedEvent;

/// Rock, paper, scissors against a guard. It goes on until a script ends it.
class RPSPuzzleController : public engine::Component
{
    REFLECT(RPSPuzzleController, engine::Component, guardRpsHand, playerRpsHand, _rpsButtons, _rpsConfig)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(guardRpsHand, playerRpsHand, _rpsButtons, _rpsConfig, _localVariables)

public:
    // The two hands must differ in their _handType: the player's reports its arrival and leaving,
    // and without these events a round would not go on.
    engine::Ref<RPSHand> guardRpsHand;
    engine::Ref<RPSHand> playerRpsHand;

    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<RPSButton>> _rpsButtons;
    engine::Ref<RPSConfig> _rpsConfig;
    // None before a round is settled, and also for a draw.
    HandType _winnerHand = HandType::None; ///< of this round
    engine::Ref<Vel::Variables> _localVariables;
    // Unset until the first ResetPuzzle; goes up by one with each round that the guard wins.
    engine::Ref<Vel::GVar> _guardWinningCount;
    // The running WaitForCheck, which ResetPuzzle stops.
    engine::RoutineRun check;

    void StartGame(engine::Object* sender, const RPSPuzzleStartEvent& eventData);
    void ResetPuzzle();
    void OnButtonClicked(engine::Object* sender, const RPSButtonClickedEvent& eventData);
    void OnHandIsOn(engine::Object* sender, const HandIsOnEvent& eventData);
    void OnHandIsOff(engine::Object* sender, const HandIsOffEvent& eventData);
    // Both figures are indexes into WinningIndexes. Mind the order, with the guard's first:
    // swapped, the winner would be swapped too.
    void SetWinner(int guardHandFigure, int playerHandFigure);
    engine::Routine WaitForCheck();
    void CheckForWin();
    void PostResult(HandType winner);
    void SetButtonsInteractable(bool isInteractable);
};

} // namespace Tinmoor2::MiniGames::RPSPuzzle
