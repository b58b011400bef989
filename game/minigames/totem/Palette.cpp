/*
 * Shows, enables and highlights one palette, and turns a button click into a PaletteClickedEvent.
 */
#include "game/minigames/totem/Palette.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::Palette)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

void Palette::OnEnabled()
{
    Listen(_paletteButton->clicked, &Palette::OnClicked);
}

void Palette::SetIsPresent(bool isPresent)
{
    _isPresent = isPresent;
    _paletteButton->isInteractable = isPresent;
    _paletteImage->SetEnabled(isPresent);
}

void Palette::SetIsSelected(bool isSelected)
{
    _isSelected = isSelected;
    if (isSelected) Owner().SetSiblingIndex(std::numeric_limits<int>::max()); // in front of the others
    engine::Transform& transform = GetTransform();
    // Selecting multiplies the present scale, so two selections in a row would add up: 1 becomes
    // 1.1, then 1.21. Deselecting always gives One.
    transform.SetLocalScale(isSelected ? transform.GetLocalScale() * _selectedScaleMultiplier : engine::Vector3::One);
}

void Palette::SetInteractable(bool isInteractable)
{
    // A palette that is not present stays disabled, so SetIsPresent has to run before this.
    _paletteButton->isInteractable = isInteractable && _isPresent;
}

void Palette::OnClicked()
{
    EventAggregator::Post(this, PaletteClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
