#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/Reflect.h"
#include "speech/RichTextTag.h"
#include "speech/SpeechChoices.h"
#include "speech/SpeechGap.h"
#include "speech/SpeechLog.h"
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
class Sprite;
class TextAsset;
class Texture;
} // namespace engine

namespace Vel
{

class Char;
class EventManager;
class Menu;
class SpeechManager;
struct SpeechLine;

/// How far the script that said a line is with it.
enum class ContinueState
{
    None,
    Pending, ///< the script may go on while the line stays
    Continued
};

/// One line while it is being said. `Dialog` makes it, drives it frame by frame, and lets it go when it has ended.
///
/// Positions in its text count characters.
class Speech : public engine::Object
{
    REFLECT(Speech, engine::Object)

public:
    SpeechLog log;
    std::string displayText;   ///< what shows now
    engine::Ref<Char> speaker; ///< none for narration
    bool isBackground = false; ///< the game goes on meanwhile
    bool isAlive = false;
    bool hasAudio = false;
    bool noAnimation = false;
    ContinueState continueState = ContinueState::None;

    Speech() = default;
    Speech(Char* speaker, const std::string& message, int lineID, bool isBackground, bool noAnimation,
           bool preventSkipping = false, engine::AudioClip* audioOverride = nullptr,
           engine::TextAsset* lipsyncOverride = nullptr);
    /// Only to be shown, without its tokens.
    explicit Speech(const std::string& message);
    /// Tells of a line that the player never sees, because its script is skipped.
    static void CreateSkippedSpeech(Char* speaker, const std::string& message, int lineID);

    // Called by `Dialog` once a frame
    void UpdateInput();
    void UpdateDisplay();

    /// A line that is held doesn't end. Unless forced, what is left of its waits and events still comes.
    void EndMessage(bool forceOff);
    void EndSpeechAudio();
    /// When somebody else speaks aloud.
    void EndBackgroundSpeechAudio(const Char* newSpeaker);
    void UpdateVolume();

    // --- What it says ---

    const std::string& FullText() const { return log.fullText; }
    const std::string& OriginalText() const { return originalText; }
    const std::string& SpeakerName() const { return log.speakerName; }
    int LineID() const { return log.lineID; }
    /// None for a line without an ID.
    const Vel::SpeechLine* SpeechLine() const;
    /// Begins anew with another text, unless it is empty.
    void ReplaceDisplayText(const std::string& text, bool resetScrollAmount = true);
    std::string ToString() const;

    // --- How far it is ---

    int CurrentCharIndex() const { return currentCharIndex; }
    void SetCharIndex(int index);
    bool HasPassedIndex(int index) const;
    bool CanScroll() const;
    bool IsScrolling() const { return CanScroll() && scrollAmount < 1; }
    bool IsPaused() const { return pauseGap; }
    bool IsPlayingAudio() const;
    bool IsAnimating() const;
    float TimeRemaining() const { return endTime; }
    void SetTimeRemaining(float seconds) { endTime = seconds; }

    // --- Who says it ---

    Char* GetSpeakingCharacter() const { return speaker; }
    /// Empty for narration.
    std::string GetSpeaker(int language) const;
    engine::Color GetColour() const;
    engine::Texture* GetPortrait() const;
    engine::Sprite* GetPortraitSprite() const;

    // --- Who shows it ---

    bool MenuCanShow(const Menu* menu) const;
    /// The characters are names, separated by ";".
    bool HasConditions(SpeechMenuLimit limit, SpeechMenuType type, const std::string& limitToCharacters,
                       SpeechProximityLimit proximityLimit = SpeechProximityLimit::NoLimit,
                       float proximityDistance = 0) const;

private:
    bool PlayerCanAnswer() const;

    std::string originalText;
    std::string realName;      ///< what "[speaker]" stands for
    std::u32string characters; ///< of the whole text
    bool preventSkipping = false;
    bool isSkippable = false;
    bool holdForever = false;
    engine::Ref<engine::AudioSource> audioSource; ///< of the voice

    // Seconds that are left
    float endTime = 0;
    float minDisplayTime = 0;
    float minSkipTime = 0;
    float continueTime = 0; ///< of a text that doesn't scroll

    float scrollAmount = 0; ///< from 0 to 1
    int currentCharIndex = 0;
    int continueIndex = -1;

    std::vector<SpeechGap> speechGaps;
    int gapIndex = -1;     ///< of the next one
    bool pauseGap = false; ///< waits at it
    bool pauseIsIndefinite = false;
    float pauseEndTime = 0;

    std::vector<RichTextTagInstance> richTextTagInstances;

    Speech(Char* speaker, const std::string& message);

    static const SpeechManager& Settings();
    bool IsDisplayedForever() const;
    void SetSpeaker(Char* newSpeaker);
    void AssignAudioClip(engine::AudioClip* clip);
    void InitSpeech(const std::string& message, bool resetScrollAmount);
    float FindDisplayTime() const;
    void StartLipSync(engine::TextAsset* lipsyncOverride);
    void StopTalking();
    void AllowToContinue();
    void Announce(void (*call)(Speech*, Char*, const std::string&, int));

    // --- SpeechText.cpp ---

    static std::u32string ToCharacters(std::string_view text);
    static std::string ToText(std::u32string_view text);
    static int GetLengthWithoutRichText(std::string text);
    std::string DetermineGaps(const std::string& text);
    std::string DetermineRichTextTags(const std::string& text);
    void ShiftLaterPlaces(int index, int length);
    /// What shows when the text has scrolled to this character.
    std::string GetTextPortion(int index) const;

    // --- SpeechDisplay.cpp ---

    const SpeechGap* CurrentGap() const;
    void ShowToGap();
    bool Scroll();
    void StopScrolling();
    void SetPauseGap();
    void EndPause();
    void EndWhenTimeIsUp();

    // --- SpeechSkipping.cpp ---

    bool SkipSpeechInput() const;
    bool CanBeSkipped() const;
    void ExtendTime();
    void CompleteText();
    void SkipScrolling();
};

} // namespace Vel
