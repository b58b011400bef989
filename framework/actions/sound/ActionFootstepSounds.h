/*
 * Declares the step that changes the surface whose sounds a FootstepSounds component uses. The
 * public fields hold what was set up, each with an ID for a parameter that may replace it.
 * AssignValues turns them into the private runtime references, and those are what Run works on.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace engine
{
class AudioClip;
}

namespace Vel
{

class FootstepSounds;
class Surface;

enum class FootstepSoundType
{
    Walk,
    Run
};
ENUM_NAMES(FootstepSoundType, Walk, Run)

class ActionFootstepSounds : public Action
{
    REFLECT(ActionFootstepSounds, Action, footstepSounds, constantID, parameterID, isPlayer, playerID,
            playerParameterID, surfaceID, surfaceIDParameterID, footstepSoundType, newSounds)
    STEP(Sound, "Change footsteps", "Changes the sounds used by a FootstepSounds component.")

public:
    engine::Ref<FootstepSounds> footstepSounds;
    int constantID = 0;
    int parameterID = -1;
    // Decides where the component comes from: if set, footstepSounds and its two IDs are passed
    // over in favour of the player's.
    bool isPlayer = false; ///< those of a player
    int playerID = -1;     ///< -1 for the active one
    int playerParameterID = -1;
    // Has no runtime twin: the parameter is bound straight into this field.
    int surfaceID = 0;
    int surfaceIDParameterID = -1;

    // From before there were surfaces; kept so that older data can be read
    FootstepSoundType footstepSoundType = FootstepSoundType::Walk;
    std::vector<engine::Ref<engine::AudioClip>> newSounds;

    static std::shared_ptr<ActionFootstepSounds> CreateNew(FootstepSounds* footstepSounds, int surfaceID);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<FootstepSounds> runtimeFootstepSounds;
    // Looked up from surfaceID in AssignValues; Run only warns when it is null.
    engine::Ref<Surface> runtimeSurface;
};

} // namespace Vel
