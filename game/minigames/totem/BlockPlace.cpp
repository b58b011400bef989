#include "game/minigames/totem/BlockPlace.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/totem/TotemBlock.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::BlockPlace)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

void BlockPlace::SetInnerBlock(TotemBlock* block)
{
    _innerBlock = block;
    block->SetCurrentPlace(this);
}

void BlockPlace::Initialize(const BlockModel& blockModel)
{
    const auto children = Owner().GetChildren();
    TotemBlock* block = children.empty() ? nullptr : children.front()->GetComponent<TotemBlock>();
    if (!block) return;

    SetInnerBlock(block);
    block->SetBlockModel(blockModel);
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
