#pragma once
#include "characters/Char.h"

namespace Vel
{

/// A character who acts on its own.
class NPC : public Char
{
    REFLECT(NPC, Char)
};

} // namespace Vel
