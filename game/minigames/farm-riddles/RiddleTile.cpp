/*
 * Shows a tile's sprite, scales it when it is selected and turns a click on its button into an
 * event. The tile doesn't select itself: it only reports the click.
 */
#include "game/minigames/farm-riddles/RiddleTile.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/minigames/farm-riddles/TilePlace.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::RiddleTile)

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

void RiddleTile::OnEnabled()
{
    Listen(_tileButton->clicked, &RiddleTile::OnClicked);
}

void RiddleTile::Initialize(const FarmRiddlesPuzzle::RiddleTileModel& model)
{
    _riddleTileModel = model;
    _tileImage->sprite = model.TileSprite;
}

void RiddleTile::SetIsSelected(bool isSelected)
{
    engine::Transform& transform = GetTransform();
    // From scale 1 the default multiplier gives 1.1. Deselecting goes to One and not to a
    // remembered scale, so One has to be the tile's resting scale.
    transform.SetLocalScale(isSelected ? transform.GetLocalScale() * _selectedScaleMultiplier : engine::Vector3::One);
}

void RiddleTile::SetInteractable(bool isInteractable)
{
    _tileButton->isInteractable = isInteractable;
}

void RiddleTile::OnClicked()
{
    EventAggregator::Post(this, RiddleTileClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
