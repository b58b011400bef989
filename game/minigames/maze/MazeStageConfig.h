#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class Sprite;
}

namespace Tinmoor2::MiniGames::MazePuzzle
{

/// What lies on one side of a cell.
enum class MazeCellConnectionType
{
    Absent,
    Allowed,
    Wall,
    Start, ///< the thread comes in here
    Finish
};
ENUM_NAMES(MazeCellConnectionType, Absent, Allowed, Wall, Start, Finish)

struct MazeCellModel
{
    REFLECT_VALUE(MazeCellModel, HasBeed, HasStart, HasEnd, Connections)

    bool HasBeed = false; ///< to be passed before the exit
    bool HasStart = false;
    bool HasEnd = false;
    std::vector<MazeCellConnectionType> Connections; ///< above, to the right, below, to the left
};

class MazeStageConfig : public engine::Asset
{
    REFLECT(MazeStageConfig, engine::Asset, Cells, BeadsCount, BackgroundImage, BeadsImage)

public:
    std::vector<MazeCellModel> Cells; ///< row by row
    int BeadsCount = 0;
    engine::Ref<engine::Sprite> BackgroundImage;
    engine::Ref<engine::Sprite> BeadsImage;
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
