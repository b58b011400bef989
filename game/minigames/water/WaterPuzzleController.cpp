/*
 * Runs the rounds of the water puzzle. The start event draws a preset, fills the tank and unlocks
 * the arrows. A click locks them and asks the tank to move one step, with CheckForWin as the
 * reaction for when the water is at rest. That either unlocks the arrows for the next move or, on
 * a win, posts the event that lowers the locks, whose slides call FinishPuzzle. The locks listen
 * to the same start event and close themselves.
 */
#include "game/minigames/water/WaterPuzzleController.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "game/minigames/water/WaterGlassLock.h"
#include "game/minigames/water/WaterPuzzleConfig.h"
#include "game/minigames/water/WaterTank.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::WaterPuzzleController)

namespace Tinmoor2::MiniGames::WaterPuzzle
{

namespace
{

using enum ListRule;
// States the list lengths that the code below relies on without checking: an arrow's position
// serves as a container index, a preset is drawn from a list that mustn't be empty, and each
// preset needs a start value for every container.
const bool needsLists = NeedLists(
    &WaterPuzzleController::StaticType,
    {
        {"_waterTank._waterContainers", OneForEach, "_upperArrows"},
        {"_waterTank._waterContainers", OneForEach, "_lowerArrows"},
        {"_waterPuzzleConfig.WaterFillingModels", Filled},
        {"_waterPuzzleConfig.WaterFillingModels.WaterFillingStartValues", OneForEach, "_waterTank._waterContainers"},
    });

} // namespace

void WaterPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<WaterPuzzleStartEvent>::EventCallback, &WaterPuzzleController::StartGame);
    Listen(EventAggregator::Event<ArrowClickedEvent>::EventCallback, &WaterPuzzleController::OnArrowClicked);
}

void WaterPuzzleController::StartGame(engine::Object*, const WaterPuzzleStartEvent&)
{
    ResetPuzzle();
}

void WaterPuzzleController::ResetPuzzle()
{
    const auto& presets = _waterPuzzleConfig->WaterFillingModels;
    // The draw is used as an index, so with three presets it has to be 0, 1 or 2.
    const int drawn = engine::random.Range(0, static_cast<int>(presets.size()));
    _waterTank->InitializeWaterContainers(_waterPuzzleConfig->WaterFillingStep,
                                          presets[static_cast<std::size_t>(drawn)].WaterFillingStartValues);
    SetArrowsInteractable(true);
}

void WaterPuzzleController::OnArrowClicked(engine::Object*, const ArrowClickedEvent& eventData)
{
    const Arrow* pressed = eventData.Arrow;
    const ArrowDirection direction = pressed->ArrowDirection();
    const auto& arrows = direction == ArrowDirection::Down ? _lowerArrows : _upperArrows;
    // An arrow's place in its own list is the index of its container: the third upper arrow gives
    // 2, and so does the third lower one.
    const auto container = std::ranges::find(arrows, pressed) - arrows.begin();
    if (container == std::ssize(arrows))
    {
        engine::LogError("The arrow '" + pressed->GetName() +
                         "' leads nowhere: it is not among the arrows of its '_arrowDirection'");
        eventData.Arrow->SetImageActive(true);
        return;
    }
    // Has to come before the attempt. When no water can move, the tank calls CheckForWin before it
    // returns, and that unlocks the arrows again; locked afterwards, they would stay locked.
    SetArrowsInteractable(false);
    const bool isPouring = _waterTank->TryChangeWaterFillings(static_cast<int>(container), direction,
                                                              {this, &WaterPuzzleController::CheckForWin});
    if (isPouring) _sound->Play(_waterPuzzleConfig->ChangeWaterFillingSound, false);
}

void WaterPuzzleController::CheckForWin()
{
    // The player has left, and will start anew.
    if (!IsActiveAndEnabled()) return;

    if (!_waterTank->AreContainersCorrectlyFilled(_waterPuzzleConfig->WinningWaterAmount))
    {
        SetArrowsInteractable(true);
        return;
    }
    // The arrows are left locked after a win; ResetPuzzle unlocks them at the next start.
    _sound->Play(_waterPuzzleConfig->WinSound, false);
    for (const auto* arrows : {&_upperArrows, &_lowerArrows})
    {
        for (Arrow* arrow : *arrows)
            arrow->SetImageActive(true);
    }
    TestWaterLocks();
}

void WaterPuzzleController::TestWaterLocks()
{
    // The first braces fill the event's base, the second its OnUnlock. A lock hands that reaction
    // to its slide, so FinishPuzzle waits for a lock to hear the event. Run as an operation, this
    // skips the check for a win.
    EventAggregator::Post(this, LowerWaterLocksEvent{{}, {this, &WaterPuzzleController::FinishPuzzle}});
}

void WaterPuzzleController::FinishPuzzle()
{
    LogPuzzle("Finish puzzle");
    EventAggregator::Post(this, WaterPuzzleFinishedEvent());
}

void WaterPuzzleController::SetArrowsInteractable(bool isInteractable)
{
    for (const auto* arrows : {&_upperArrows, &_lowerArrows})
    {
        for (Arrow* arrow : *arrows)
            arrow->SetInteractable(isInteractable);
    }
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
