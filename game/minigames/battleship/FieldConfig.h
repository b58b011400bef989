#pragma once
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

struct ShipModel
{
    REFLECT_VALUE(ShipModel, CellIndexes)

    std::vector<int> CellIndexes; ///< counted row by row
};

/// A fleet. Its ships don't touch, not even at their corners.
struct FieldModel
{
    REFLECT_VALUE(FieldModel, ShipModels)

    std::vector<ShipModel> ShipModels = {};
};

class FieldConfig : public engine::Asset
{
    REFLECT(FieldConfig, engine::Asset, FieldPresets)

public:
    std::vector<FieldModel> FieldPresets;
};

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
