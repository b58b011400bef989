#pragma once
#include "speech/Sound.h"

namespace Vel
{

/// Plays tracks one after another.
class Soundtrack : public Sound
{
    REFLECT(Soundtrack, Sound)
};

} // namespace Vel
