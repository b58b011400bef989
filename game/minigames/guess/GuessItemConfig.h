/*
 * Holds the starting content of both rows of the guessing game: the type of an item, its look when
 * picked or not, and how much it grows.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::GuessPuzzle
{

enum class GuessItemType
{
    Yellow,
    Pistachio,
    Cherry,
    Chocolate,
    White
};
ENUM_NAMES(GuessItemType, Yellow, Pistachio, Cherry, Chocolate, White)

struct GuessItemModel
{
    REFLECT_VALUE(GuessItemModel, GuessItemType, GuessItemHolderSprite, GuessItemSelectedSprite, SelectedScale)

    GuessPuzzle::GuessItemType GuessItemType = GuessPuzzle::GuessItemType::Yellow;
    engine::Ref<engine::Sprite> GuessItemHolderSprite;
    engine::Ref<engine::Sprite> GuessItemSelectedSprite;
    // A factor on the item's scale: 1.1 makes it a tenth larger while it is selected.
    float SelectedScale = 1.1f;
};

class GuessItemConfig : public engine::Asset
{
    REFLECT(GuessItemConfig, engine::Asset, GuessItemModels, ReferenceItemModels)

public:
    std::vector<GuessItemModel> GuessItemModels;     ///< the player's row
    // The player can do no more than exchange items, so a full score needs the same types in the
    // same numbers in both lists.
    std::vector<GuessItemModel> ReferenceItemModels; ///< the secret row, before it is shuffled
};

} // namespace Tinmoor2::MiniGames::GuessPuzzle
