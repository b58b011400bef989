#pragma once
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// One of the languages that the player can choose; the first is the one that the game was written in.
struct Language
{
    REFLECT_VALUE(Language, name, isRightToLeft)

    std::string name;
    bool isRightToLeft = false;
};

} // namespace Vel
