#pragma once
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// What every recorder's record begins with.
struct RememberData
{
    REFLECT_VALUE(RememberData, objectID, savePrevented)

    int objectID = 0;           ///< constant ID of the recorder that wrote it
    bool savePrevented = false; ///< the record restores nothing
};

} // namespace Vel
