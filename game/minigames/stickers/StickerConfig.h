/*
 * Describes the stickers of the puzzle: their types, the formulas they belong to and the asset
 * with the models and sounds. A model ties a picture to a type and a formula, and its position in
 * the config ties it to a place in the stash.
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

namespace Tinmoor2::MiniGames::StickersPuzzle
{

/// Saves hold the numbers.
enum class StickerType
{
    Heart,
    Zebra,
    Lightning,
    Piano,
    Tree,
    BrokenHeart,
    Ball,
    Horse,
    Cucumber,
    Time,
    Mirror,
    SeedTree,
    Needle,
    DiscoBall,
    // Add new types after this one. One put in higher up would move the numbers below it, and a
    // saved 5 would no longer mean BrokenHeart.
    Cactus
};
ENUM_NAMES(StickerType, Heart, Zebra, Lightning, Piano, Tree, BrokenHeart, Ball, Horse, Cucumber, Time, Mirror,
           SeedTree, Needle, DiscoBall, Cactus)

/// A formula, named after what comes out.
enum class FormulaResultType
{
    BrockenHeart,
    Zebra,
    Cactus,
    Tree,
    // These numbers do not match those of StickerType: Cactus is 2 here and 14 there. Never cast
    // one to the other.
    DiscoBall
};
// Repeats the enumerators in their order and has to change along with them.
ENUM_NAMES(FormulaResultType, BrockenHeart, Zebra, Cactus, Tree, DiscoBall)

struct StickerModel
{
    REFLECT_VALUE(StickerModel, StickerType, FormulaResultType, StickerSprite, IsFormulaResult, SelectedScale, IsAbsent)

    StickersPuzzle::StickerType StickerType = StickersPuzzle::StickerType::Heart;
    /// The formula to which it belongs.
    StickersPuzzle::FormulaResultType FormulaResultType = StickersPuzzle::FormulaResultType::BrockenHeart;
    engine::Ref<engine::Sprite> StickerSprite;
    // True for the sticker that belongs in the last place of its formula;
    // Formula::IsCorrectlyAssembled demands it there.
    bool IsFormulaResult = false;
    float SelectedScale = 1.1f; ///< a factor
    // StashPage shows such a sticker once its index is among the added ones.
    bool IsAbsent = false;      ///< until the player finds it
};

class StickerConfig : public engine::Asset
{
    REFLECT(StickerConfig, engine::Asset, StickerModels, StickerPickSound, StickerPutSound, WinSound)

public:
    // The index is also what addedStickers and AddAbsentSticker refer to, so moving a model
    // changes which sticker they mean.
    std::vector<StickerModel> StickerModels; ///< in the order of the stash
    engine::Ref<engine::AudioClip> StickerPickSound;
    engine::Ref<engine::AudioClip> StickerPutSound;
    engine::Ref<engine::AudioClip> WinSound;
};

} // namespace Tinmoor2::MiniGames::StickersPuzzle
