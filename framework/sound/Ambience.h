#pragma once
#include "sound/Soundtrack.h"

namespace Vel
{

/// Plays the background sounds of the game.
class Ambience : public Soundtrack
{
    REFLECT(Ambience, Soundtrack)

protected:
    const SoundtrackKind& GetKind() const override;
};

} // namespace Vel
