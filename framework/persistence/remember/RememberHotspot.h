#pragma once
#include "kernel/Vel_OnOff.h"
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Hotspot;

struct HotspotData : RememberData
{
    REFLECT_RECORD(HotspotData, RememberData, isOn, buttonStates, displayLineID, hotspotName, buttonKeys)

    bool isOn = false;
    std::string buttonStates; ///< "1|1,0|0": to examine, to use and with items, 1 for those that are enabled
    int displayLineID = 0;    ///< of the name's translations
    std::string hotspotName;
    std::string buttonKeys; ///< for each of them, by what it is known
};

/// Records whether a hotspot and its interactions are on, and its name.
class RememberHotspot : public Recorder<HotspotData>
{
    REFLECT(RememberHotspot, Remember, hotspotToSave, startState)

public:
    engine::Ref<Hotspot> hotspotToSave; ///< the object's when none is set
    Vel_OnOff startState = Vel_OnOff::On;

    void OnInitialiseScene() override;

protected:
    bool Fill(HotspotData& data) override;
    void Apply(const HotspotData& data) override;
};

} // namespace Vel
