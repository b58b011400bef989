#pragma once
#include "camera/FadeType.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "sound/SoundType.h"

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

namespace Vel
{

enum class GameState;
struct SoundData;

/// A source of sound whose volume follows the player's options and makes way for voices. It can be faded.
class Sound : public engine::Component
{
    REFLECT(Sound, engine::Component, soundType, playWhilePaused, relativeVolume, surviveSceneChange, smoothUpdateSpeed,
            otherVolume)
    REFLECT_OPERATIONS(Interact, TurnOn, TurnOff, Stop, Kill)

public:
    SoundType soundType = SoundType::SFX;
    bool playWhilePaused = false;
    float relativeVolume = 1; ///< among the sounds of its kind
    bool surviveSceneChange = false;
    float smoothUpdateSpeed = 20; ///< at which its volume follows the options; 0 for at once
    float otherVolume = 1;        ///< stands in for the options where they have nothing for its kind

    /// That of its object.
    engine::AudioSource* audioSource() const;

    /// From where it stands.
    void Play();
    void Play(bool loop);
    void Play(engine::AudioClip* clip, bool loop, int timeSamples = 0);
    void PlayAtPoint(bool loop, int samplePoint);
    /// From the beginning, looping as before.
    void Interact();
    void TurnOn();
    void TurnOff() { FadeOut(0.2f); }
    void Stop();
    void Kill() { Stop(); }

    void FadeIn(float newFadeTime, bool loop, int timeSamples = 0);
    void FadeOut(float newFadeTime);
    /// Makes way for another sound of this kind.
    void EndOld(SoundType type, const Sound* ignoreSound);

    void ChangeRelativeVolume(float newRelativeVolume, float changeTime = 0);
    /// In place of what the options say, until they are asked again.
    void SetVolume(float volume);
    /// Asks the options anew.
    void SetMaxVolume();
    void SnapSmoothVolume() { smoothVolume = maxVolume; }

    /// Also while the game or the platform holds it.
    bool IsPlaying() const;
    bool IsPlaying(const engine::AudioClip* clip) const;
    /// The number of what it has begun to play last. Somebody else may let it play other things.
    int GetStart() const { return start; }
    bool IsStillPlaying(int formerStart) const { return start == formerStart && IsPlaying(); }
    bool IsFading() const { return fadeTime > 0; }
    bool IsFadingOut() const { return IsFading() && fadeType == FadeType::fadeOut; }

    /// Once a frame.
    virtual void _Update();
    /// When the scene is left: one that would outlast it and is silent goes.
    void TryDestroy();

    void GetSaveData(SoundData& data) const;
    void LoadData(const SoundData& data);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnApplicationPause(bool isPaused) override { applicationIsPaused = isPaused; }

    void OnInitialiseScene();
    bool GameIsPaused() const { return gameIsPaused; }

private:
    mutable engine::Ref<engine::AudioSource> _audioSource;
    int start = 0;
    float maxVolume = 1;    ///< where the volume is going
    float smoothVolume = 1; ///< where it is
    float fadeTime = 0;     ///< what is left of it
    float originalFadeTime = 0;
    FadeType fadeType = FadeType::fadeIn;
    float originalRelativeVolume = 0;
    float targetRelativeVolume = 0;
    float relativeChangeTime = 0; ///< what is left of it
    float originalRelativeChangeTime = 0;
    bool applicationIsPaused = false;
    bool gameIsPaused = false;

    void UpdateFade(engine::AudioSource& source, float frameTime);
    float GetFadedVolume() const;
    float GetFadedPart() const; ///< of the full volume
    void MakeWayForSpeech();
    void SetSmoothVolume();
    void RemoveDuplicates();
    void GoOnFrom(const Sound& former);
    bool IsPartOfPlayer() const;
    void OnChangeVolume(SoundType type, float volume);
    void OnEnterGameState(GameState state);
};

} // namespace Vel
