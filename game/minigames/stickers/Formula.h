#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Tinmoor2::MiniGames::StickersPuzzle
{

class Sticker;
class StickerPlace;

/// Two stickers that make a third one.
class Formula : public engine::Component
{
    REFLECT(Formula, engine::Component, _stickerPlaces)
    NEEDS(_stickerPlaces)

public:
    static constexpr int placesCount = 3;

    /// Returns the stickers that it held. Its places can be tapped again.
    std::vector<Sticker*> ResetFormula();
    void PutStickerToPlace(Sticker* sticker, int placeIndex);
    /// For each place; -1 for an empty one.
    std::vector<int> GetPlacedStickerTypes() const;
    bool IsCorrectlyAssembled() const;

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<StickerPlace>> _stickerPlaces; ///< the last one is for the result

    void OnPuzzleFinished(engine::Object* sender, const StickersPuzzleFinishEvent& eventData);
};

} // namespace Tinmoor2::MiniGames::StickersPuzzle
