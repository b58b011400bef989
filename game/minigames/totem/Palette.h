/*
 * Declares a palette that holds its colour and two separate states, present and selected, and the
 * event that reports a click on it. It does not select itself: the click goes to
 * TotemPuzzleController, which keeps at most one palette selected.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/totem/BlockConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::TotemPuzzle
{

/// A colour to paint blocks with, once the player has found it.
class Palette : public engine::Component
{
    REFLECT(Palette, engine::Component, _paletteColor, _selectedScaleMultiplier)
    NEEDS(_paletteButton, _paletteImage)

public:
    TotemPuzzle::PaletteColor PaletteColor() const { return _paletteColor; }

    bool IsPresent() const { return _isPresent; }
    void SetIsPresent(bool isPresent);

    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool isSelected);

    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    TotemPuzzle::PaletteColor _paletteColor = TotemPuzzle::PaletteColor::Clear;
    float _selectedScaleMultiplier = 1.1f;
    engine::Ref<engine::Button> _paletteButton;
    engine::Ref<engine::Image> _paletteImage;
    // Stays false for a Clear palette, since TotemPuzzleController calls SetIsPresent for the
    // other colours only.
    bool _isPresent = false;
    bool _isSelected = false;

    void OnClicked();
};

struct PaletteClickedEvent : Tinmoor2Event
{
    // The type is qualified because the member has the same name.
    TotemPuzzle::Palette* Palette;
};

} // namespace Tinmoor2::MiniGames::TotemPuzzle
