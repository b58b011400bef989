/*
 * Holds the lines being said, oldest first, and takes each from its start to its end. A new line
 * joins the list, the log and the menus; from then on _Update passes it input, and _LateUpdate
 * refreshes it and removes it once it is no longer alive. EndSpeech is the usual way out: it
 * clears the menus, the sound and the list before it announces the stop. Listeners may begin or
 * end lines at that moment, so an index or iterator into the list must be looked up again after
 * it.
 */
#include "speech/Dialog.h"
#include "characters/Char.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/ActionListManager.h"
#include "scripting/RuntimeVariables.h"
#include "sound/Sound.h"
#include "speech/Conversation.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Vel::Dialog)

namespace Vel
{

// Whatever a line does may end lines and begin others, so each walk goes through a copy.

void Dialog::OnEnabled()
{
    // Turning the framework off ends every line, stops the speakers and forces the subtitles off,
    // because OnInitialiseScene is a KillDialog without limits.
    Listen(EventManager::OnManuallyTurnVelOff, &Dialog::OnInitialiseScene);
    Listen(EventManager::OnChangeVolume, &Dialog::OnChangeVolume);
}

/// What the scene has still begun to say goes with it, while menus and some scripts go on.
void Dialog::OnDestroyed()
{
    // The list is empty before the first flag changes. Whoever still shares one of these lines
    // learns from isAlive that it is over; no menu, sound or event is called during destruction.
    for (const std::shared_ptr<Speech>& speech : std::exchange(speechList, {}))
        speech->isAlive = false;
}

void Dialog::_Update()
{
    const StateHandler* state = KickStarter::stateHandler();
    // Only input is held back by a pause; _LateUpdate has no such check.
    if (state->gameState() == GameState::Paused) return;

    for (const std::shared_ptr<Speech>& speech : std::vector(speechList))
    {
        // The copy shares ownership, so a line that an earlier one has just ended is still a valid
        // object here and is passed over by its flag.
        if (speech->isAlive) speech->UpdateInput();
    }

    PlayerInput* input = KickStarter::playerInput();
    if (state->gameState() == GameState::DialogOptions && input && input->InputGetButtonDown("EndConversation"))
        input->EndConversation();
}

void Dialog::_LateUpdate()
{
    for (const std::shared_ptr<Speech>& speech : std::vector(speechList))
    {
        // This asks whether the line is still listed, which isAlive doesn't tell: a finished line
        // stays listed until it is removed below and gets one more refresh, while one that has
        // been removed gets none.
        const bool isLive = std::ranges::count(speechList, speech) > 0;
        if (isLive) speech->UpdateDisplay();
        if (speech->isAlive) continue;

        // One in each frame
        const auto place = std::ranges::find(speechList, speech);
        // Searched for again instead of relying on isLive, since UpdateDisplay may have led to the
        // removal of this very line.
        if (place == speechList.end()) continue;
        // Leaving here postpones the rest of the walk. With A, B and C listed and B finished, A
        // and B are refreshed, B is removed, and C waits for the next frame.
        return EndSpeech(static_cast<int>(place - speechList.begin()), false);
    }
}

// --- Saying lines ---

std::shared_ptr<Speech> Dialog::StartDialog(Char* speaker, const std::string& text, bool isBackground, int lineID,
                                            bool noAnimation, bool preventSkipping, engine::AudioClip* audioOverride,
                                            engine::TextAsset* lipsyncOverride)
{
    // A refusal comes before anything is ended, so a once-only line that was already said doesn't
    // cut off what the speaker is saying now. Text without a line ID, -1, passes.
    if (!KickStarter::runtimeLanguages()->MarkLineAsSpoken(lineID)) return nullptr;

    const ActionListManager* lists = KickStarter::actionListManager();
    // Determined before EndSpeechOf, whose stop event reaches listeners that may change this
    // state.
    const bool isHeldUp = (lists && lists->IsGameplayBlocked()) || KickStarter::stateHandler()->EnforceCutsceneMode();
    EndSpeechOf(speaker);
    // The line is in the foreground only if the caller didn't ask for the background and something
    // holds gameplay up at this moment.
    return Begin(std::make_shared<Speech>(speaker, text, lineID, isBackground || !isHeldUp, noAnimation,
                                          preventSkipping, audioOverride, lipsyncOverride));
}

std::shared_ptr<Speech> Dialog::StartDialog(Char* speaker, int lineID, bool isBackground, bool noAnimation)
{
    const SpeechManager* manager = KickStarter::speechManager();
    const SpeechLine* line = manager->GetLine(lineID);
    if (!line)
    {
        VelDebug::LogWarning("Cannot start dialog because the line ID " + std::to_string(lineID) +
                             " was not found in the Speech Manager.");
        return nullptr;
    }
    // An unknown ID has already returned, so nothing is marked for it. Here isBackground is used
    // as the caller gives it, whether or not gameplay is blocked.
    if (!KickStarter::runtimeLanguages()->MarkLineAsSpoken(lineID)) return nullptr;

    EndSpeechOf(speaker);
    return Begin(std::make_shared<Speech>(speaker, line->text, lineID, isBackground, noAnimation));
}

std::shared_ptr<Speech> Dialog::Begin(std::shared_ptr<Speech> speech)
{
    // Listed before the log, the menus and the volumes are told, so that queries made during those
    // calls already find the new line.
    speechList.push_back(speech);
    KickStarter::runtimeVariables()->AddToSpeechLog(speech->log);
    KickStarter::playerMenus()->AssignSpeechToMenu(speech);
    if (speech->hasAudio)
    {
        // Only a line with a voice silences the others. The new line is passed along so that it
        // can be left out.
        if (KickStarter::speechManager()->relegateBackgroundSpeechAudio) EndBackgroundSpeechAudio(*speech);
        UpdateVolumes();
    }
    return speech;
}

/// Those that begin meanwhile are spared: each may begin another one when it ends. Returns whether there was any.
template <class Condition>
bool Dialog::EndAll(Condition condition, bool stopCharacter)
{
    bool hasEndedAny = false;
    for (const std::shared_ptr<Speech>& speech : std::vector(speechList))
    {
        // Looked up afresh for each line: an earlier ending may have removed this one, and each
        // removal shifts the indices behind it. The condition is also tested only now, against the
        // line's present state.
        const auto place = std::ranges::find(speechList, speech);
        if (place == speechList.end() || !condition(*speech)) continue;

        EndSpeech(static_cast<int>(place - speechList.begin()), stopCharacter);
        hasEndedAny = true;
    }
    return hasEndedAny;
}

void Dialog::EndSpeechOf(const Char* speaker)
{
    // A null speaker matches narration, which is how a new narrated line replaces the one before
    // it.
    const auto isSaidByThem = [&](const Speech& speech) { return speech.speaker == speaker; };
    EndAll(isSaidByThem, false);

    // What they begin to say because they were interrupted gives way without a word, or it would go on for ever.
    std::erase_if(speechList,
                  [&](const std::shared_ptr<Speech>& speech)
                  {
                      if (!isSaidByThem(*speech)) return false;

                      // EndSpeech would raise the stop event once more and give listeners another
                      // chance to begin a line, so the sound and the flag are dealt with directly.
                      speech->EndSpeechAudio();
                      speech->isAlive = false;
                      return true;
                  });
}

void Dialog::EndSpeech(int index, bool stopCharacter)
{
    // A copy of the pointer and not a reference into the list: the erase below may drop the last
    // other owner, and the line is still needed for the event.
    const std::shared_ptr<Speech> speech = speechList[index];
    KickStarter::playerMenus()->RemoveSpeechFromMenu(speech.get());
    if (stopCharacter && speech->speaker) speech->speaker->StopSpeaking();
    speech->EndSpeechAudio();
    speech->isAlive = false;
    // Gone from the list before the volumes are recalculated and listeners are called, so neither
    // counts this line as being said.
    std::erase(speechList, speech);

    if (speech->hasAudio) UpdateVolumes();
    EventManager::Call_OnStopSpeech(speech.get(), speech->speaker);
}

void Dialog::KillDialog(bool stopCharacter, bool forceMenusOff, SpeechMenuLimit limit, SpeechMenuType type,
                        const std::string& limitToCharacters)
{
    const auto isMeant = [&](const Speech& speech) { return speech.HasConditions(limit, type, limitToCharacters); };
    // When no line matches, the subtitles stay as they are, even with forceMenusOff.
    if (!EndAll(isMeant, stopCharacter)) return;

    UpdateVolumes();
    if (forceMenusOff) KickStarter::playerMenus()->ForceOffSubtitles(SpeechMenuLimit::All);
}

void Dialog::KillDialog(const Speech* speech)
{
    // Compares raw addresses with those that the list owns. A null speech isn't found and passes
    // without a message.
    const auto found = std::ranges::find(speechList, speech, &std::shared_ptr<Speech>::get);
    if (found != speechList.end()) EndSpeech(static_cast<int>(found - speechList.begin()), true);
    else if (speech)
        VelDebug::Log("Cannot kill dialog '" + speech->log.fullText + "' because it is not in the speech list.");
    UpdateVolumes();
}

void Dialog::EndSpeechByCharacter(const Char* character)
{
    // One match is enough, since StartDialog clears a speaker's earlier lines before it adds
    // another. A null character ends the narration.
    const auto found =
        std::ranges::find_if(speechList, [&](const auto& speech) { return speech->speaker == character; });
    if (found != speechList.end()) EndSpeech(static_cast<int>(found - speechList.begin()), true);
}

void Dialog::EndBackgroundSpeechAudio(const Speech& speech)
{
    for (const std::shared_ptr<Speech>& other : speechList)
    {
        if (other.get() != &speech) other->EndBackgroundSpeechAudio(speech.speaker);
    }
}

void Dialog::UpdateVolumes()
{
    KickStarter::stateHandler()->UpdateAllMaxVolumes();
}

void Dialog::OnChangeVolume(SoundType type, float /*volume*/)
{
    if (type != SoundType::Speech) return;
    for (const std::shared_ptr<Speech>& speech : speechList)
        speech->UpdateVolume();
}

// --- What is being said ---

std::shared_ptr<Speech> Dialog::GetLatestSpeech(const Menu* menu) const
{
    // Goes from the back, where the newest lines are. Without a menu the first one looked at is
    // taken.
    const auto found = std::find_if(speechList.rbegin(), speechList.rend(),
                                    [&](const auto& speech) { return !menu || speech->MenuCanShow(menu); });
    return found == speechList.rend() ? nullptr : *found;
}

std::shared_ptr<Speech> Dialog::GetLiveSpeechWithID(int lineID) const
{
    const auto found = std::ranges::find_if(speechList, [&](const auto& speech) { return speech->LineID() == lineID; });
    return found == speechList.end() ? nullptr : *found;
}

bool Dialog::IsAnySpeechPlaying(bool ignoreBackgroundSpeech) const
{
    if (speechList.empty() || !ignoreBackgroundSpeech) return !speechList.empty();
    // During gameplay not even a foreground line counts for callers that ignore background speech.
    if (KickStarter::stateHandler()->IsInGameplay()) return false;
    return std::ranges::any_of(speechList, [](const auto& speech) { return !speech->isBackground; });
}

bool Dialog::CharacterIsSpeaking(const Char* character) const
{
    return std::ranges::any_of(speechList, [&](const auto& speech) { return speech->speaker == character; });
}

Char* Dialog::GetSpeakingCharacter() const
{
    // Null has two meanings: nothing is being said, or the newest line is narration.
    return speechList.empty() ? nullptr : speechList.back()->speaker.Get();
}

std::string Dialog::GetSpeaker(int language) const
{
    return speechList.empty() ? std::string() : speechList.back()->GetSpeaker(language);
}

bool Dialog::FoundAudio() const
{
    return std::ranges::any_of(speechList, [](const auto& speech) { return speech->hasAudio; });
}

bool Dialog::AudioIsPlaying() const
{
    // Stricter than FoundAudio: a line that has finished but is still listed doesn't count, and at
    // zero speech volume none does.
    return Options::GetSpeechVolume() > 0 &&
           std::ranges::any_of(speechList, [](const auto& speech) { return speech->hasAudio && speech->isAlive; });
}

} // namespace Vel
