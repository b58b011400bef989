#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

class RiddleTile;
struct RiddleTileModel;

class TilePlace : public engine::Component
{
    REFLECT(TilePlace, engine::Component)

public:
    RiddleTile* InnerTile() const { return _innerTile; }
    void SetInnerTile(RiddleTile& tile);
    /// The tile that lies in it becomes such a one.
    void Initialize(const RiddleTileModel& model);

private:
    engine::Ref<RiddleTile> _innerTile;
};

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
