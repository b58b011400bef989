#pragma once
#include "sound/Soundtrack.h"

namespace Vel
{

/// Plays the music of the game.
class Music : public Soundtrack
{
    REFLECT(Music, Soundtrack)

protected:
    const SoundtrackKind& GetKind() const override;
};

} // namespace Vel
