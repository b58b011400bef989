/*
 * Holds the data of the flag puzzle: the look of the flags, the presets that hang some of them on
 * the rope, and the sounds. Presets point at models by index. The comparisons in FlagModel decide
 * which flags may be neighbours and which stash place a flag returns to.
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

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

enum class FlagColor
{
    Red,
    Yellow,
    Green,
    Blue
};
ENUM_NAMES(FlagColor, Red, Yellow, Green, Blue)

enum class FlagForm
{
    Rectangle,
    Triangle,
    Oval,
    SwallowTail
};
ENUM_NAMES(FlagForm, Rectangle, Triangle, Oval, SwallowTail)

struct FlagModel
{
    REFLECT_VALUE(FlagModel, FlagForm, FlagColor, FlagSprite, SelectedScale)

    FlagsPuzzle::FlagForm FlagForm = FlagsPuzzle::FlagForm::Rectangle;
    FlagsPuzzle::FlagColor FlagColor = FlagsPuzzle::FlagColor::Red;
    engine::Ref<engine::Sprite> FlagSprite;
    float SelectedScale = 1.1f; ///< counts twice

    // A Red Triangle goes with a Red Oval and with a Blue Triangle, but not with a Blue Oval.
    // Sprite and scale don't count, so the stash treats two flags of one form and colour as
    // interchangeable.
    bool LooksLike(const FlagModel& other) const { return FlagForm == other.FlagForm && FlagColor == other.FlagColor; }
    /// Whether the two may hang side by side.
    bool GoesWith(const FlagModel& other) const { return FlagForm == other.FlagForm || FlagColor == other.FlagColor; }
};

// Both indexes count from 0: {2, 5} hangs the flag that looks like FlagModels[5] on the third
// place of the rope.
struct PresetModel
{
    REFLECT_VALUE(PresetModel, ropePlaceIndex, flagModelIndex)

    int ropePlaceIndex = 0;
    int flagModelIndex = 0;
};

/// Flags that hang on the rope at the start.
struct RopePreset
{
    REFLECT_VALUE(RopePreset, PresetModels)

    std::vector<PresetModel> PresetModels;
};

class FlagConfig : public engine::Asset
{
    REFLECT(FlagConfig, engine::Asset, FlagModels, RopePresets, FlagPickSound, FlagPutSound, FlagToStashSound, WinSound)

public:
    std::vector<FlagModel> FlagModels;   ///< one for each place of the stash
    std::vector<RopePreset> RopePresets; ///< one is drawn each time
    engine::Ref<engine::AudioClip> FlagPickSound;
    engine::Ref<engine::AudioClip> FlagPutSound;
    engine::Ref<engine::AudioClip> FlagToStashSound;
    engine::Ref<engine::AudioClip> WinSound;
};

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
