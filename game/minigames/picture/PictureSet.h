#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class Sprite;
}

namespace Tinmoor2::MiniGames::PicturePuzzle
{

/// For the piece and for the cell with this number, counted row by row.
struct PicturePartModel
{
    REFLECT_VALUE(PicturePartModel, PartSprite, PartCorrectPlaces)

    engine::Ref<engine::Sprite> PartSprite; ///< of the piece
    std::vector<int> PartCorrectPlaces;     ///< the pieces that are right in the cell; several where they look alike
};

class PictureSet : public engine::Asset
{
    REFLECT(PictureSet, engine::Asset, PartModels)

public:
    std::vector<PicturePartModel> PartModels;
};

} // namespace Tinmoor2::MiniGames::PicturePuzzle
