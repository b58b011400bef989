/*
 * Tells listeners about speech, conversations, language and sound options, soundtracks and single
 * sounds. Several speech events come in pairs: the first form takes loose values such as the
 * speaker, text and line ID, and its _Alt twin then gets the Speech object. Starting and ending a
 * conversation is checked first, while soundtrack calls choose between music and ambience. Other
 * calls pass their arguments on as they come.
 */
#include "events/EventManager.h"
#include "speech/Speech.h"

namespace Vel
{

// --- Speech ---

void EventManager::Call_OnStartSpeech(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                      int lineID)
{
    OnStartSpeech(speakingCharacter, speechText, lineID);
    // Both forms have to be raised, since a listener may be bound to just one of them.
    OnStartSpeech_Alt(speech);
}

void EventManager::Call_OnStartSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                            int lineID)
{
    OnStartSpeechScroll(speakingCharacter, speechText, lineID);
    OnStartSpeechScroll_Alt(speech);
}

void EventManager::Call_OnEndSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                          int lineID)
{
    OnEndSpeechScroll(speakingCharacter, speechText, lineID);
    OnEndSpeechScroll_Alt(speech);
}

void EventManager::Call_OnCompleteSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                               int lineID)
{
    OnCompleteSpeechScroll(speakingCharacter, speechText, lineID);
    OnCompleteSpeechScroll_Alt(speech);
}

void EventManager::Call_OnStopSpeech(Speech* speech, Char* speakingCharacter)
{
    // This form carries no line ID, so a listener that must know which line stopped needs the _Alt
    // event.
    OnStopSpeech(speakingCharacter);
    OnStopSpeech_Alt(speech);
}

void EventManager::Call_OnSkipSpeech(Speech* speech, bool justCompletingScroll)
{
    OnSkipSpeech(speech, justCompletingScroll);
}

void EventManager::Call_OnSpeechToken(Speech* speech, const std::string& tokenKey, const std::string& tokenValue)
{
    // Speaker and line come out of the speech itself here, not from the caller, so the speech must
    // not be null.
    OnSpeechToken(speech->speaker, speech->log.lineID, tokenKey, tokenValue);
    OnSpeechToken_Alt(speech, tokenKey, tokenValue);
}

std::string EventManager::Call_OnRequestSpeechTokenReplacement(Speech* speech, const std::string& tokenKey,
                                                               const std::string& tokenValue)
{
    // The event's answer goes back unchanged; this method adds no fallback of its own.
    return OnRequestSpeechTokenReplacement(speech, tokenKey, tokenValue);
}

void EventManager::Call_OnLoadSpeechAssetBundle(int language)
{
    OnLoadSpeechAssetBundle(language);
}

// --- Conversations ---

void EventManager::Call_OnStartConversation(Conversation* conversation)
{
    // Nothing is raised for a conversation that fails this check, so listeners needn't expect one.
    // A click on an option is passed on without it.
    if (!IsThere(conversation)) return;

    OnStartConversation(conversation);
}

void EventManager::Call_OnClickConversation(Conversation* conversation, int optionID)
{
    OnClickConversation(conversation, optionID);
}

void EventManager::Call_OnEndConversation(Conversation* conversation)
{
    if (!IsThere(conversation)) return;

    OnEndConversation(conversation);
}

// --- Options and languages ---

void EventManager::Call_OnChangeLanguage(int language)
{
    OnChangeLanguage(language);
}

void EventManager::Call_OnChangeVoiceLanguage(int voiceLanguage)
{
    OnChangeVoiceLanguage(voiceLanguage);
}

void EventManager::Call_OnChangeVolume(SoundType soundType, float volume)
{
    OnChangeVolume(soundType, volume);
}

void EventManager::Call_OnChangeSubtitles(bool showSubtitles)
{
    OnChangeSubtitles(showSubtitles);
}

// --- Sound and music ---

void EventManager::Call_OnPlaySoundtrack(int trackID, bool isMusic, bool loop, float fadeTime, int startingSample)
{
    (isMusic ? OnPlayMusic : OnPlayAmbience)(trackID, loop, std::max(fadeTime, 0.0f), startingSample);
}

// Listeners never see a negative fade time: -1 reaches them as 0, while 0.5 stays 0.5. Starting a
// soundtrack follows the same rule.
void EventManager::Call_OnStopSoundtrack(bool isMusic, float fadeTime)
{
    (isMusic ? OnStopMusic : OnStopAmbience)(std::max(fadeTime, 0.0f));
}

// The fade time is handed on as given, unlike that of soundtracks, so listeners may see a negative
// one.
void EventManager::Call_OnPlaySound(Sound* sound, engine::AudioSource* audioSource, engine::AudioClip* audioClip,
                                    float fadeInTime)
{
    OnPlaySound(sound, audioSource, audioClip, fadeInTime);
}

void EventManager::Call_OnStopSound(Sound* sound, engine::AudioSource* audioSource, engine::AudioClip* audioClip,
                                    float fadeOutTime)
{
    OnStopSound(sound, audioSource, audioClip, fadeOutTime);
}

} // namespace Vel
