/*
 * Walks through the derived class's table and runs the first entry whose name is equal, case
 * included; without a match it logs an error.
 */
#include "game/services/animation/IAnimatorEventSender.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(IAnimatorEventSender)

void IAnimatorEventSender::SendEvent(const std::string& eventName)
{
    for (const NamedEvent& event : GetEvents())
    {
        if (event.name == eventName) return event.post(this);
    }
    engine::LogError("AnimatorEventSender: Error. Invalid event name: " + eventName);
}
