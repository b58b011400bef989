#include "speech/SpeechGap.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"

namespace Vel
{

void SpeechGap::CallEvent(Speech& speech) const
{
    EventManager* events = KickStarter::eventManager();
    if (events && !tokenValue.empty()) events->Call_OnSpeechToken(&speech, tokenKey, tokenValue);
}

} // namespace Vel
