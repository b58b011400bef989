/*
 * Starts a puzzle with a drawn set of dark frames and finishes it when all frames are light and
 * none is closed. A start event leads to ResetPuzzle, each flip event to a test for the win, and
 * applying the closed frame to the same test one frame later. Whether that frame was applied is
 * kept in a script variable, so a reset does not close it again.
 */
#include "game/minigames/frames/FramesPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "game/minigames/frames/Frame.h"
#include "game/minigames/frames/FramesSetConfig.h"
#include "game/minigames/PuzzleVariables.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FramesPuzzle::FramesPuzzleController)

namespace Tinmoor2::MiniGames::FramesPuzzle
{

namespace
{

using enum ListRule;
const bool needsLists = NeedLists(&FramesPuzzleController::StaticType,
                                  {
                                      {"_frames", Filled},
                                      {"_framesSetConfig.DarkFramesModels", Filled},
                                      {"_framesSetConfig.DarkFramesModels.DarkFrames", IndexesOf, "_frames"},
                                  });

} // namespace

void FramesPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<FramesPuzzleStartEvent>::EventCallback, &FramesPuzzleController::StartGame);
    Listen(EventAggregator::Event<FramesFlipedEvent>::EventCallback, &FramesPuzzleController::OnFramesFliped);
    Listen(EventAggregator::Event<FramesAplyClosedFrameEvent>::EventCallback,
           &FramesPuzzleController::OnClosedFrameApplied);
}

void FramesPuzzleController::StartGame(engine::Object*, const FramesPuzzleStartEvent&)
{
    ResetPuzzle();
}

void FramesPuzzleController::ResetPuzzle()
{
    for (Frame* frame : _frames)
    {
        frame->SetIsLight(true);
        // This also makes the frame clickable again after FinishPuzzle blocked it.
        frame->SetIsClosed(false);
    }
    const auto& presets = _framesSetConfig->DarkFramesModels;
    const int drawn = engine::random.Range(0, static_cast<int>(presets.size()));
    // The indexes are used unchecked, so with nine frames only 0 to 8 may appear.
    for (const int index : presets[static_cast<std::size_t>(drawn)].DarkFrames)
        _frames[static_cast<std::size_t>(index)]->SetIsLight(false);
    _frames.back()->SetIsClosed(!IsClosedFrameApplied().BooleanValue());
}

void FramesPuzzleController::OnClosedFrameApplied(engine::Object*, const FramesAplyClosedFrameEvent&)
{
    ApplyClosedFrame();
}

void FramesPuzzleController::ApplyClosedFrame()
{
    // Read before the frame opens, so that applying it a second time to a solved puzzle does not
    // finish it twice.
    const bool wasMissing = _frames.back()->IsClosed();
    _frames.back()->SetIsClosed(false);
    _sound->Play(_applyClosedFrameSound, false);
    IsClosedFrameApplied().SetBooleanValue(true);
    if (wasMissing && ChekForWin()) StartRoutine(FinishOnceTheScriptWaits());
}

engine::Routine FramesPuzzleController::FinishOnceTheScriptWaits()
{
    // A frame may be flipped during the wait, so FinishWhenLight tests again.
    co_await engine::NextFrame();
    FinishWhenLight();
}

Vel::GVar& FramesPuzzleController::IsClosedFrameApplied() const
{
    return *FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Boolean);
}

void FramesPuzzleController::OnFramesFliped(engine::Object*, const FramesFlipedEvent&)
{
    _sound->Play(_flipSound, false);
    FinishWhenLight();
}

void FramesPuzzleController::FinishWhenLight()
{
    if (!ChekForWin()) return;

    _sound->Play(_winSound, false);
    FinishPuzzle();
}

bool FramesPuzzleController::ChekForWin() const
{
    // A closed frame keeps the puzzle open even when it is light, as it is after a reset that does
    // not darken it.
    return std::ranges::all_of(_frames, [](const auto& frame) { return frame->IsLight() && !frame->IsClosed(); });
}

void FramesPuzzleController::FinishPuzzle()
{
    // Frames are blocked before the event goes out, so no click can flip one after the win.
    for (Frame* frame : _frames)
        frame->SetInteractable(false);
    EventAggregator::Post(this, FramesPuzzleFinishedEvent());
}

} // namespace Tinmoor2::MiniGames::FramesPuzzle
