#pragma once
#include "persistence/SoundData.h"
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Sound;

/// Records what a sound plays, and how loud.
class RememberSound : public Recorder<SoundData>
{
    REFLECT(RememberSound, Remember, saveClip, soundToSave)

public:
    bool saveClip = true;           ///< also which clip it has
    engine::Ref<Sound> soundToSave; ///< the object's when none is set

protected:
    bool Fill(SoundData& data) override;
    void Apply(const SoundData& data) override;
};

} // namespace Vel
