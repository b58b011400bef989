/*
 * Tells apart the moments before, after and on failure of a file access.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class FileAccessState
{
    Before,
    After,
    Fail
};
ENUM_NAMES(FileAccessState, Before, After, Fail)

} // namespace Vel
