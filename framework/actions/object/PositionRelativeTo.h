/*
 * Names what a place is counted from: nothing, a camera, player or object, or an added vector.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class PositionRelativeTo
{
    Nothing,
    RelativeToActiveCamera,
    RelativeToPlayer,
    RelativeToSceneObject,
    EnteredValue,
    VectorVariable
};
ENUM_NAMES(PositionRelativeTo, Nothing, RelativeToActiveCamera, RelativeToPlayer, RelativeToSceneObject, EnteredValue,
           VectorVariable)

} // namespace Vel
