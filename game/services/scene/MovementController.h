#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Vel
{
class Marker;
}

/// Tells scripts, by the global variable "InMarker", whether the player stands at a marker.
class MovementController : public engine::Component
{
    REFLECT(MovementController, engine::Component, activeRadius, customMarker, additionalMarkers)
    REFLECT_OPERATIONS(CheckPlayerInMarker, CheckPlayerInMarkerList)

public:
    float activeRadius = 0.1f; ///< how far the player may be to each side
    engine::Ref<Vel::Marker> customMarker;
    std::vector<engine::Ref<Vel::Marker>> additionalMarkers;

    // Without a marker, the one counts to which the player walks to use the hotspot on this object.
    void CheckPlayerInMarker();
    void CheckPlayerInMarkerList(int id);

private:
    Vel::Marker* FindMarkerOfHotspot() const;
    void Check(const Vel::Marker* marker) const;
};
