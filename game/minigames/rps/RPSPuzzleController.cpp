/*
 * Plays one round after another, driven by events. A click shows both hands and settles the
 * winner; when the player's hand has arrived, the loser pales and a timed wait begins. CheckForWin
 * then counts a win of the guard and sends both hands off, after which the buttons are freed and
 * the result is posted. The buttons are locked from the click until the hand is gone, so
 * _winnerHand belongs to one round at a time. Clicks are ignored until ResetPuzzle has run once.
 */
#include "game/minigames/rps/RPSPuzzleController.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/PuzzleVariables.h"
#include "game/minigames/rps/RPSButton.h"
#include "game/minigames/rps/RPSConfig.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListManager.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Tinmoor2::MiniGames::RPSPuzzle::RPSPuzzleController)

namespace Tinmoor2::MiniGames::RPSPuzzle
{

namespace
{

using enum ListRule;
// A button's figure is used as an index into the player's sprites and WinningIndexes, and the
// guard's random figure into its own sprites and WinningIndexes. These lists therefore have to fit
// each other.
const bool needsLists = NeedLists(&RPSPuzzleController::StaticType,
                                  {
                                      {"_rpsButtons", NamesEvery, "RPSButton"},
                                      {"_rpsButtons._handFigureType", IndexesOf, "_rpsConfig.PlayerHandSprites"},
                                      {"_rpsButtons._handFigureType", IndexesOf, "_rpsConfig.WinningIndexes"},
                                      {"_rpsConfig.GuardHandSprites", Filled},
                                      {"_rpsConfig.WinningIndexes", OneForEach, "_rpsConfig.GuardHandSprites"},
                                  });

} // namespace

void RPSPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<RPSPuzzleStartEvent>::EventCallback, &RPSPuzzleController::StartGame);
    Listen(EventAggregator::Event<RPSButtonClickedEvent>::EventCallback, &RPSPuzzleController::OnButtonClicked);
    Listen(EventAggregator::Event<HandIsOnEvent>::EventCallback, &RPSPuzzleController::OnHandIsOn);
    Listen(EventAggregator::Event<HandIsOffEvent>::EventCallback, &RPSPuzzleController::OnHandIsOff);
}

void RPSPuzzleController::StartGame(engine::Object*, const RPSPuzzleStartEvent&)
{
    ResetPuzzle();
}

void RPSPuzzleController::ResetPuzzle()
{
    // A wait left from the previous game would otherwise call CheckForWin and send the hands off
    // in the new one.
    check.Stop();
    // Also marks the puzzle as started, since OnButtonClicked returns while this is unset.
    _guardWinningCount = FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Integer);
    _winnerHand = HandType::None;
    // Both hands go back out of view here, whatever point the last round had reached.
    playerRpsHand->Initialize(_rpsConfig->PlayerHandSprites, _rpsConfig->MovingTime);
    guardRpsHand->Initialize(_rpsConfig->GuardHandSprites, _rpsConfig->MovingTime);
    SetButtonsInteractable(true);
}

void RPSPuzzleController::OnButtonClicked(engine::Object*, const RPSButtonClickedEvent& eventData)
{
    if (!_guardWinningCount) return; // before the start

    // The scene may do without an engine object.
    const Vel::StateHandler* stateHandler = Vel::KickStarter::stateHandler();
    const Vel::ActionListManager* lists = Vel::KickStarter::actionListManager();
    // Returns before the buttons are locked, so a click during a cutscene or blocked gameplay is
    // simply dropped and the player can click again later.
    if ((stateHandler && stateHandler->IsInCutscene()) || (lists && lists->IsGameplayBlocked())) return;

    SetButtonsInteractable(false);
    const int playerFigure = static_cast<int>(eventData.RPSButton->HandFigureType());
    // The guard's hand does not use the figure passed in; what it drew comes back as the result.
    const int guardFigure = guardRpsHand->SetResult(playerFigure);
    playerRpsHand->SetResult(playerFigure);
    // Settled as the hands set off, because OnHandIsOn reads _winnerHand when the player's hand
    // arrives.
    SetWinner(guardFigure, playerFigure);
}

void RPSPuzzleController::SetWinner(int guardHandFigure, int playerHandFigure)
{
    // Each entry is the figure that beats the one at its index. Take {1, 2, 0}. Guard 0 against
    // player 1: entry 0 is 1, so the player wins. Guard 2 against player 1: entry 2 is 0, not 1,
    // but entry 1 is 2, so the guard wins. Equal figures pass neither test and make a draw.
    const auto whatBeats = [this](int figure) { return _rpsConfig->WinningIndexes[static_cast<std::size_t>(figure)]; };
    if (playerHandFigure == whatBeats(guardHandFigure)) _winnerHand = HandType::Player;
    else if (guardHandFigure == whatBeats(playerHandFigure)) _winnerHand = HandType::Guard;
    else _winnerHand = HandType::None;
}

void RPSPuzzleController::OnHandIsOn(engine::Object*, const HandIsOnEvent&)
{
    // On a draw neither hand pales.
    if (_winnerHand == HandType::Player) guardRpsHand->ShowBeaten();
    if (_winnerHand == HandType::Guard) playerRpsHand->ShowBeaten();
    // Kept in check so that a reset during the wait can stop it.
    check = StartRoutine(WaitForCheck());
}

engine::Routine RPSPuzzleController::WaitForCheck()
{
    co_await engine::Seconds(_rpsConfig->TimeForCheck);
    CheckForWin();
}

void RPSPuzzleController::CheckForWin()
{
    LogPuzzle("Winner is : " + std::string(engine::NameOf(_winnerHand)));
    // Counted before the hands leave, so the new total already stands when RPSGuardWinEvent is
    // posted. A total of 2 becomes 3; a draw or a win of the player leaves it at 2.
    if (_winnerHand == HandType::Guard) _guardWinningCount->SetIntegerValue(_guardWinningCount->IntegerValue() + 1);

    // Needs no reaction, because the player's hand ends the round for both.
    guardRpsHand->HandOff();
    // The winner is captured by value because OnHandIsOff sets _winnerHand back to None when the
    // same slide ends. Reading the field in the reaction could report a win as a draw.
    playerRpsHand->HandOff({this, [this, winner = _winnerHand] { PostResult(winner); }});
}

void RPSPuzzleController::OnHandIsOff(engine::Object*, const HandIsOffEvent&)
{
    _winnerHand = HandType::None;
    // Ends the lock that began with the click, so the next round can start.
    SetButtonsInteractable(true);
}

void RPSPuzzleController::PostResult(HandType winner)
{
    switch (winner)
    {
    // None stands for a draw here, as the hands have already been compared.
    case HandType::None: EventAggregator::Post(this, RPSDrawEvent()); break;
    case HandType::Player: EventAggregator::Post(this, RPSPlayerWinEvent()); break;
    case HandType::Guard: EventAggregator::Post(this, RPSGuardWinEvent()); break;
    }
}

void RPSPuzzleController::SetButtonsInteractable(bool isInteractable)
{
    for (RPSButton* button : _rpsButtons)
        button->SetInteractable(isInteractable);
}

} // namespace Tinmoor2::MiniGames::RPSPuzzle
