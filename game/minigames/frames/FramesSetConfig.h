#pragma once
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::FramesPuzzle
{

struct FramesSetModel
{
    REFLECT_VALUE(FramesSetModel, DarkFrames)

    std::vector<int> DarkFrames; ///< the frames that are dark at the start, by their place in the list
};

class FramesSetConfig : public engine::Asset
{
    REFLECT(FramesSetConfig, engine::Asset, DarkFramesModels)

public:
    std::vector<FramesSetModel> DarkFramesModels; ///< one is drawn each time
};

} // namespace Tinmoor2::MiniGames::FramesPuzzle
