#pragma once
#include "scripting/Action.h"

namespace engine
{
class AudioClip;
class AudioSource;
class Transform;
} // namespace engine

namespace Vel
{

/// Plays a sound once, over everything else.
class ActionSoundShot : public Action
{
    REFLECT(ActionSoundShot, Action, origin, constantID, parameterID, playFromDefaultSound, audioSource,
            audioSourceConstantID, audioSourceParameterID, audioClip, audioClipParameterID)
    STEP(Sound, "Play one-shot", "Plays a sound once.")

public:
    engine::Ref<engine::Transform> origin; ///< from where it sounds when there is no source; else from the camera
    int constantID = 0;
    int parameterID = -1;
    bool playFromDefaultSound = false; ///< on the source of the scene's default sound
    engine::Ref<engine::AudioSource> audioSource;
    int audioSourceConstantID = 0;
    int audioSourceParameterID = -1;
    engine::Ref<engine::AudioClip> audioClip;
    int audioClipParameterID = -1;

    static std::shared_ptr<ActionSoundShot> CreateNew(engine::AudioClip* clip, engine::Transform* origin = nullptr,
                                                      bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    float SkippedTime() const override;

private:
    engine::Ref<engine::Transform> runtimeOrigin;
    engine::Ref<engine::AudioSource> runtimeAudioSource;

    bool PlayFromDefaultSound() const;
};

} // namespace Vel
