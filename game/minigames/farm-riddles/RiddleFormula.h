#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/minigames/farm-riddles/RiddleBoardConfig.h"
#include <optional>
#include <span>
#include <vector>

namespace engine
{
class Image;
}

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

class TilePlace;

/// A sum of tiles, each with its weight.
class RiddleFormula : public engine::Component
{
    REFLECT(RiddleFormula, engine::Component, _tilePlaces, _crossImage)
    NEEDS(_tilePlaces, _crossImage)

public:
    std::size_t PlacesCount() const { return _tilePlaces.size(); }
    /// With the first of the board's tiles.
    void Initialize(const RiddleBoardModel& board, std::span<const RiddleTileModel> tiles);
    /// Whether it gives the board's result. It is crossed out when it doesn't.
    bool IsCorrectlyAssembled();
    void SetTilesInteractable(bool isInteractable);

private:
    std::vector<engine::Ref<TilePlace>> _tilePlaces;
    engine::Ref<engine::Image> _crossImage;
    std::optional<bool> wasCrossed; ///< as the designer has left it
    std::array<int, 7> _result = {};
    std::vector<int> _weights; ///< of the places

    /// The sums of all kinds.
    std::array<int, 7> AssembleFormula() const;
};

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
