#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

class FootstepSounds;

struct FootstepSoundData : RememberData
{
    REFLECT_RECORD(FootstepSoundData, RememberData, walkSounds, runSounds, surfaceID)

    // Of older saves
    std::string walkSounds;
    std::string runSounds;

    int surfaceID = 0; ///< -1 for none
};

/// Records on which ground a character walks.
class RememberFootstepSounds : public Recorder<FootstepSoundData>
{
    REFLECT(RememberFootstepSounds, Remember, footstepSounds)

public:
    engine::Ref<FootstepSounds> footstepSounds; ///< the object's when none is set

protected:
    bool Fill(FootstepSoundData& data) override;
    void Apply(const FootstepSoundData& data) override;
};

} // namespace Vel
