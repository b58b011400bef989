#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Vel
{
class Hotspot;
class InvItem;
class SaveFile;
} // namespace Vel

/// Turns off the hotspot on its object, and those below it, while the player holds an item.
class AutoDisableSingleHotspots : public engine::Component
{
    REFLECT(AutoDisableSingleHotspots, engine::Component)

public:
    void OnSelectInventory(Vel::InvItem* item);
    void OnDeselectInventory(Vel::InvItem* item);
    void TurnOffHotspots(Vel::Hotspot* hotspot);
    void TurnOffHotspot(Vel::Hotspot* hotspot);
    /// Those that it has turned off, unless a script has had a say since then.
    void TurnOnHotspots();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    engine::Ref<Vel::Hotspot> _hotspot;
    struct TurnedOff
    {
        engine::Ref<Vel::Hotspot> hotspot;
        int orderCount;
    };
    std::vector<TurnedOff> _turnedOffHotspots;

    // What is stored must not have them off for good.
    void OnBeforeChangeScene(const std::string&) { TurnOnHotspots(); }
    void OnBeforeSaving(int) { TurnOnHotspots(); }
    void OnFinishSaving(Vel::SaveFile*) { TurnOffWhileHolding(); }
    void OnFailSaving(int) { TurnOffWhileHolding(); }
    void OnFinishLoading(int) { TurnOffWhileHolding(); }
    void TurnOffWhileHolding();
};
