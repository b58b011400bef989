#include "game/minigames/water/WaterPuzzleController.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "game/minigames/PuzzleLists.h"
#include "game/minigames/water/WaterGlassLock.h"
#include "game/minigames/water/WaterPuzzleConfig.h"
#include "game/minigames/water/WaterTank.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"
#include <cmath>
#include <numeric>

REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::WaterPuzzleController)

namespace Tinmoor2::MiniGames::WaterPuzzle
{

namespace
{

using enum ListRule;
const bool needsLists = NeedLists(
    &WaterPuzzleController::StaticType,
    {
        {"_waterTank._waterContainers", NamesEvery, "WaterContainer"},
        {"_upperArrows + _lowerArrows", NamesEvery, "Arrow"},
        {"_waterTank._waterContainers", OneForEach, "_upperArrows"},
        {"_waterTank._waterContainers", OneForEach, "_lowerArrows"},
        {"_waterPuzzleConfig.WaterFillingModels", Filled},
        {"_waterPuzzleConfig.WaterFillingModels.WaterFillingStartValues", OneForEach, "_waterTank._waterContainers"},
    },
    &WaterPuzzleController::FindFlaw);

} // namespace

std::string WaterPuzzleController::FindFlaw() const
{
    const std::size_t count = _waterTank->ContainersCount();
    if (count < 2) return {};

    // Whatever is poured from one into the other, it stays as much.
    const float needed = _waterPuzzleConfig->WinningWaterAmount * static_cast<float>(count);
    const auto& presets = _waterPuzzleConfig->WaterFillingModels;
    for (std::size_t index = 0; index < presets.size(); ++index)
    {
        const std::vector<float>& levels = presets[index].WaterFillingStartValues;
        const float held = std::accumulate(levels.begin(), levels.begin() + static_cast<std::ptrdiff_t>(count), 0.0f);
        if (std::abs(held - needed) > 0.001f)
            return NameEntry(*_waterPuzzleConfig, "WaterFillingModels", index) + " holds " + engine::ToText(held) +
                   ", and the goal is " + engine::ToText(needed);
        const auto isRight = [this](float level) { return level == _waterPuzzleConfig->WinningWaterAmount; };
        if (std::ranges::all_of(levels, isRight))
            return NameEntry(*_waterPuzzleConfig, "WaterFillingModels", index) + " is the goal already";
    }
    return {};
}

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
    const int drawn = engine::random.Range(0, static_cast<int>(presets.size()));
    _waterTank->InitializeWaterContainers(_waterPuzzleConfig->WaterFillingStep,
                                          presets[static_cast<std::size_t>(drawn)].WaterFillingStartValues);
    SetArrowsInteractable(true);
}

void WaterPuzzleController::OnArrowClicked(engine::Object*, const ArrowClickedEvent& eventData)
{
    SetArrowsInteractable(false);

    const Arrow* pressed = eventData.Arrow;
    const ArrowDirection direction = pressed->ArrowDirection();
    const auto& arrows = direction == ArrowDirection::Down ? _lowerArrows : _upperArrows;
    const auto container = std::ranges::find(arrows, pressed) - arrows.begin();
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
