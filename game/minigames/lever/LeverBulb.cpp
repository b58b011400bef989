/*
 * Shows a bulb through sprite and colour together: a lit one gets its sprite in white, otherwise
 * it has no sprite and is clear.
 */
#include "game/minigames/lever/LeverBulb.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverBulb)

void Tinmoor2::MiniGames::LeverPuzzle::LeverBulb::SetIsOn(bool isOn)
{
    const bool isLit = isOn && _isWorking;
    _bulbImage->sprite = isLit ? _spriteOn : nullptr;
    _bulbImage->color = isLit ? engine::Color::White : engine::Color::Clear;
}
