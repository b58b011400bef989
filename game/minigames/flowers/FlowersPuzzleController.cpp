/*
 * Moves bees between the petals of two flowers, click by click, until every petal in their shared
 * ring has the right bee. A click blocks both flowers, plans the flights and hands the flower's
 * spin three callbacks, which prepare the bees, launch them and straighten those that have landed.
 * Arrivals are counted, and the last one ends the move and tests for a win. While a move runs,
 * _clickedFlower is set, which is how a reset or a newly applied small flower notices it.
 */
#include "game/minigames/flowers/FlowersPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/PuzzleVariables.h"
#include "game/minigames/flowers/Bee.h"
#include "game/minigames/flowers/Flower.h"
#include "game/minigames/flowers/Petal.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlowersPuzzle::FlowersPuzzleController)

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

namespace
{

using enum ListRule;
const bool needsLists =
    NeedLists(&FlowersPuzzleController::StaticType, {
                                                        {"_bigFlower._petals", Filled},
                                                        {"_smallFlower._petals", Filled},
                                                        {"_smallFlower._arcPetals", Filled},
                                                        {"_flowersConfig.BeesColors", EnoughForPieces, "Bee"},
                                                    });

} // namespace

void FlowersPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<FlowersPuzzleStartEvent>::EventCallback, &FlowersPuzzleController::StartGame);
    Listen(EventAggregator::Event<FlowerClickedEvent>::EventCallback, &FlowersPuzzleController::OnFlowerClicked);
    Listen(EventAggregator::Event<FlowersApplySmallFlowerEvent>::EventCallback,
           &FlowersPuzzleController::OnSmallFlowerApplied);
}

// --- The start ---

void FlowersPuzzleController::StartGame(engine::Object*, const FlowersPuzzleStartEvent&)
{
    ResetPuzzle();
}

void FlowersPuzzleController::ResetPuzzle()
{
    // Bees in the air hang under _tempParent and not under a petal, where Petal::Initialize looks
    // for them, so a running move must land them first.
    if (_clickedFlower) BreakOffMove();
    _bigFlower->Initialize(*_flowersConfig, true);
    _smallFlower->Initialize(*_flowersConfig, IsSmallFlowerApplied().BooleanValue());
    _isPuzzleInitialized = true;
}

void FlowersPuzzleController::OnSmallFlowerApplied(engine::Object*, const FlowersApplySmallFlowerEvent&)
{
    ApplySmallFlower();
}

void FlowersPuzzleController::ApplySmallFlower()
{
    // The variable is set even before a start, because ResetPuzzle reads it to decide whether the
    // small flower is there.
    IsSmallFlowerApplied().SetBooleanValue(true);
    if (!_isPuzzleInitialized) return;

    _smallFlower->SetIsPresent(true);
    // During a move it stays blocked, and CheckForWin frees both flowers afterwards unless the
    // puzzle is won.
    _smallFlower->SetInteractable(!_clickedFlower);
    _sound->Play(_flowersConfig->SmallFlowerApplySound, false);
}

Vel::GVar& FlowersPuzzleController::IsSmallFlowerApplied() const
{
    return *FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Boolean);
}

// --- A move ---

void FlowersPuzzleController::OnFlowerClicked(engine::Object*, const FlowerClickedEvent& eventData)
{
    // Both are blocked until the move ends, as a second click would overwrite _bees and the count
    // while bees still fly.
    _bigFlower->SetInteractable(false);
    _smallFlower->SetInteractable(false);

    _bigFlower->EndSpin();
    _smallFlower->EndSpin();

    _clickedFlower = eventData.Flower;
    _bees.clear();
    _beesArrivedCount = 0;
    if (_clickedFlower == _bigFlower) AssembleBeesBigFlower();
    else AssembleBeesSmallFlower();
    _clickedFlower->Spin({this, &FlowersPuzzleController::PrepareToSpin}, {this, &FlowersPuzzleController::Fly},
                         {this, &FlowersPuzzleController::PutBeesStraight});
    _sound->Play(_flowersConfig->FlowerRotateSound, true);
}

void FlowersPuzzleController::AssembleBeesBigFlower()
{
    const auto& big = _bigFlower->Petals();
    const auto& small = _smallFlower->Petals();
    const auto send = [this](Bee* bee, Petal& target, const Petal& place)
    {
        if (!bee) return;
        bee->PlanFlight(target, {place.GetTransform().GetPosition()});
        _bees.push_back(bee);
    };

    // A bee keeps its petal, which turns to where the next one is now, except where the ring leaves the flower.
    for (std::size_t index = 0; index < big.size() && big[index]->IsVisible(); ++index)
    {
        // With three visible petals, bees 0 and 1 keep their petals and fly to where petals 1 and
        // 2 are, while bee 2 goes over to the small flower's front petal.
        const bool isLast = index + 1 == big.size() || !big[index + 1]->IsVisible();
        if (isLast) send(big[index]->InnerBee(), *small.front(), *small.front());
        else send(big[index]->InnerBee(), *big[index], *big[index + 1]);
    }
    for (std::size_t index = 0; index + 1 < small.size(); ++index)
        send(small[index]->InnerBee(), *small[index + 1], *small[index + 1]);
    // The target is the back petal, but the route ends where the front one is now, because the
    // turn carries the back petal there.
    send(small.back()->InnerBee(), *big.back(), *big.front());
}

void FlowersPuzzleController::AssembleBeesSmallFlower()
{
    const auto& petals = _smallFlower->Petals();
    const auto& arc = _smallFlower->ArcPetals();
    const auto placeOnArc = [&](const Petal* petal)
    { return static_cast<std::size_t>(std::ranges::find(arc, petal) - arc.begin()); };

    for (Petal* petal : petals)
    {
        Bee* bee = petal->InnerBee();
        if (!bee) continue;

        std::vector<engine::Vector3> route;
        const bool isFirst = petal == petals.front();
        const bool isLast = petal == petals.back();
        // The two end bees trade places along opposite parts of the arc, while their own petals
        // stay their targets. On an arc of six with the front petal at 0 and the back one at 3,
        // the first passes 1, 2, 3 and the last 4, 5, 0.
        if (isFirst || isLast)
        {
            std::size_t end = placeOnArc(isLast ? petals.front() : petals.back());
            // Place 0 as the end would leave the loop nothing to do, so it counts as one full
            // round and the modulo brings it back to 0.
            if (end == 0) end = arc.size();
            for (std::size_t index = placeOnArc(petal) + 1; index <= end; ++index)
                route.push_back(arc[index % arc.size()]->GetTransform().GetPosition());
        }
        else route.push_back(petal->GetTransform().GetPosition());
        bee->PlanFlight(*petal, std::move(route));
        _bees.push_back(bee);
    }
}

void FlowersPuzzleController::PrepareToSpin()
{
    for (Bee* bee : _bees)
        bee->PrepareToFly(*_tempParent);
}

void FlowersPuzzleController::Fly()
{
    // The player has left, and will start anew.
    if (!IsActiveAndEnabled()) return;

    const bool isBig = _clickedFlower == _bigFlower;
    const engine::Reaction onArrival = {this, &FlowersPuzzleController::OnBeesFlyCompleted};
    for (Bee* bee : _bees)
    {
        if (isBig) bee->FlyAroundBigFlower(onArrival);
        else bee->FlyAroundSmallFlower(onArrival);
    }
}

void FlowersPuzzleController::PutBeesStraight()
{
    for (Bee* bee : _bees)
    {
        if (bee->IsOnTarget()) bee->SitDownOnTarget();
    }
}

void FlowersPuzzleController::OnBeesFlyCompleted()
{
    if (++_beesArrivedCount < _bees.size()) return;

    LogPuzzle("Bees arrived: " + std::to_string(_beesArrivedCount));
    EndMove();
    CheckForWin();
}

void FlowersPuzzleController::BreakOffMove()
{
    _clickedFlower->EndSpin();
    // All bees leave before any sits down, because one bee's target can be a petal that another
    // still holds.
    for (Bee* bee : _bees)
    {
        bee->StopAllRoutines();
        bee->LeavePetal();
    }
    for (Bee* bee : _bees)
        bee->SitDownOnTarget();
    EndMove();
}

void FlowersPuzzleController::EndMove()
{
    _clickedFlower->UpdatePetals();
    _clickedFlower = nullptr;
    _sound->Stop();
}

// --- The end ---

std::vector<engine::Ref<Petal>> FlowersPuzzleController::AssemblePetals() const
{
    std::vector<engine::Ref<Petal>> ring;
    bool hasSmallFlower = false;
    for (Petal* petal : _bigFlower->Petals())
    {
        // The small flower's petals fill the gap of hidden ones once: visible A, B and two hidden
        // petals with small petals S, T give A, B, S, T.
        if (petal->IsVisible()) ring.push_back(petal);
        else if (!hasSmallFlower)
        {
            std::ranges::copy(_smallFlower->Petals(), std::back_inserter(ring));
            hasSmallFlower = true;
        }
    }
    return ring;
}

void FlowersPuzzleController::CheckForWin()
{
    if (std::ranges::all_of(AssemblePetals(), [](const auto& petal) { return petal->HasRightBee(); }))
    {
        FinishPuzzle();
        return;
    }
    // After a win this is not reached, so both flowers stay blocked as the click left them.
    _bigFlower->SetInteractable(true);
    _smallFlower->SetInteractable(true);
}

void FlowersPuzzleController::FinishPuzzle()
{
    // From now until the next reset, applying the small flower only records it.
    _isPuzzleInitialized = false;
    EventAggregator::Post(this, FlowersPuzzleFinishedEvent());
}

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
