/*
 * Turns a flower by one step and keeps what belongs to its places where it is. Spin first passes
 * colours on between the petals, then starts the tween; UpdatePetals, due once for a turn,
 * reorders the list to match. EndSpin brings a running turn to its end at once. Taps within the
 * circle go out as FlowerClickedEvent, and the small flower hands the others on to the big one.
 */
#include "game/minigames/flowers/Flower.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/flowers/Petal.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "game/services/utility/CircleUIGraphic.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlowersPuzzle::Flower)

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

void Flower::Initialize(const FlowersConfig& config, bool isPresent)
{
    const std::vector<HiveColor>& colors = config.BeesColors;
    // The small flower takes the tail of the list: with 6 colours and 2 petals it starts at index
    // 4. The list must not be shorter than its petals, as the subtraction is unsigned.
    const std::size_t first = _flowerType == FlowerType::Big ? 0 : colors.size() - _petals.size();
    for (std::size_t index = 0; index < _petals.size(); ++index)
    {
        // The last petals may have no bee.
        if (first + index < colors.size()) _petals[index]->Initialize(colors[first + index]);
    }
    // Must precede SetInteractable, which lets only a present flower take taps.
    SetIsPresent(isPresent);
    SetInteractable(true);
}

void Flower::SetIsPresent(bool isPresent)
{
    _isPresent = isPresent;
    _flowerImage->color.a = isPresent ? 1.0f : 0.0f;
    _flowerImage->isRaycastTarget = isPresent;
}

// --- A turn ---

void Flower::Spin(engine::Reaction onStart, engine::Reaction onPlay, engine::Reaction onComplete)
{
    ShiftPetalData();
    turnEnd = GetTransform().GetLocalEuler().z + _rotationAngle;
    turn = engine::TweenTurn(GetTransform(), {0, 0, _rotationAngle}, _rotationDuration);
    turn->ease = engine::Ease::Linear;
    turn->onStart = std::move(onStart);
    turn->onPlay = std::move(onPlay);
    turn->onComplete = std::move(onComplete);
}

void Flower::EndSpin()
{
    if (!turn || !turn->IsRunning()) return;

    turn->Stop();
    // With a step of 90, a turn that began at 90 and is broken off at 130 jumps to 180. It then
    // completes through the same reaction as a turn that ran out.
    GetTransform().SetLocalEuler({0, 0, turnEnd});
    turn->onComplete();
}

void Flower::ShiftPetalData()
{
    const auto exchange = [](Petal& a, Petal& b)
    {
        const HiveColor color = a.GetHiveColor();
        a.SetHiveColor(b.GetHiveColor());
        b.SetHiveColor(color);
    };
    if (_flowerType == FlowerType::Small)
    {
        exchange(*_petals.front(), *_petals.back());
        return;
    }
    // Carries the first petal's data to the end: A B C D becomes B C D A. UpdatePetals then moves
    // the last petal to the front, so the places read A B C D again.
    for (std::size_t index = 0; index + 1 < _petals.size(); ++index)
    {
        Petal& petal = *_petals[index];
        Petal& next = *_petals[index + 1];
        exchange(petal, next);
        const bool isVisible = petal.IsVisible();
        petal.SetIsVisible(next.IsVisible());
        next.SetIsVisible(isVisible);
    }
}

void Flower::UpdatePetals()
{
    if (_flowerType == FlowerType::Big) std::ranges::rotate(_petals, _petals.end() - 1);
    else std::swap(_petals.front(), _petals.back());
}

// --- Taps ---

void Flower::OnPointerDown(engine::PointerEvent& event)
{
    LogPuzzle("Clicked on object: " + GetName() + " !");
    if (!_isInteracteble) return;

    if (_circleUIGraphic->IsCircleUIRaycastValid(event.position, event.pressCamera))
        EventAggregator::Post(this, FlowerClickedEvent{{}, this});
    else if (_flowerType == FlowerType::Small) HandOnToBigFlower(event);
}

void Flower::HandOnToBigFlower(engine::PointerEvent& event)
{
    for (const engine::PointerHit& hit : engine::EventSystem::Raycast(event.position))
    {
        const Flower* flower = hit.object ? hit.object->GetComponent<Flower>() : nullptr;
        // Skips the small flower too, which may be among the hits. The big one tests its own
        // circle and hands nothing on, so the event can't go round in a loop.
        if (!flower || flower->GetFlowerType() != FlowerType::Big) continue;

        engine::Send(hit.object, &engine::PointerDownHandler::OnPointerDown, event);
        return;
    }
}

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
