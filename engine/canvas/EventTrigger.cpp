#include "engine/canvas/EventTrigger.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::EventTrigger)

namespace engine
{

void EventTrigger::Add(TriggerMoment moment, Reaction reaction)
{
    entries.push_back({moment, std::move(reaction)});
}

void EventTrigger::OnPointerEnter(PointerEvent& /*event*/)
{
    Run(TriggerMoment::PointerEnter);
}

void EventTrigger::OnPointerDown(PointerEvent& /*event*/)
{
    Run(TriggerMoment::PointerDown);
}

void EventTrigger::OnSelect()
{
    Run(TriggerMoment::Select);
}

void EventTrigger::Run(TriggerMoment moment)
{
    // A reaction may add others, which then wait for the next time.
    const std::vector<Entry> all = entries;
    for (const Entry& entry : all)
    {
        if (entry.moment == moment) entry.reaction();
    }
}

} // namespace engine
