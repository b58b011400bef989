#pragma once
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{

class DetectHotspots;

/// Something in the scene that the player can look at and use.
class Hotspot : public engine::Component
{
    REFLECT(Hotspot, engine::Component, hotspotName)

public:
    std::string hotspotName; ///< in place of the object's own name

    // Called by the frame driver
    bool UpdateUnhandledVisibility() { return true; }
    void UpdateIcon() {}
    void DrawHotspotIcon(bool /*inWorldSpace*/) {}
    void UpdateProximity(const DetectHotspots* /*detector*/) {}
    void SetProximity(bool /*isInGameplay*/) {}

    using engine::Component::GetName;
    std::string GetName(int /*languageNumber*/) const { return hotspotName.empty() ? GetName() : hotspotName; }
};

} // namespace Vel
