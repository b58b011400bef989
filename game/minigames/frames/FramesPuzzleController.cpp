#include "game/minigames/frames/FramesPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "game/minigames/frames/Frame.h"
#include "game/minigames/frames/FramesSetConfig.h"
#include "game/minigames/PuzzleLists.h"
#include "game/minigames/PuzzleVariables.h"
#include "game/services/EventAggregator.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"
#include "sound/Sound.h"
#include <functional>

REGISTER_TYPE(Tinmoor2::MiniGames::FramesPuzzle::FramesPuzzleController)

namespace Tinmoor2::MiniGames::FramesPuzzle
{

namespace
{

using enum ListRule;
const bool needsLists = NeedLists(&FramesPuzzleController::StaticType,
                                  {
                                      {"_frames", NamesEvery, "Frame"},
                                      {"_framesSetConfig.DarkFramesModels", Filled},
                                      {"_framesSetConfig.DarkFramesModels.DarkFrames", IndexesOf, "_frames"},
                                  },
                                  &FramesPuzzleController::FindFlaw);

} // namespace

std::string FramesPuzzleController::FindFlaw() const
{
    // The order of taps does not matter, so what each flips can be reduced to flips that begin at different frames.
    using Flip = std::vector<int>;
    std::vector<Flip> flips(_frames.size());
    const auto reduce = [&](Flip& flip)
    {
        for (std::size_t first = 0; first < flip.size(); ++first)
        {
            if (!flip[first]) continue;
            if (flips[first].empty()) return first;
            std::ranges::transform(flip, flips[first], flip.begin(), std::bit_xor());
        }
        return flip.size();
    };
    for (const Frame* tapped : _frames)
    {
        Flip flip(_frames.size());
        for (std::size_t index = 0; index < flip.size(); ++index)
        {
            const auto times = std::ranges::count(tapped->NeighbourFrames(), _frames[index]);
            flip[index] = static_cast<int>(times + (_frames[index] == tapped)) % 2;
        }
        const std::size_t first = reduce(flip);
        if (first < flips.size()) flips[first] = flip;
    }
    const auto& presets = _framesSetConfig->DarkFramesModels;
    for (std::size_t index = 0; index < presets.size(); ++index)
    {
        if (presets[index].DarkFrames.empty())
            return NameEntry(*_framesSetConfig, "DarkFramesModels", index) + " has no 'DarkFrames'";
        Flip dark(_frames.size());
        for (const int frame : presets[index].DarkFrames)
            dark[static_cast<std::size_t>(frame)] = 1;
        if (reduce(dark) < dark.size())
            return "no taps turn all frames of " + NameEntry(*_framesSetConfig, "DarkFramesModels", index) + " light";
    }
    return {};
}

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
        frame->SetIsClosed(false);
    }
    const auto& presets = _framesSetConfig->DarkFramesModels;
    const int drawn = engine::random.Range(0, static_cast<int>(presets.size()));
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
    const bool wasMissing = _frames.back()->IsClosed();
    _frames.back()->SetIsClosed(false);
    _sound->Play(_applyClosedFrameSound, false);
    IsClosedFrameApplied().SetBooleanValue(true);
    if (wasMissing) FinishWhenLight();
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
    return std::ranges::all_of(_frames, [](const auto& frame) { return frame->IsLight() && !frame->IsClosed(); });
}

void FramesPuzzleController::FinishPuzzle()
{
    for (Frame* frame : _frames)
        frame->SetInteractable(false);
    EventAggregator::Post(this, FramesPuzzleFinishedEvent());
}

} // namespace Tinmoor2::MiniGames::FramesPuzzle
