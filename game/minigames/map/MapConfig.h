#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::MapPuzzle
{

/// One piece of the map. Rotations are in degrees.
struct MapFragmentModel
{
    REFLECT_VALUE(MapFragmentModel, FragmentsSprite, CorrectFragmentIndex, StartFragmentIndex, CorrectFragmentRotation,
                  StartFragmentRotation, RotationDuration, RotationStep, IsInitiallyPresent)

    engine::Ref<engine::Sprite> FragmentsSprite;
    int CorrectFragmentIndex = 0; ///< the place where it belongs, by which it is known too
    int StartFragmentIndex = 0;
    float CorrectFragmentRotation = 0; ///< clockwise
    float StartFragmentRotation = 0;   ///< anticlockwise
    float RotationDuration = 0.5f;     ///< seconds
    float RotationStep = 90;           ///< anticlockwise
    bool IsInitiallyPresent = true;
};

class MapConfig : public engine::Asset
{
    REFLECT(MapConfig, engine::Asset, FragmentsSwapSound, FragmentRotateSound, AddFragmentSound, MapFragmentModels)

public:
    engine::Ref<engine::AudioClip> FragmentsSwapSound;
    engine::Ref<engine::AudioClip> FragmentRotateSound;
    engine::Ref<engine::AudioClip> AddFragmentSound;
    std::vector<MapFragmentModel> MapFragmentModels;
};

} // namespace Tinmoor2::MiniGames::MapPuzzle
