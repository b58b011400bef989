#pragma once
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

enum class FigureType
{
    TypeR,
    TypeT,
    TypeS
};
ENUM_NAMES(FigureType, TypeR, TypeT, TypeS)

/// A shape in one of its orientations, as it lies somewhere on the grid.
struct FigureModel
{
    REFLECT_VALUE(FigureModel, FigureType, TileIndexes)

    TetrisPuzzle::FigureType FigureType = TetrisPuzzle::FigureType::TypeR; ///< for designers
    std::vector<int> TileIndexes;                                          ///< ascending
};

class FigureConfig : public engine::Asset
{
    REFLECT(FigureConfig, engine::Asset, TilesPerFigureCount, FigureModels)

public:
    int TilesPerFigureCount = 4;
    std::vector<FigureModel> FigureModels;
};

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
