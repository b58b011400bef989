#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Vel
{
class GVar;
class Sound;
class Variables;
} // namespace Vel

namespace Tinmoor2::MiniGames::FramesPuzzle
{

class Frame;
class FramesSetConfig;
struct FramesFlipedEvent;

/// Solved when all frames are light. One of them must be found first.
class FramesPuzzleController : public engine::Component
{
    REFLECT(FramesPuzzleController, engine::Component, _frames, _framesSetConfig, _flipSound, _winSound,
            _applyClosedFrameSound, _localVariables)
    REFLECT_OPERATIONS(TestResetPuzzle, ApplyClosedFrame)
    NEEDS(_frames, _framesSetConfig, _localVariables, _sound)

public:
    void ApplyClosedFrame();
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<Frame>> _frames; ///< the last one is missing at first
    engine::Ref<FramesSetConfig> _framesSetConfig;
    engine::Ref<engine::AudioClip> _flipSound;
    engine::Ref<engine::AudioClip> _winSound;
    engine::Ref<engine::AudioClip> _applyClosedFrameSound;
    engine::Ref<Vel::Variables> _localVariables;
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const FramesPuzzleStartEvent& eventData);
    void OnFramesFliped(engine::Object* sender, const FramesFlipedEvent& eventData);
    void OnClosedFrameApplied(engine::Object* sender, const FramesAplyClosedFrameEvent& eventData);
    void ResetPuzzle();
    engine::Routine FinishOnceTheScriptWaits();
    void FinishWhenLight();
    bool ChekForWin() const;
    void FinishPuzzle();
    /// Whether the missing frame has been found.
    Vel::GVar& IsClosedFrameApplied() const;
};

} // namespace Tinmoor2::MiniGames::FramesPuzzle
