#pragma once
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// The remembered state of one object, as one of its recorders wrote it.
struct ScriptData
{
    REFLECT_VALUE(ScriptData, objectID, data)

    int objectID = 0; ///< constant ID of the object
    std::string data; ///< one recorder's serialised record; may be empty
};

} // namespace Vel
