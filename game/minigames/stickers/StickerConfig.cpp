/*
 * Registers the sticker model and the config that lists such models.
 */
#include "game/minigames/stickers/StickerConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::StickerModel)
REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::StickerConfig)
