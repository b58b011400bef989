#pragma once
#include "kernel/Vel_OnOff.h"
#include "persistence/Remember.h"

namespace Vel
{

class Hotspot;

/// Records a character that isn't a player.
class RememberNPC : public Remember
{
    REFLECT(RememberNPC, Remember, startState, ownHotspot)

public:
    Vel_OnOff startState = Vel_OnOff::On; ///< of its hotspot, unless that has a recorder of its own
    engine::Ref<Hotspot> ownHotspot;      ///< the one on the same object when none is set

    void OnInitialiseScene() override;
    std::string SaveData() override;
    void LoadData(const std::string& text) override;

protected:
    void OnCreated() override;

private:
    void TurnHotspot(bool isOn);
};

} // namespace Vel
