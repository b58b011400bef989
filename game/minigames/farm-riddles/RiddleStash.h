/*
 * Declares the stash, the counterpart of the formula that holds tiles without weighing them.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <span>
#include <vector>

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

class TilePlace;
struct RiddleTileModel;

/// The tiles that are not in the formula.
class RiddleStash : public engine::Component
{
    REFLECT(RiddleStash, engine::Component, _tilePlaces)
    NEEDS(_tilePlaces)

public:
    // Takes the models from the first one after the formula's, so index 0 here belongs to the
    // stash's first place.
    void Initialize(std::span<const RiddleTileModel> tiles);
    void SetTilesInteractable(bool isInteractable);

private:
    std::vector<engine::Ref<TilePlace>> _tilePlaces;
};

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
