/*
 * Registers the picture's data types with the engine's reflection.
 */
#include "game/minigames/picture/PictureSet.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PicturePuzzle::PicturePartModel)
REGISTER_TYPE(Tinmoor2::MiniGames::PicturePuzzle::PictureSet)
