/*
 * Registers the tag model and the bulletin config with the reflection system.
 */
#include "game/minigames/bulletin/BulletinConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::TagModel)
REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::BulletinConfig)
