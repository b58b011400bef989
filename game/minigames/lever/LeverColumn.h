#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/lever/LeverConfig.h"
#include <vector>

namespace Tinmoor2::MiniGames::LeverPuzzle
{

class Lever;
class LeverPlace;
class LeverPuzzleRepository;

/// A track with one lever.
class LeverColumn : public engine::Component
{
    REFLECT(LeverColumn, engine::Component, _correctLeverType, _leverPlaces)
    NEEDS(_leverPlaces)

public:
    /// The lever goes to its start, and is there if the player has it.
    void Initialize(const LeverConfig& config, std::size_t columnIndex, const LeverPuzzleRepository& repository);
    void MoveLever(const Lever& leadLever, engine::Reaction onComplete);

    /// -1 without a lever.
    int GetOccupiedPlaceIndex() const;
    LeverCategory GetLeverCategory() const;
    void SetLeverInteractable(bool isInteractable);
    bool IsLeverPresent() const;
    void SetLeverPresent(bool isPresent);

private:
    LeverType _correctLeverType = LeverType::TypeA;
    std::vector<engine::Ref<LeverPlace>> _leverPlaces; ///< from top to bottom
    engine::Ref<Lever> _cachedLever;

    void PutLeverAtStart(std::size_t place);
};

} // namespace Tinmoor2::MiniGames::LeverPuzzle
