#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Vel
{

class Hotspot;

/// How a detector learns which hotspots are near.
enum class HotspotGatherMode
{
    TriggerDetection,
    CustomScript
};
ENUM_NAMES(HotspotGatherMode, TriggerDetection, CustomScript)

/// The surroundings of a player: a trigger on an object of the player's own, and the hotspots inside it.
class DetectHotspots : public engine::Component
{
    REFLECT(DetectHotspots, engine::Component, gatherMode)

public:
    HotspotGatherMode gatherMode = HotspotGatherMode::TriggerDetection;

    /// What the player would use now; may be none.
    Hotspot* GetSelected();
    Hotspot* NearestHotspot() const { return nearestHotspot; }
    const std::vector<engine::Ref<Hotspot>>& GetAllDetectedHotspots() const { return hotspots; }
    bool IsHotspotInTrigger(const Hotspot* hotspot) const;
    void HighlightAll();

    void AddHotspot(Hotspot* hotspot);
    void RemoveHotspot(Hotspot* hotspot);
    /// Also takes away its highlight.
    void ForceRemoveHotspot(Hotspot* hotspot);

    bool IsLayerCorrect(int layer, bool distantToo = false) const;
    /// Once a frame, by the player.
    void _Update();

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnTriggerStayed(engine::Collider& other) override;
    void OnTriggerLeft(engine::Collider& other) override;

private:
    engine::Ref<Hotspot> nearestHotspot;
    int selected = 0; ///< the hotspot that the player has gone to
    std::vector<engine::Ref<Hotspot>> hotspots;
    int hotspotLayer = 0;
    int distantHotspotLayer = 0;

    void OnInitialiseScene();
    /// Listeners may filter the hotspots, or put them into another order.
    void AnnounceChange();
    bool CanBeUsed(const Hotspot* hotspot) const;
    bool IsActivePlayer() const;
    void CycleHotspots(bool goRight);
};

} // namespace Vel
