#pragma once
#include "kernel/Vel_OnOff.h"
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Vel_Trigger;

struct TriggerData : RememberData
{
    REFLECT_RECORD(TriggerData, RememberData, isOn)

    bool isOn = false;
};

/// Records whether a trigger is on.
class RememberTrigger : public Recorder<TriggerData>
{
    REFLECT(RememberTrigger, Remember, startState, triggerToSave)

public:
    Vel_OnOff startState = Vel_OnOff::On;
    engine::Ref<Vel_Trigger> triggerToSave; ///< the object's when none is set

    void OnInitialiseScene() override;

protected:
    bool Fill(TriggerData& data) override;
    void Apply(const TriggerData& data) override;
};

} // namespace Vel
