#pragma once
#include "characters/animation/LipSyncShape.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "speech/SpeechChoices.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
class TextAsset;
} // namespace engine

namespace Vel
{

class Char;
class Menu;
class Sound;
class Speech;
enum class SoundType;

/// Says every line of the scene, of characters and of the narrator: starts it, drives it, and ends it.
/// A speaker says one line at a time, and so does the narrator.
class Dialog : public engine::Component
{
    REFLECT(Dialog, engine::Component, narratorSound, conversationDelay, richTextTags, speechEventTokenKeys)

public:
    engine::Ref<Sound> narratorSound; ///< made when it is first needed, unless there is one
    float conversationDelay = 0.3f;   ///< seconds between the choice of an option and what follows
    /// Those that text which appears letter by letter keeps; one that ends in "=" takes a parameter.
    std::vector<std::string> richTextTags = {"s", "u", "sub", "sup", "link=", "b", "i", "size=", "color="};

    void OnInitialiseScene() { KillDialog(true, true); }
    // Called by the frame driver
    void _Update();
    void _LateUpdate();

    // --- Saying lines. Without a speaker it is narration; none when the line may not be said again. ---

    /// In the background whenever no script holds the game up.
    std::shared_ptr<Speech> StartDialog(Char* speaker, const std::string& text, bool isBackground = false,
                                        int lineID = -1, bool noAnimation = false, bool preventSkipping = false,
                                        engine::AudioClip* audioOverride = nullptr,
                                        engine::TextAsset* lipsyncOverride = nullptr);
    /// A gathered line, untranslated.
    std::shared_ptr<Speech> StartDialog(Char* speaker, int lineID, bool isBackground = false, bool noAnimation = false);

    /// Ends every line of this kind.
    void KillDialog(bool stopCharacter, bool forceMenusOff, SpeechMenuLimit limit = SpeechMenuLimit::All,
                    SpeechMenuType type = SpeechMenuType::All, const std::string& limitToCharacters = {});
    void KillDialog(const Speech* speech);
    void EndSpeechByCharacter(const Char* character);
    void EndSpeech(int index, bool stopCharacter);
    /// Others that talk in the background fall silent; their subtitles stay.
    void EndBackgroundSpeechAudio(const Speech& speech);

    // --- What is being said ---

    /// In the order in which they began.
    const std::vector<std::shared_ptr<Speech>>& SpeechList() const { return speechList; }
    /// The newest one, or the newest that the menu may show; none when there is none.
    std::shared_ptr<Speech> GetLatestSpeech(const Menu* menu = nullptr) const;
    std::shared_ptr<Speech> GetLiveSpeechWithID(int lineID) const;
    bool IsAnySpeechPlaying(bool ignoreBackgroundSpeech = false) const;
    bool CharacterIsSpeaking(const Char* character) const;
    bool NarrationIsPlaying() const { return CharacterIsSpeaking(nullptr); }
    bool LineIsPlaying(int lineID) const { return GetLiveSpeechWithID(lineID) != nullptr; }
    Char* GetSpeakingCharacter() const;
    /// The name; empty for narration.
    std::string GetSpeaker(int language) const;
    bool FoundAudio() const;
    /// That the player can hear.
    bool AudioIsPlaying() const;

    // --- DialogAudio.cpp ---

    engine::AudioSource* GetNarratorAudioSource();
    /// That of text which appears letter by letter.
    virtual void PlayScrollAudio(Char* speaker);
    /// How a mouth moves with the line, from now on.
    virtual std::vector<LipSyncShape> GenerateLipSyncShapes(LipSyncMode mode, int lineID, Char* speaker,
                                                            const std::string& language, const std::string& message,
                                                            engine::TextAsset* lipsyncOverride,
                                                            engine::AudioClip* audioClip);

    /// Tokens of the game's own, written "[key:value]" in a line.
    const std::vector<std::string>& SpeechEventTokenKeys() const { return speechEventTokenKeys; }
    void SetSpeechEventTokenKeys(std::vector<std::string> keys) { speechEventTokenKeys = std::move(keys); }

protected:
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    std::vector<std::shared_ptr<Speech>> speechList;
    engine::Ref<engine::AudioSource> defaultAudioSource;
    engine::Ref<engine::AudioSource> narratorAudioSource;
    std::vector<std::string> speechEventTokenKeys;

    std::shared_ptr<Speech> Begin(std::shared_ptr<Speech> speech);
    template <class Condition>
    bool EndAll(Condition condition, bool stopCharacter);
    void EndSpeechOf(const Char* speaker);
    static void UpdateVolumes();
    void OnChangeVolume(SoundType type, float volume);
};

} // namespace Vel
