/*
 * Matches button presses to the step the crane's animation is in. Each animation event begins a
 * step, and pressing that step's button from CorrectSequence lights the next lamp. A wrong press,
 * or a step that passes without the right one, sets the count back to zero. At TargetAnswerCount
 * the buttons lock, the lamps blink, and CranePuzzleFinishEvent follows.
 */
#include "game/minigames/crane/CranePuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/skeletons/Skeleton.h"
#include "game/minigames/crane/ButtonsPanel.h"
#include "game/minigames/crane/CraneButton.h"
#include "game/minigames/crane/CraneConfig.h"
#include "game/minigames/crane/LightsPanel.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::CranePuzzle::CranePuzzleController)

namespace Tinmoor2::MiniGames::CranePuzzle
{

void CranePuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<CranePuzzleStartEvent>::EventCallback, &CranePuzzleController::StartGame);
    Listen(EventAggregator::Event<ButtonClickedEvent>::EventCallback, &CranePuzzleController::OnButtonClicked);
    Listen(_craneAnimator->raised, &CranePuzzleController::AnimationStateOnEvent);
}

void CranePuzzleController::StartGame(engine::Object*, const CranePuzzleStartEvent&)
{
    ResetPuzzle();
}

void CranePuzzleController::ResetPuzzle()
{
    // A blink still running would switch the lamps on again after the reset and then report the
    // puzzle as finished.
    _lightsPanel->StopBlinking();
    _buttonsPanel->SetInteractable(true);
    HandleWrongAnswer();
}

void CranePuzzleController::AnimationStateOnEvent(const engine::TrackEntry&, const std::string& name)
{
    // The lamps shine on over what is done.
    const bool isSolved = _correctAnswerCount == _craneConfig->TargetAnswerCount;
    // Judges the step that is ending, so it must come before the index and the flag change.
    if (!_isButtonPressed && !isSolved) HandleWrongAnswer();
    // A name that is not a number counts as step 0.
    _animationSequenceIndex = static_cast<std::size_t>(engine::ParseInt(name).value_or(0));
    _isButtonPressed = false;
}

void CranePuzzleController::OnButtonClicked(engine::Object*, const ButtonClickedEvent& eventData)
{
    _sound->Play(_craneConfig->ClickSound, false);

    const std::vector<int>& sequence = _craneConfig->CorrectSequence;
    // The range check guards the access behind it. A step beyond the sequence has no right button,
    // so any press there is wrong.
    const bool isRight =
        _animationSequenceIndex < sequence.size() && sequence[_animationSequenceIndex] == eventData.ButtonIndex;
    // Pressing the right button again within a step changes nothing. A wrong press also clears
    // _isButtonPressed, so the right button can still begin a new row in the same step.
    if (!isRight) HandleWrongAnswer();
    else if (!_isButtonPressed) HandleCorrectAnswer();
}

void CranePuzzleController::HandleWrongAnswer()
{
    _isButtonPressed = false;
    _correctAnswerCount = 0;
    _lightsPanel->ResetLights(false);
}

void CranePuzzleController::HandleCorrectAnswer()
{
    _isButtonPressed = true;
    // Uses the count before it grows: the first right answer lights lamp 0, the third lamp 2.
    _lightsPanel->ShowLight(_correctAnswerCount);
    ++_correctAnswerCount;
    CheckForWin();
}

void CranePuzzleController::CheckForWin()
{
    if (_correctAnswerCount != _craneConfig->TargetAnswerCount) return;

    _buttonsPanel->SetInteractable(false);
    _sound->Play(_craneConfig->WinSound, false);
    // The finish event waits for the lamps, and a reset before then calls it off.
    _lightsPanel->BlinkWinningLights({this, &CranePuzzleController::FinishPuzzle});
}

void CranePuzzleController::FinishPuzzle()
{
    LogPuzzle("Puzzle finished");
    EventAggregator::Post(this, CranePuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::CranePuzzle
