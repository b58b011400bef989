/*
 * Keeps the flags that aren't on the rope, each in a place whose model it looks like.
 * InitializeStash ties places, models and flags together and must run once before flags are moved;
 * afterwards PullFlag empties a place and PutFlag fills it again. A finished puzzle locks the
 * button and the places until the next InitializeStash.
 */
#include "game/minigames/flags/FlagStash.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/flags/FlagPlace.h"
#include "game/minigames/PieceIn.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::FlagStash)

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

void FlagStash::OnEnabled()
{
    Listen(_stashButton->clicked, &FlagStash::OnClicked);
    Listen(EventAggregator::Event<FlagsPuzzleFinishEvent>::EventCallback, &FlagStash::OnPuzzleFinished);
}

void FlagStash::InitializeStash(const FlagConfig& config)
{
    _stashButton->isInteractable = true;
    for (std::size_t index = 0; index < _flagPlaces.size(); ++index)
    {
        FlagPlace& place = *_flagPlaces[index];
        place.SetFlagModel(config.FlagModels[index]);
        // The flag is looked for in the place itself, so flags from the rope must be back before a
        // new start.
        Flag* flag = FindPieceIn<Flag>(place.Owner());
        if (!flag) continue;

        flag->Initialize(config.FlagModels[index]);
        flag->CurrentFlagPlace = FlagPlaceType::Stash;
        place.SetInnerFlag(flag);
        // A place in the stash takes no clicks of its own, only its flag does.
        place.SetInteractable(false, true);
    }
}

void FlagStash::PutFlag(Flag& flag)
{
    const auto place =
        std::ranges::find_if(_flagPlaces, [&](const auto& each)
                             { return !each->InnerFlag() && each->FlagModel().LooksLike(flag.FlagModel()); });
    if (place == _flagPlaces.end()) return;

    engine::Transform& transform = flag.GetTransform();
    // The new parent may shift the flag, so its position is read before and restored after. The
    // tween then starts where the flag was last seen.
    const engine::Vector3 from = transform.GetPosition();
    (*place)->SetInnerFlag(&flag);
    transform.SetPosition(from);
    engine::TweenPosition(transform, flag.Offset(), 0.3f);
    flag.CurrentFlagPlace = FlagPlaceType::Stash;
    flag.SetIsSelected(false);
}

void FlagStash::PullFlag(const Flag& flag)
{
    const auto place = std::ranges::find_if(_flagPlaces, [&](const auto& each) { return each->InnerFlag() == &flag; });
    if (place != _flagPlaces.end()) (*place)->SetInnerFlag(nullptr);
}

Flag* FlagStash::GetFlagByModel(const FlagModel& model) const
{
    // Looks only at flags that are in the stash now. Of two that look alike, the first in the list
    // is returned.
    for (const FlagPlace* place : _flagPlaces)
    {
        Flag* flag = place->InnerFlag();
        if (flag && flag->FlagModel().LooksLike(model)) return flag;
    }
    return nullptr;
}

void FlagStash::OnClicked()
{
    EventAggregator::Post(this, StashClickedEvent());
}

void FlagStash::OnPuzzleFinished(engine::Object*, const FlagsPuzzleFinishEvent&)
{
    _stashButton->isInteractable = false;
    // Flags on the rope are locked by Rope, which listens for the same event.
    for (FlagPlace* place : _flagPlaces)
        place->SetInteractable(false, false);
}

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
