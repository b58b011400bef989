#pragma once
#include "kernel/Vel_OnOff.h"
#include "persistence/NPCData.h"
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Hotspot;

/// Records a character that isn't a player.
class RememberNPC : public Recorder<NPCData>
{
    REFLECT(RememberNPC, Remember, startState, ownHotspot)

public:
    Vel_OnOff startState = Vel_OnOff::On; ///< of its hotspot, unless that has a recorder of its own
    engine::Ref<Hotspot> ownHotspot;      ///< the one on the same object when none is set

    void OnInitialiseScene() override { TurnHotspot(startState == Vel_OnOff::On); }

protected:
    bool Fill(NPCData& data) override;
    void Apply(const NPCData& data) override;

private:
    void TurnHotspot(bool isOn);
};

} // namespace Vel
