/*
 * Stores which piece a part shows, along with its sprite.
 */
#include "game/minigames/picture/PicturePart.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PicturePuzzle::PicturePart)

namespace Tinmoor2::MiniGames::PicturePuzzle
{

// Changes number and sprite together, so what the win check reads matches what the player sees.
void PicturePart::Setup(int partIndex, engine::Sprite* sprite)
{
    _partIndex = partIndex;
    _innerImage->sprite = sprite;
}

engine::Sprite* PicturePart::GetSprite() const
{
    return _innerImage->sprite;
}

} // namespace Tinmoor2::MiniGames::PicturePuzzle
