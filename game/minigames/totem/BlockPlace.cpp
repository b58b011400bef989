/*
 * Links a place and its block in both directions, and takes the block found under the place at the
 * start.
 */
#include "game/minigames/totem/BlockPlace.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/PieceIn.h"
#include "game/minigames/totem/TotemBlock.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::BlockPlace)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

// The block's former place still points to it afterwards, so a swap must set both places.
void BlockPlace::SetInnerBlock(TotemBlock* block)
{
    _innerBlock = block;
    block->SetCurrentPlace(this);
}

void BlockPlace::Initialize(const BlockModel& blockModel)
{
    TotemBlock* block = FindPieceIn<TotemBlock>(Owner());
    if (!block) return;

    SetInnerBlock(block);
    block->SetBlockModel(blockModel);
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
