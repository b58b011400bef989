/*
 * Describes the table from which a glasses game starts. The asset holds a list of stands, and a
 * stand holds its glasses in order, so a glass is found by its stand and then by its place from
 * the bottom. It is plain data, with reflection macros that name the fields.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

enum class GlassMaterialType
{
    // The default of a new GlassModel, so a glass whose material was not set can be told from a
    // real one.
    None,
    StoneGlass,
    WoodenGlass
};
ENUM_NAMES(GlassMaterialType, None, StoneGlass, WoodenGlass)

/// From small to large.
enum class GlassSizeType
{
    Top,
    Middle,
    Bottom
};
ENUM_NAMES(GlassSizeType, Top, Middle, Bottom)

struct GlassModel
{
    REFLECT_VALUE(GlassModel, glassMaterialType, glassSizeType, GlassSprite, SelectedYPositionShift)

    GlassMaterialType glassMaterialType = GlassMaterialType::None;
    GlassSizeType glassSizeType = GlassSizeType::Top;
    engine::Ref<engine::Sprite> GlassSprite;
    float SelectedYPositionShift = 0; ///< how far it rises when it is lifted
};

struct GlassesStandModel
{
    REFLECT_VALUE(GlassesStandModel, GlassesModels)

    std::vector<GlassModel> GlassesModels; ///< from the bottom up
};

class GlassesStartConfig : public engine::Asset
{
    REFLECT(GlassesStartConfig, engine::Asset, GlassesStandModels)

public:
    std::vector<GlassesStandModel> GlassesStandModels; ///< one for each stand
};

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
