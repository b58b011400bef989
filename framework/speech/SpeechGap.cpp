/*
 * Sends a gap's token to the listeners; an empty token value sends nothing.
 */
#include "speech/SpeechGap.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"

namespace Vel
{

void SpeechGap::CallEvent(Speech& speech) const
{
    if (!tokenValue.empty()) EventManager::Call_OnSpeechToken(&speech, tokenKey, tokenValue);
}

} // namespace Vel
