#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <string>

namespace engine
{
class Skeleton;
struct TrackEntry;
} // namespace engine

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::CranePuzzle
{

class ButtonsPanel;
class CraneConfig;
class LightsPanel;
struct ButtonClickedEvent;

/// The crane goes through its steps again and again. The player presses the right button within each.
class CranePuzzleController : public engine::Component
{
    REFLECT(CranePuzzleController, engine::Component, _craneConfig, _lightsPanel, _buttonsPanel, _craneAnimator)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_craneConfig, _lightsPanel, _buttonsPanel, _craneAnimator, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    engine::Ref<CraneConfig> _craneConfig;
    engine::Ref<LightsPanel> _lightsPanel;
    engine::Ref<ButtonsPanel> _buttonsPanel;
    engine::Ref<engine::Skeleton> _craneAnimator; ///< its events are the numbers of the steps
    int _correctAnswerCount = 0;                  ///< in a row
    std::size_t _animationSequenceIndex = 0;      ///< the present step
    bool _isButtonPressed = false;                ///< the right one, in this step
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const CranePuzzleStartEvent& eventData);
    void AnimationStateOnEvent(const engine::TrackEntry& entry, const std::string& name);
    void OnButtonClicked(engine::Object* sender, const ButtonClickedEvent& eventData);
    void ResetPuzzle();
    void HandleCorrectAnswer();
    void HandleWrongAnswer();
    void CheckForWin();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::CranePuzzle
