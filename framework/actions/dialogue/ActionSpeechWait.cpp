/*
 * Holds the list while a chosen speaker, line or any speech is still playing. AssignValues
 * resolves only what the chosen method needs, and Run asks IsPlaying anew on each call until it
 * says no.
 */
#include "actions/dialogue/ActionSpeechWait.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"
#include "speech/Dialog.h"

REGISTER_TYPE(Vel::ActionSpeechWait)

namespace Vel
{

void ActionSpeechWait::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (speechWaitMethod == SpeechWaitMethod::LineID) bind(lineID, lineIDParameterID);
    if (speechWaitMethod != SpeechWaitMethod::Speaker) return;

    if (isPlayer) runtimeSpeaker = AssignPlayer(playerID, parameters, playerParameterID);
    else bind(runtimeSpeaker, speaker, constantID, parameterID);
}

bool ActionSpeechWait::IsPlaying() const
{
    const Dialog* dialog = KickStarter::dialog();
    // Counts as silence, so the step cannot hold the list for ever.
    if (!dialog) return false;

    switch (speechWaitMethod)
    {
    // An empty speaker is passed on as it is and stands for the narrator.
    case SpeechWaitMethod::Speaker: return dialog->CharacterIsSpeaking(runtimeSpeaker);
    case SpeechWaitMethod::LineID: return dialog->LineIsPlaying(lineID);
    case SpeechWaitMethod::AnySpeech: return dialog->IsAnySpeechPlaying(false);
    }
    return false;
}

float ActionSpeechWait::Run()
{
    // isRunning is still false on the first call only, which keeps the message from repeating at
    // each poll.
    if (!isRunning && speechWaitMethod == SpeechWaitMethod::Speaker && !runtimeSpeaker)
        Log("No speaker set - checking for narration");

    isRunning = IsPlaying();
    return isRunning ? defaultPauseTime : 0;
}

} // namespace Vel
