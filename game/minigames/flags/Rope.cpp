/*
 * Keeps the row of places on the rope and the rule that neighbours share a colour or a form.
 * PutFlag upholds it by taking the old occupant and unfit neighbours off before the new flag goes
 * in, and returns them for the caller to store. PutFlagByIndex checks nothing, so presets have to
 * obey the rule themselves.
 */
#include "game/minigames/flags/Rope.h"
#include "engine/reflect/Register.h"
#include "game/minigames/flags/FlagPlace.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::Rope)

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

void Rope::OnEnabled()
{
    Listen(EventAggregator::Event<FlagsPuzzleFinishEvent>::EventCallback, &Rope::OnPuzzleFinished);
}

Rope::Flags Rope::GetAllFlags() const
{
    Flags flags;
    for (const FlagPlace* place : _flagPlaces)
    {
        if (Flag* flag = place->InnerFlag()) flags.push_back(flag);
    }
    return flags;
}

bool Rope::IsAssembled() const
{
    // Looks for gaps only, not at colours or forms.
    return std::ranges::all_of(_flagPlaces, [](const auto& place) { return place->InnerFlag() != nullptr; });
}

FlagPlace* Rope::GetPlaceByFlag(const Flag& flag) const
{
    const auto place = std::ranges::find_if(_flagPlaces, [&](const auto& each) { return each->InnerFlag() == &flag; });
    return place == _flagPlaces.end() ? nullptr : place->Get();
}

Rope::Flags Rope::PutFlag(const FlagPlace& place, Flag& flag)
{
    const auto found = std::ranges::find(_flagPlaces, &place);
    if (found == _flagPlaces.end()) return {};

    const auto index = static_cast<std::size_t>(found - _flagPlaces.begin());
    // The list is kept because PullFlag empties the places, after which the flags could no longer
    // be found through the rope.
    Flags sentAway = FindNeighbours(index, flag.FlagModel());
    for (const Flag* neighbour : sentAway)
        PullFlag(*neighbour);
    PutFlagByIndex(index, flag);
    return sentAway;
}

Rope::Flags Rope::FindNeighbours(std::size_t index, const FlagModel& model) const
{
    // A Red Oval put between a Blue Triangle and a Red Triangle sends away only the Blue Triangle,
    // plus whatever hung at the index itself, even if that one would match.
    Flags flags;
    const auto addIfUnlike = [&](std::size_t neighbour)
    {
        Flag* flag = neighbour < _flagPlaces.size() ? _flagPlaces[neighbour]->InnerFlag() : nullptr;
        if (flag && !flag->FlagModel().GoesWith(model)) flags.push_back(flag);
    };
    // The guard keeps index - 1 from wrapping round at the left end; at the right end the lambda
    // checks index + 1 against the size.
    if (index > 0) addIfUnlike(index - 1);
    addIfUnlike(index + 1);
    if (Flag* flag = _flagPlaces[index]->InnerFlag()) flags.push_back(flag);
    return flags;
}

void Rope::PutFlagByIndex(std::size_t index, Flag& flag)
{
    flag.CurrentFlagPlace = FlagPlaceType::Rope;
    _flagPlaces[index]->SetInnerFlag(&flag);
    flag.SetIsSelected(false);
}

void Rope::PullFlag(const Flag& flag)
{
    if (FlagPlace* place = GetPlaceByFlag(flag)) place->SetInnerFlag(nullptr);
}

void Rope::SetInteractable(bool isInteractable)
{
    for (FlagPlace* place : _flagPlaces)
        place->SetInteractable(isInteractable, isInteractable);
}

void Rope::OnPuzzleFinished(engine::Object*, const FlagsPuzzleFinishEvent&)
{
    SetInteractable(false);
}

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
