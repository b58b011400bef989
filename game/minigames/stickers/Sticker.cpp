/*
 * Shows one sticker and passes its clicks on as StickerClickedEvent. Initialize gives it its model
 * and picture; presence and selection then change just how it looks and whether it can be clicked,
 * while moving it is left to others.
 */
#include "game/minigames/stickers/Sticker.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/minigames/stickers/StickerPlace.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::Sticker)

namespace Tinmoor2::MiniGames::StickersPuzzle
{

void Sticker::OnEnabled()
{
    Listen(_stickerButton->clicked, &Sticker::OnClicked);
}

void Sticker::Initialize(const StickersPuzzle::StickerModel& model, bool isPresent)
{
    // Copied, so the reference passed in need not outlive the call.
    _stickerModel = model;
    _stickerImage->sprite = model.StickerSprite;
    SetIsPresent(isPresent);
}

void Sticker::SetIsSelected(bool isSelected)
{
    _isSelected = isSelected;
    engine::Transform& transform = GetTransform();
    // From a scale of 1 and with the default factor, selecting gives 1.1. Deselecting goes
    // straight to 1, so a sticker is expected to have that scale at rest.
    transform.SetLocalScale(isSelected ? transform.GetLocalScale() * _stickerModel.SelectedScale
                                       : engine::Vector3::One);
}

void Sticker::SetIsPresent(bool isPresent)
{
    _isPresent = isPresent;
    _stickerImage->SetEnabled(isPresent);
    // An absent sticker is neither seen nor clicked, but it still exists and keeps its model.
    SetStickerInteractable(isPresent);
}

void Sticker::SetStickerInteractable(bool isInteractable)
{
    // Does not look at _isPresent; the last call decides.
    _stickerButton->isInteractable = isInteractable;
}

void Sticker::OnClicked()
{
    EventAggregator::Post(this, StickerClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::StickersPuzzle
