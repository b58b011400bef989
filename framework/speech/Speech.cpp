/*
 * Carries one line of dialogue from its start to its end, and decides which menus may show it. The
 * main constructor settles the speaker, then the voice, then the text through InitSpeech, then the
 * lip sync, and announces the line last; later steps read what earlier ones set, so the order
 * matters. ReplaceDisplayText runs InitSpeech again for a new text on the same line. EndMessage
 * stops the voice and either moves on to the next gap or lets the line die, after which
 * MenuCanShow refuses it.
 */
#include "speech/Speech.h"
#include "camera/MainCamera.h"
#include "characters/Char.h"
#include "characters/Player.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/resources/TextAsset.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIconBase.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "persistence/Options.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"
#include <algorithm>

REGISTER_TYPE(Vel::Speech)

namespace Vel
{

/// `Dialog` starts no line without them.
const SpeechManager& Speech::Settings()
{
    return *KickStarter::speechManager();
}

// --- A new line ---

Speech::Speech(Char* newSpeaker, const std::string& message, int lineID, bool isBackground, bool noAnimation,
               bool preventSkipping, engine::AudioClip* audioOverride, engine::TextAsset* lipsyncOverride)
    : isBackground(isBackground), preventSkipping(preventSkipping)
{
    // Set ahead of the other steps, because AssignAudioClip quotes the text in a warning before
    // InitSpeech has processed it.
    log.lineID = lineID;
    log.fullText = message;
    RuntimeLanguages* languages = KickStarter::runtimeLanguages();

    SetSpeaker(newSpeaker);
    if (speaker)
    {
        // The parameter hides the field of the same name, hence the explicit this. Narration
        // leaves the field at its default.
        this->noAnimation = noAnimation;
        if (Settings().resetExpressionsEachLine) speaker->ClearExpression();
    }
    if (CanScroll() && Settings().textScrollSpeed <= 0)
        VelDebug::LogWarning("Text Scroll Speed must be greater than zero - please amend your Speech Manager");

    engine::AudioClip* clip = audioOverride;
    // A given clip wins over the search. A line without an ID has nothing to be searched by.
    if (!clip && lineID >= 0 && !log.speakerName.empty() && Settings().searchAudioFiles)
        clip = languages->GetSpeechAudioClip(lineID, speaker);
    AssignAudioClip(clip);

    // Has to follow the clip, since hasAudio changes how long the line is displayed.
    InitSpeech(message, true);
    if (speaker && !noAnimation) StartLipSync(lipsyncOverride);

    Announce(&EventManager::Call_OnStartSpeech);
    if (CanScroll()) Announce(&EventManager::Call_OnStartSpeechScroll);
}

// Works out the text to display and nothing else: no speaker, no voice and no events.
Speech::Speech(const std::string& message)
{
    displayText = DetermineRichTextTags(DetermineGaps(message));
}

Speech::Speech(Char* newSpeaker, const std::string& message)
{
    SetSpeaker(newSpeaker);
    log.textWithRichTextTags = DetermineGaps(message);
    log.fullText = DetermineRichTextTags(log.textWithRichTextTags);
    displayText = log.fullText;
}

// The speech lives only for this call, so listeners must not keep the pointer.
void Speech::CreateSkippedSpeech(Char* speaker, const std::string& message, int lineID)
{
    Speech speech(speaker, message);
    speech.log.lineID = lineID;
    EventManager::Call_OnSkipSpeech(&speech, false);
}

// Sets two names: speakerName for the log and realName for the text. An active player called Anna
// is logged as "Player" unless real names are wanted, while realName stays "Anna". A hotspot name,
// where there is one, replaces both.
void Speech::SetSpeaker(Char* newSpeaker)
{
    speaker = newSpeaker;
    realName = log.speakerName = speaker ? speaker->GetName() : "Narrator";
    if (!speaker) return;

    if (speaker->IsActivePlayer() && !Settings().usePlayerRealName) log.speakerName = "Player";
    const Hotspot* hotspot = speaker->GetComponent<Hotspot>();
    if (hotspot && !hotspot->hotspotName.empty()) realName = log.speakerName = hotspot->hotspotName;
}

// Sets hasAudio only once a playable clip has found a source. In any other case the line goes on
// as a silent one and is timed by its text.
void Speech::AssignAudioClip(engine::AudioClip* clip)
{
    if (!clip || !clip->CanBePlayed()) return;

    if (speaker)
    {
        audioSource = speaker->speechAudioSource;
        speaker->SetSpeechVolume(Options::GetSpeechVolume());
        if (!audioSource) VelDebug::LogWarning(speaker->GetName() + " has no audio source component!", speaker);
    }
    else
    {
        Dialog* dialog = KickStarter::dialog();
        audioSource = dialog ? dialog->GetNarratorAudioSource() : nullptr;
        if (!audioSource)
        {
            VelDebug::LogWarning("Cannot play audio for speech line '" + log.fullText +
                                 "' as there is no AudioSource - assign a new 'Default Sound' in the Scene Manager.");
        }
    }
    if (!audioSource) return;

    audioSource->SetClip(clip);
    audioSource->loop = false;
    audioSource->Play();
    hasAudio = true;
}

// Prepares the text and its timing, both for a new line and for a replaced text. Without
// resetScrollAmount the scrolling keeps the progress it had.
void Speech::InitSpeech(const std::string& message, bool resetScrollAmount)
{
    continueTime = 0;
    holdForever = false;
    if (resetScrollAmount) scrollAmount = 0;
    currentCharIndex = 0;
    pauseGap = false;
    pauseIsIndefinite = false;
    pauseEndTime = 0;

    // Keeps the first message through later replacements, before "[speaker]" is filled in.
    if (originalText.empty()) originalText = message;
    log.textWithRichTextTags = DetermineGaps(engine::ReplaceAll(message, "[speaker]", realName));
    log.fullText = DetermineRichTextTags(log.textWithRichTextTags);
    characters = ToCharacters(log.fullText);
    gapIndex = speechGaps.empty() ? -1 : 0;

    // Reads the processed text and its gaps, so it can't move above them.
    endTime = FindDisplayTime();
    if (CanScroll()) displayText = " ";
    else
    {
        if (continueIndex >= 1)
            continueTime = endTime * static_cast<float>(continueIndex) / static_cast<float>(characters.size());
        // Without scrolling, the text up to the first gap appears at once: a gap at character 12
        // leaves the first 12 characters.
        displayText = speechGaps.empty()
                          ? log.fullText
                          : ToText(std::u32string_view(characters).substr(0, speechGaps.front().characterIndex));
    }

    isAlive = true;
    isSkippable = true;
    minSkipTime = Settings().skipThresholdTime;
    minDisplayTime = std::max(Settings().minimumDisplayTime, 0.0f);
    // A foreground line that stays on screen forever keeps its times even with a voice; a
    // background line follows its voice regardless.
    if (hasAudio && Settings().syncSubtitlesToAudio && (isBackground || !IsDisplayedForever()))
    {
        // Its time only begins when the voice has ended.
        minDisplayTime = 0;
        endTime = 0.1f;
    }
}

// A voiced line, or a scrolling one whose length isn't to count, is timed as five characters. At a
// factor of 0.1 that gives 0.5, while 40 silent characters without gaps give 4. The result never
// falls below 0.1.
float Speech::FindDisplayTime() const
{
    constexpr float shortest = 0.1f;
    constexpr float charactersAfterScrolling = 5;

    float length = charactersAfterScrolling;
    if (!hasAudio && (!CanScroll() || Settings().scrollingTextFactorsLength))
    {
        length = static_cast<float>(GetLengthWithoutRichText(log.fullText));
        for (const SpeechGap& gap : speechGaps)
            length -= std::max(gap.waitTime, 0.0f);
        if (length < 0) length = shortest;
    }
    return std::max(length * Settings().screenTimeFactor, shortest);
}

// Needs a speaker, which the constructor checks before the call.
void Speech::StartLipSync(engine::TextAsset* lipsyncOverride)
{
    const LipSyncMode mode = Settings().lipSyncMode;
    Dialog* dialog = KickStarter::dialog();
    // Ends any lip sync left on the speaker, so that it doesn't run on into a line that has none.
    if (!dialog || mode == LipSyncMode::Off || mode == LipSyncMode::Custom) return speaker->EndLipSync();

    speaker->StartLipSync(dialog->GenerateLipSyncShapes(mode, log.lineID, speaker, Options::GetVoiceLanguageName(),
                                                        log.fullText, lipsyncOverride,
                                                        audioSource ? audioSource->GetClip() : nullptr));
}

// An empty text is ignored. The voice and the lip sync carry on unchanged, as only the text is
// prepared again.
void Speech::ReplaceDisplayText(const std::string& text, bool resetScrollAmount)
{
    if (!text.empty()) InitSpeech(text, resetScrollAmount);
}

// --- Its end ---

void Speech::EndMessage(bool forceOff)
{
    // A held line isn't ended: it stays alive, the script is allowed to go on, and at most the
    // talking animation stops.
    if (holdForever)
    {
        AllowToContinue();
        if (!Settings().playAnimationForever) StopTalking();
        return;
    }

    endTime = 0;
    isSkippable = false;
    if (speaker) speaker->StopSpeaking();
    EndSpeechAudio();
    // At a gap the line stays alive and gapIndex moves to the next one. With forceOff it ends
    // whatever gaps remain.
    if (!forceOff && CurrentGap())
    {
        ++gapIndex;
        return;
    }
    isAlive = false;
    KickStarter::stateHandler()->UpdateAllMaxVolumes();
}

// Setting noAnimation also makes IsAnimating false for the rest of the line.
void Speech::StopTalking()
{
    if (!speaker || !speaker->isTalking()) return;

    speaker->StopSpeaking();
    noAnimation = true;
}

void Speech::AllowToContinue()
{
    // Only the first call has an effect, so a line that is already Continued is never set back to
    // Pending.
    if (continueState == ContinueState::None) continueState = ContinueState::Pending;
}

void Speech::EndSpeechAudio()
{
    if (audioSource) audioSource->Stop();
}

// A speaker has one speech source for all lines. If the new line is by the same speaker it uses
// that source too, so stopping it here could cut off the new voice.
void Speech::EndBackgroundSpeechAudio(const Char* newSpeaker)
{
    if (isBackground && hasAudio && speaker && speaker != newSpeaker && speaker->speechAudioSource)
        speaker->speechAudioSource->Stop();
}

void Speech::UpdateVolume()
{
    if (speaker) speaker->SetSpeechVolume(Options::GetSpeechVolume());
}

void Speech::Announce(void (*call)(Speech*, Char*, const std::string&, int))
{
    call(this, speaker, log.fullText, log.lineID);
}

// --- Queries ---

const SpeechLine* Speech::SpeechLine() const
{
    return Settings().GetLine(log.lineID);
}

std::string Speech::ToString() const
{
    const std::string text = "\"" + log.fullText + "\"";
    return log.lineID < 0 ? text : std::to_string(log.lineID) + "; " + text;
}

// Turns a character index into a share of the text: 5 of 20 gives 0.25. An empty text counts as
// fully scrolled, and indices outside the text are clamped.
void Speech::SetCharIndex(int index)
{
    const float part = characters.empty() ? 1 : static_cast<float>(index) / static_cast<float>(characters.size());
    scrollAmount = std::clamp(part, 0.0f, 1.0f);
}

bool Speech::HasPassedIndex(int index) const
{
    return currentCharIndex >= index;
}

bool Speech::CanScroll() const
{
    return speaker ? Settings().scrollSubtitles : Settings().scrollNarration;
}

bool Speech::IsDisplayedForever() const
{
    return Settings().displayForever || (!speaker && Settings().displayNarrationForever);
}

bool Speech::IsPlayingAudio() const
{
    return hasAudio && audioSource && audioSource->IsPlaying();
}

// In the pause of a gap a scrolling line stops animating, unless the lip sync follows the audio.
// With nothing displayed yet, a pause stops it in any case.
bool Speech::IsAnimating() const
{
    if (noAnimation || (pauseGap && displayText.empty())) return false;
    return !CanScroll() || Settings().LipSyncingIsAudioBased() || !pauseGap;
}

std::string Speech::GetSpeaker(int language) const
{
    return speaker ? speaker->GetName(language) : std::string();
}

engine::Color Speech::GetColour() const
{
    return speaker ? speaker->speechColor : engine::Color::White;
}

engine::Texture* Speech::GetPortrait() const
{
    const CursorIconBase* portrait = speaker ? speaker->GetPortrait() : nullptr;
    return portrait ? portrait->texture.Get() : nullptr;
}

engine::Sprite* Speech::GetPortraitSprite() const
{
    return speaker ? speaker->GetPortraitSprite() : nullptr;
}

// --- Who shows it ---

bool Speech::MenuCanShow(const Menu* menu) const
{
    if (!isAlive || log.fullText.empty() || !menu) return false;
    // The script has gone on to other lines, which have the common menus.
    if (continueState == ContinueState::Continued && !holdForever && !menu->GetsDuplicated()) return false;

    return HasConditions(menu->speechMenuLimit, menu->speechMenuType, menu->limitToCharacters,
                         menu->speechProximityLimit, menu->speechProximityDistance);
}

// Tests the distance, then the foreground or background limit, then who speaks. All three must
// agree.
bool Speech::HasConditions(SpeechMenuLimit limit, SpeechMenuType type, const std::string& limitToCharacters,
                           SpeechProximityLimit proximityLimit, float proximityDistance) const
{
    // Narration has no position, so the distance never rules it out.
    if (proximityDistance > 0 && speaker)
    {
        const engine::Transform* listener = nullptr;
        if (proximityLimit == SpeechProximityLimit::LimitByDistanceToPlayer && KickStarter::player())
            listener = &KickStarter::player()->GetTransform();
        if (proximityLimit == SpeechProximityLimit::LimitByDistanceToCamera && KickStarter::mainCamera())
            listener = &KickStarter::mainCamera()->GetTransform();
        // Without a player or camera to measure from, the distance isn't tested and the line
        // passes.
        if (listener && (listener->GetPosition() - speaker->GetTransform().GetPosition()).Length() > proximityDistance)
            return false;
    }

    if (limit == SpeechMenuLimit::BlockingOnly && isBackground) return false;
    if (limit == SpeechMenuLimit::BackgroundOnly && !isBackground) return false;

    const auto isNamed = [&]
    {
        // The added semicolons make whole names match: in ";Bob;Anna;" the search for ";Ann;"
        // finds nothing. Names are compared in language 0, so the list needn't be translated.
        const std::string names = ";" + limitToCharacters + ";";
        return engine::Contains(names, ";" + speaker->GetName(0) + ";") ||
               (speaker->IsPlayer() && engine::Contains(names, ";Player;"));
    };
    switch (type)
    {
    case SpeechMenuType::All: return true;
    case SpeechMenuType::CharactersOnly: return speaker;
    case SpeechMenuType::NarrationOnly: return !speaker;
    // The speaker is tested first because isNamed reads it unchecked. Narration therefore fails
    // both this case and the next.
    case SpeechMenuType::SpecificCharactersOnly: return speaker && isNamed();
    case SpeechMenuType::AllExceptSpecificCharacters: return speaker && !isNamed();
    }
    return false;
}

} // namespace Vel
