#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <string>
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::CandyMachinePuzzle
{

class CandyMachineButton;

/// A keypad that wants a code. It judges once as many keys are down as the code is long.
class CandyMachineController : public engine::Component
{
    REFLECT(CandyMachineController, engine::Component, _numberButtons, _correctCode, _waitForReset, _pushSound,
            _wrongCodeSound, _winSound, _wrongCodeSign)
    REFLECT_OPERATIONS(ResetKeyboard)
    NEEDS(_numberButtons, _sound)

public:
    void ResetKeyboard();

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<CandyMachineButton>> _numberButtons;
    std::string _correctCode;
    float _waitForReset = 1; ///< seconds, after a wrong code
    engine::Ref<engine::AudioClip> _pushSound;
    engine::Ref<engine::AudioClip> _wrongCodeSound;
    engine::Ref<engine::AudioClip> _winSound;
    engine::Ref<engine::SceneObject> _wrongCodeSign; ///< shows until the keys come up again; there may be none
    // Places in the code, -1 for none
    int _lastCorrectIndex = -1;
    int _lastEnteredIndex = -1;
    engine::Ref<Vel::Sound> _sound;
    engine::RoutineRun lock;

    void StartGame(engine::Object* sender, const CandyMachinePuzzleStartEvent& eventData);
    void OnNumberButtonClicked(const std::string& buttonText);
    void CheckCode();
    engine::Routine WaitForReset();
    void ShowWrongCode(bool isWrong);
    void SetNumberButtonsInteractable(bool isInteractable);
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::CandyMachinePuzzle
