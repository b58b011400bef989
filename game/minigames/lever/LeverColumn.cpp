/*
 * Moves one lever along a ring of places. Initialize finds the lever, puts it at its start and
 * sets whether the player has it; from then on _cachedLever names the lever, while the places
 * record where it is. MoveLever changes that record at once and leaves only the slide to run on,
 * so GetOccupiedPlaceIndex gives the new place straight after the call.
 */
#include "game/minigames/lever/LeverColumn.h"
#include "engine/reflect/Register.h"
#include "game/minigames/lever/Lever.h"
#include "game/minigames/lever/LeverPlace.h"
#include "game/minigames/lever/LeverPuzzleRepository.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverColumn)

namespace Tinmoor2::MiniGames::LeverPuzzle
{

void LeverColumn::Initialize(const LeverConfig& config, std::size_t columnIndex,
                             const LeverPuzzleRepository& repository)
{
    for (const LeverModel& model : config.LeverModels)
    {
        if (model.LeverType != _correctLeverType) continue;
        for (LeverPlace* place : _leverPlaces)
            place->Initialize(model);
    }
    const auto occupied = std::ranges::find_if(_leverPlaces, [](const auto& place) { return place->InnerLever(); });
    if (occupied == _leverPlaces.end()) return;

    _cachedLever = (*occupied)->InnerLever();
    PutLeverAtStart(static_cast<std::size_t>(config.StartLeverPositions[columnIndex]));
    switch (GetLeverCategory())
    {
    case LeverCategory::Regular: break;
    case LeverCategory::Stick: SetLeverPresent(repository.IsStickLeverPresent()); break;
    case LeverCategory::Door: SetLeverPresent(repository.IsDoorLeverPresent()); break;
    }
}

void LeverColumn::PutLeverAtStart(std::size_t place)
{
    // A negative start becomes a huge number in the cast and is refused here like any other place
    // out of range; the lever then stays where it is.
    if (place >= _leverPlaces.size() || _leverPlaces[place]->InnerLever()) return;

    _leverPlaces[static_cast<std::size_t>(GetOccupiedPlaceIndex())]->RemoveLever();
    _leverPlaces[place]->PutLever(*_cachedLever, true);
}

void LeverColumn::MoveLever(const Lever& leadLever, engine::Reaction onComplete)
{
    // A column that shares a place may have taken the lever away.
    const int from = GetOccupiedPlaceIndex();
    if (!IsLeverPresent() || from < 0) return;

    const LeverModel& model = _cachedLever->LeverModel();
    const int count = static_cast<int>(_leverPlaces.size());
    // Places count from the top, so moving up subtracts. With 5 places, from 1 by 3 gives -2,
    // which % leaves negative, and adding 5 makes it 3.
    int to = (from - (_cachedLever == &leadLever ? model.LeadMovementValue : model.DrivenMovementValue)) % count;
    if (to < 0) to += count;

    // Removal comes first: when the move is a multiple of count, both places are the same one and
    // the other order would empty it.
    _leverPlaces[static_cast<std::size_t>(from)]->RemoveLever();
    _leverPlaces[static_cast<std::size_t>(to)]->PutLever(*_cachedLever, false, std::move(onComplete));
}

int LeverColumn::GetOccupiedPlaceIndex() const
{
    int index = static_cast<int>(_leverPlaces.size()) - 1;
    while (index >= 0 && !_leverPlaces[static_cast<std::size_t>(index)]->InnerLever())
        --index;
    return index;
}

LeverCategory LeverColumn::GetLeverCategory() const
{
    return _cachedLever ? _cachedLever->LeverModel().LeverCategory : LeverCategory::Regular;
}

void LeverColumn::SetLeverInteractable(bool isInteractable)
{
    if (_cachedLever) _cachedLever->SetInteractable(isInteractable);
}

bool LeverColumn::IsLeverPresent() const
{
    return _cachedLever && _cachedLever->IsPresent();
}

void LeverColumn::SetLeverPresent(bool isPresent)
{
    if (_cachedLever) _cachedLever->SetIsPresent(isPresent);
}

} // namespace Tinmoor2::MiniGames::LeverPuzzle
