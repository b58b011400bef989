/*
 * Cuts off current speech through Dialog, limited by the kind of speech, the kind of speaker and a
 * list of names. The step keeps no state between calls and ends at once, so the list goes straight
 * on.
 */
#include "actions/dialogue/ActionSpeechStop.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "speech/Dialog.h"

REGISTER_TYPE(Vel::ActionSpeechStop)

namespace Vel
{

std::shared_ptr<ActionSpeechStop> ActionSpeechStop::CreateNew(SpeechMenuLimit speechToStop,
                                                              SpeechMenuType charactersToStop,
                                                              const std::string& specificCharacters,
                                                              bool forceOffSubtitles)
{
    // Fields without an argument here keep the defaults from the class.
    const auto step = Action::CreateNew<ActionSpeechStop>();
    step->speechMenuLimit = speechToStop;
    step->speechMenuType = charactersToStop;
    step->limitToCharacters = specificCharacters;
    step->forceMenus = forceOffSubtitles;
    return step;
}

float ActionSpeechStop::Run()
{
    // Without a Dialog there is nothing to stop, and the step still ends normally.
    if (Dialog* dialog = KickStarter::dialog())
        dialog->KillDialog(true, forceMenus, speechMenuLimit, speechMenuType, limitToCharacters);
    return 0;
}

} // namespace Vel
