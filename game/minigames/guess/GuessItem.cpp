/*
 * Shows one item of a row and turns taps into selection. A change of model or of selection ends in
 * ResetItem, so sprite and scale follow those two fields. Listeners of pressed decide what a
 * selection means.
 */
#include "game/minigames/guess/GuessItem.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::GuessPuzzle::GuessItem)

namespace Tinmoor2::MiniGames::GuessPuzzle
{

void GuessItem::OnEnabled()
{
    Listen(_itemButton->clicked, &GuessItem::OnClicked);
}

void GuessItem::Initialize(const GuessPuzzle::GuessItemModel& model)
{
    _itemImage->SetEnabled(true);
    SetGuessItemModel(model);
}

void GuessItem::SetGuessItemModel(const GuessPuzzle::GuessItemModel& model)
{
    _guessItemModel = model;
    ResetItem();
}

void GuessItem::SetIsSelected(bool isSelected)
{
    _isSelected = isSelected;
    ResetItem();
}

void GuessItem::ResetItem()
{
    engine::Transform& transform = GetTransform();
    _itemImage->sprite = _isSelected ? _guessItemModel.GuessItemSelectedSprite : _guessItemModel.GuessItemHolderSprite;
    // The scale of an unselected item is set outright, not divided back. A selected item that gets
    // a new model grows twice, to 1.1 and then to 1.21, and deselecting it still ends at One.
    transform.SetLocalScale(_isSelected ? transform.GetLocalScale() * _guessItemModel.SelectedScale
                                        : engine::Vector3::One);
}

void GuessItem::SetInteractableState(bool isInteractable)
{
    _itemButton->isInteractable = isInteractable;
}

void GuessItem::OnClicked()
{
    // The selection changes before the event, so a listener can undo it with SetIsSelected.
    SetIsSelected(!_isSelected);
    pressed(*this);
}

} // namespace Tinmoor2::MiniGames::GuessPuzzle
