#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Tinmoor2::MiniGames::TotemPuzzle
{

class TotemBlock;
struct BlockModel;

/// Holds one block of the totem.
class BlockPlace : public engine::Component
{
    REFLECT(BlockPlace, engine::Component)

public:
    TotemBlock* InnerBlock() const { return _innerBlock; }
    void SetInnerBlock(TotemBlock* block);

    /// Takes the block that lies in it.
    void Initialize(const BlockModel& blockModel);

private:
    engine::Ref<TotemBlock> _innerBlock;
};

} // namespace Tinmoor2::MiniGames::TotemPuzzle
