#pragma once
#include "engine/reflect/Reflect.h"
#include <vector>

namespace Tinmoor2::MiniGames::MapPuzzle
{

struct MapFragmentSaveModel
{
    REFLECT_VALUE(MapFragmentSaveModel, PlaceIndex, IsPresent, RotationValue, CorrectFragmentIndex, StartFragmentIndex)

    int PlaceIndex = 0;
    bool IsPresent = false;
    float RotationValue = 0;
    int CorrectFragmentIndex = 0;
    int StartFragmentIndex = 0;
};

/// The map as it lies, as saves hold it.
struct MapFragmentsSaveResult
{
    REFLECT_VALUE(MapFragmentsSaveResult, Fragments)

    std::vector<MapFragmentSaveModel> Fragments; ///< in the order of the places
};

} // namespace Tinmoor2::MiniGames::MapPuzzle
