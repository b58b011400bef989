#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Tinmoor2::MiniGames::StoryPuzzle
{

class StoryTile;

/// Where the tiles lie that have no frame yet.
class StoryStash : public engine::Component
{
    REFLECT(StoryStash, engine::Component, _storyTiles)
    NEEDS(_storyTiles)

public:
    int TilesCount() const { return static_cast<int>(_storyTiles.size()); }
    void EjectStoryTile(StoryTile* tile);

private:
    std::vector<engine::Ref<StoryTile>> _storyTiles;
};

} // namespace Tinmoor2::MiniGames::StoryPuzzle
