/*
 * Tracks how many keys were pressed and how many of the latest ones match the start of the code,
 * and compares the two once the code's length is reached. If they agree, it posts
 * CandyMachinePuzzleFinishedEvent; if not, a routine locks the keys, shows the sign for a while
 * and calls ResetKeyboard, which the start event uses too.
 */
#include "game/minigames/candy-machine/CandyMachineController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "game/minigames/candy-machine/CandyMachineButton.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::CandyMachinePuzzle::CandyMachineController)

namespace Tinmoor2::MiniGames::CandyMachinePuzzle
{

namespace
{

/// 0 behind the end.
char32_t CharacterAt(const std::string& text, int index)
{
    std::size_t position = 0;
    while (position < text.size())
    {
        // NextCodePoint moves position on by a whole character, so index counts characters and not
        // bytes: in "é1", index 1 gives '1'.
        const char32_t character = engine::NextCodePoint(text, position);
        if (index-- == 0) return character;
    }
    return 0;
}

} // namespace

void CandyMachineController::OnEnabled()
{
    Listen(EventAggregator::Event<CandyMachinePuzzleStartEvent>::EventCallback, &CandyMachineController::StartGame);
    for (CandyMachineButton* button : _numberButtons)
        Listen(button->pushed, &CandyMachineController::OnNumberButtonClicked);
}

void CandyMachineController::StartGame(engine::Object*, const CandyMachinePuzzleStartEvent&)
{
    ResetKeyboard();
}

void CandyMachineController::ResetKeyboard()
{
    // A reset still waiting from a wrong code would otherwise wipe out keys entered in the new
    // round.
    lock.Stop();
    ShowWrongCode(false);
    SetNumberButtonsInteractable(true);
    for (CandyMachineButton* button : _numberButtons)
        button->ResetImage();
    _lastCorrectIndex = -1;
    _lastEnteredIndex = -1;
}

void CandyMachineController::OnNumberButtonClicked(const std::string& buttonText)
{
    _sound->Play(_pushSound, false);
    ++_lastEnteredIndex;
    const bool isRight = CharacterAt(buttonText, 0) == CharacterAt(_correctCode, _lastCorrectIndex + 1);
    // With the code "123", the keys 1, 2, 3 give 0, 1, 2, level with _lastEnteredIndex. The keys
    // 3, 1, 2 give -1, 0, 1 against an entered 2, so one mistake can't be made up before the
    // reset.
    _lastCorrectIndex = isRight ? _lastCorrectIndex + 1 : -1;
    LogPuzzle("Entered number: " + buttonText + ", last entered index: " + std::to_string(_lastEnteredIndex) +
              ", last correct index: " + std::to_string(_lastCorrectIndex));
    // Counts characters as CharacterAt does. Since a pressed key stays locked until the reset, a
    // character that occurs twice in the code needs two keys.
    if (_lastEnteredIndex + 1 == static_cast<int>(engine::CountCodePoints(_correctCode))) CheckCode();
}

void CandyMachineController::CheckCode()
{
    if (_lastCorrectIndex == _lastEnteredIndex)
    {
        _sound->Play(_winSound, false);
        FinishPuzzle();
        return;
    }
    _sound->Play(_wrongCodeSound, false);
    lock = StartRoutine(WaitForReset());
}

engine::Routine CandyMachineController::WaitForReset()
{
    // Locks the keys that are still up as well, so no press counts beyond the code's length during
    // the wait.
    SetNumberButtonsInteractable(false);
    ShowWrongCode(true);
    co_await engine::Seconds(_waitForReset);
    ResetKeyboard();
}

void CandyMachineController::ShowWrongCode(bool isWrong)
{
    if (_wrongCodeSign) _wrongCodeSign->SetActive(isWrong);
}

void CandyMachineController::SetNumberButtonsInteractable(bool isInteractable)
{
    for (CandyMachineButton* button : _numberButtons)
        button->SetInteractable(isInteractable);
}

void CandyMachineController::FinishPuzzle()
{
    SetNumberButtonsInteractable(false);
    EventAggregator::Post(this, CandyMachinePuzzleFinishedEvent());
}

} // namespace Tinmoor2::MiniGames::CandyMachinePuzzle
