#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "scripting/GVar.h"
#include <vector>

namespace Vel
{
class Variables;
}

namespace Tinmoor2::MiniGames::StickersPuzzle
{

/// What the variables of an object remember of the album.
class StickersRepository : public engine::Component
{
    REFLECT(StickersRepository, engine::Component, _localVariables)
    NEEDS(_localVariables)

public:
    /// The place in the stash of the sticker that a script wants to add.
    int GetNewSticker() const { return _addedSticker->IntegerValue(); }
    std::vector<int> GetAddedStickers() const;
    void SaveStickers(int stickerIndex);
    /// For each place of each formula; -1 for an empty one.
    std::vector<int> GetPlacedStickers() const;
    void SavePlacedStickers(const std::vector<int>& stickerTypes);

protected:
    void OnEnabled() override;

private:
    engine::Ref<Vel::Variables> _localVariables;
    engine::Ref<Vel::GVar> _addedSticker;
    engine::Ref<Vel::GVar> _addedStickersList;
    engine::Ref<Vel::GVar> _placedStickersList;
};

} // namespace Tinmoor2::MiniGames::StickersPuzzle
