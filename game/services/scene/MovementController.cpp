/*
 * Compares the player's place with a marker's and writes the result to a global variable. Both
 * operations choose a marker, fall back to that of the hotspot on the same object, and leave the
 * comparison to Check.
 */
#include "game/services/scene/MovementController.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "game/services/NamedVariable.h"
#include "interaction/hotspots/Hotspot.h"
#include "navigation/Marker.h"

REGISTER_TYPE(MovementController)

void MovementController::CheckPlayerInMarker()
{
    // The marker found is kept, so later calls use it without asking the hotspot again.
    if (!customMarker) customMarker = FindMarkerOfHotspot();
    Check(customMarker);
}

void MovementController::CheckPlayerInMarkerList(int id)
{
    const bool isListed = id >= 0 && id < std::ssize(additionalMarkers);
    if (!isListed) return engine::LogWarning("'" + GetName() + "' has no marker " + std::to_string(id) + ".");

    const Vel::Marker* marker = additionalMarkers[id];
    Check(marker ? marker : FindMarkerOfHotspot());
}

Vel::Marker* MovementController::FindMarkerOfHotspot() const
{
    const auto* hotspot = GetComponent<Vel::Hotspot>();
    return hotspot ? hotspot->walkToMarker : nullptr;
}

void MovementController::Check(const Vel::Marker* marker) const
{
    const engine::SceneObject* player = engine::scenes.FindObject("Player");
    if (!player || !marker)
        return engine::LogWarning("'" + GetName() + "' can't compare the player's place with a marker's: there is no " +
                                  (player ? "marker." : "player."));

    // The area is a square, and depth doesn't count: with a radius of 0.1, offsets of 0.08 on both
    // axes pass, though the distance is about 0.113.
    const engine::Vector3 way = player->transform.GetPosition() - marker->Position();
    NamedVariable("InMarker").Set(std::abs(way.x) <= activeRadius && std::abs(way.y) <= activeRadius);
}
