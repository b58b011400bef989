/*
 * Gives a block its look, its place and its highlight, and posts a BlockClickedEvent when its
 * button is clicked.
 */
#include "game/minigames/totem/TotemBlock.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/minigames/totem/BlockPlace.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::TotemBlock)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

void TotemBlock::OnEnabled()
{
    Listen(_blockButton->clicked, &TotemBlock::OnClicked);
}

void TotemBlock::SetBlockModel(const TotemPuzzle::BlockModel& blockModel)
{
    _blockModel = blockModel;
    // Built from the present scale, so the block must not be selected now, or the enlargement
    // would count twice.
    _selectedScale = GetTransform().GetLocalScale() * blockModel.SelectedScaleMultiplier;
    _blockImage->sprite = blockModel.BlockSprite;
}

void TotemBlock::SetCurrentPlace(BlockPlace* place)
{
    _currentPlace = place;
    Owner().SetParent(&place->Owner(), false);
    // Comes after the change of parent, because a local position is relative to the parent; zero
    // puts the block at the origin of its place.
    GetTransform().SetLocalPosition({});
}

void TotemBlock::SetIsSelected(bool isSelected)
{
    _isSelected = isSelected;
    GetTransform().SetLocalScale(isSelected ? _selectedScale : engine::Vector3::One);
}

void TotemBlock::SetInteractable(bool isInteractable)
{
    _blockButton->isInteractable = isInteractable;
}

void TotemBlock::OnClicked()
{
    EventAggregator::Post(this, BlockClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
