#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

class Flag;
class FlagPlace;
struct FlagModel;

class Rope : public engine::Component
{
    REFLECT(Rope, engine::Component, _flagPlaces)
    NEEDS(_flagPlaces)

public:
    using Flags = std::vector<engine::Ref<Flag>>;

    Flags GetAllFlags() const;
    bool IsAssembled() const;
    /// None when it doesn't hang here.
    FlagPlace* GetPlaceByFlag(const Flag& flag) const;

    /// Returns the flags that had to give way: what hung there, and neighbours that don't go with the new one.
    Flags PutFlag(const FlagPlace& place, Flag& flag);
    /// Whatever hangs beside it.
    void PutFlagByIndex(std::size_t index, Flag& flag);
    void PullFlag(const Flag& flag);
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<FlagPlace>> _flagPlaces;

    /// Those that a flag of this model would send away.
    Flags FindNeighbours(std::size_t index, const FlagModel& model) const;
    void OnPuzzleFinished(engine::Object* sender, const FlagsPuzzleFinishEvent& eventData);
};

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
