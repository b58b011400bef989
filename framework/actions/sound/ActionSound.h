/*
 * Declares the step that plays, fades or stops a Sound object. The public fields describe the
 * wish, and AssignValues resolves the object into runtimeSound, which the rest relies on.
 * StartsSound divides the four actions into those that begin a sound and those that end one, and
 * Run, Skip and SkippedTime all branch on it.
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

class Sound;

enum class SoundAction
{
    Play,
    FadeIn,
    FadeOut,
    Stop
};
ENUM_NAMES(SoundAction, Play, FadeIn, FadeOut, Stop)

class ActionSound : public Action
{
    REFLECT(ActionSound, Action, soundObject, constantID, parameterID, audioClip, audioClipParameterID, soundAction,
            fadeTime, loop, ignoreIfPlaying, affectChildren, autoEndOtherMusicWhenPlayed)
    STEP(Sound, "Play", "Triggers a Sound object to start playing. Can be used to fade sounds in or out.")

public:
    engine::Ref<Sound> soundObject; ///< the scene's default sound when there is none, but a clip
    int constantID = 0;
    int parameterID = -1;
    engine::Ref<engine::AudioClip> audioClip; ///< in place of that of the sound
    int audioClipParameterID = -1;
    SoundAction soundAction = SoundAction::Play;
    // Only the two fades read this; at 0 or less, FadeIn plays and FadeOut stops without a fade.
    float fadeTime = 0;
    bool loop = false;
    // Leaves a sound that is already playing undisturbed: the step then ends at once, even if it
    // was to wait.
    bool ignoreIfPlaying = false;
    bool affectChildren = false; ///< stops those of its children too
    // Has an effect only if the started sound is itself of the type Music.
    bool autoEndOtherMusicWhenPlayed = true;

    static std::shared_ptr<ActionSound> CreateNew_Play(Sound* sound, engine::AudioClip* newClip, float fadeDuration = 0,
                                                       bool doLoop = false, bool ignoreIfAlreadyPlaying = false,
                                                       bool waitUntilFinish = false);
    static std::shared_ptr<ActionSound> CreateNew_Stop(Sound* sound, float fadeDuration = 0,
                                                       bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    /// What would have ended by itself isn't begun.
    void Skip() override;
    float SkippedTime() const override;

private:
    engine::Ref<Sound> runtimeSound;
    // Kept from one call of Run to the next, and meaningful only while isRunning is set.
    int start = 0; ///< that it waits for

    bool StartsSound() const { return soundAction == SoundAction::Play || soundAction == SoundAction::FadeIn; }
    // Reads runtimeSound unchecked, as do StartSound and StopSound, so callers test it for null
    // first.
    bool IsIgnored() const;
    void StartSound();
    void StopSound();
};

} // namespace Vel
