#pragma once
#include "engine/graphics/SolidMesh.h"
#include <array>
#include <vector>

namespace engine
{

/// A flat piece in space whose corners go round.
struct FlatPiece
{
    std::vector<SolidVertex> corners;
    int number;           ///< A higher one covers a lower one in the same plane.
    bool isWhole = false; ///< It stands for something that can't be divided.
};

/// Puts what lies behind first. The eye has four parts: a place and 1, or for parallel sight a direction and 0. What
/// cuts through another piece is divided there, so each finds its place.
std::vector<FlatPiece> SortFromBehind(std::vector<FlatPiece> pieces, const std::array<float, 4>& eye);

} // namespace engine
