/*
 * Keeps a trigger's on or off state, setting it from startState when the scene begins and from the
 * record on load.
 */
#include "persistence/remember/RememberTrigger.h"
#include "engine/reflect/Register.h"
#include "scripting/Vel_Trigger.h"

REGISTER_TYPE(Vel::TriggerData)
REGISTER_TYPE(Vel::RememberTrigger)

namespace Vel
{

void RememberTrigger::OnInitialiseScene()
{
    Vel_Trigger* trigger = Find(triggerToSave);
    if (!IsActiveAndEnabled() || !trigger) return;
    startState == Vel_OnOff::On ? trigger->TurnOn() : trigger->TurnOff();
}

bool RememberTrigger::Fill(TriggerData& data)
{
    const Vel_Trigger* trigger = Find(triggerToSave);
    data.isOn = trigger && trigger->IsOn();
    return trigger;
}

void RememberTrigger::Apply(const TriggerData& data)
{
    Vel_Trigger* trigger = Find(triggerToSave);
    // Switching only on a difference keeps TurnOn and TurnOff from running again for a state the
    // trigger already has.
    if (trigger && trigger->IsOn() != data.isOn) data.isOn ? trigger->TurnOn() : trigger->TurnOff();
}

} // namespace Vel
