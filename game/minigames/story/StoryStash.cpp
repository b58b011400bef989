/*
 * Drops a tile from the stash's list; one that isn't listed changes nothing.
 */
#include "game/minigames/story/StoryStash.h"
#include "engine/reflect/Register.h"
#include "game/minigames/story/StoryTile.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StoryPuzzle::StoryStash)

void Tinmoor2::MiniGames::StoryPuzzle::StoryStash::EjectStoryTile(StoryTile* tile)
{
    std::erase(_storyTiles, tile);
}
