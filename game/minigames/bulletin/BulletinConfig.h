/*
 * Holds the designers' data for the bulletin puzzle: the themes, the look of the tags and the
 * sounds of the moves. A poster compares its own theme with that of its tags to tell whether it is
 * complete.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

enum class BulletinThemeType
{
    Small,
    Medium,
    Large
};
// Lists the same names as the enum, so a new theme goes into both.
ENUM_NAMES(BulletinThemeType, Small, Medium, Large)

struct TagModel
{
    REFLECT_VALUE(TagModel, BulletinThemeType, TagSprite, SelectedScale)

    BulletinBoardPuzzle::BulletinThemeType BulletinThemeType = BulletinBoardPuzzle::BulletinThemeType::Small;
    // What a tag of this theme shows.
    engine::Ref<engine::Sprite> TagSprite;
    float SelectedScale = 1.1f; ///< counts twice
};

class BulletinConfig : public engine::Asset
{
    REFLECT(BulletinConfig, engine::Asset, TagModels, TagPickSound, TagPutSound, TagToStashSound, PosterFallWinSound)

public:
    std::vector<TagModel> TagModels; ///< one for each place of the stash
    engine::Ref<engine::AudioClip> TagPickSound;
    engine::Ref<engine::AudioClip> TagPutSound;
    engine::Ref<engine::AudioClip> TagToStashSound;
    engine::Ref<engine::AudioClip> PosterFallWinSound;
};

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
