/*
 * Shows a story tile as selected, moves it into a frame and reports taps on it. The frame calls
 * SetCurrentPlace from its own SetInnerTile, which keeps both links in step.
 */
#include "game/minigames/story/StoryTile.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/story/StoryTilePlace.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StoryPuzzle::StoryTile)

namespace Tinmoor2::MiniGames::StoryPuzzle
{

void StoryTile::OnEnabled()
{
    Listen(_tileButton->clicked, &StoryTile::OnClicked);
}

void StoryTile::SetIsSelected(bool isSelected)
{
    _isSelected = isSelected;
    engine::Transform& transform = GetTransform();
    // Selecting multiplies the present scale: 1 becomes 1.1, and selecting again without
    // deselecting would give 1.21. Deselecting sets exactly 1.
    transform.SetLocalScale(isSelected ? transform.GetLocalScale() * _selectedScaleMultiplier : engine::Vector3::One);
}

void StoryTile::SetCurrentPlace(StoryTilePlace* place)
{
    _currentPlace = place;
    // The place must not be null.
    Owner().SetParent(&place->Owner(), false);
    GetTransform().SetLocalPosition({});
    GetTransform().SetLocalEuler({});
}

void StoryTile::SetInteractable(bool isInteractable)
{
    _tileButton->isInteractable = isInteractable;
}

void StoryTile::Wobble()
{
    // The tilt is set at once, and the tween then brings it back to zero.
    GetTransform().SetLocalEuler({0, 0, 12});
    engine::TweenRotation(GetTransform(), {}, 0.5f);
}

void StoryTile::OnClicked()
{
    EventAggregator::Post(this, StoryTileClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::StoryPuzzle
