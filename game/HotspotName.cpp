/*
 * Writes the label of the active hotspot above its collider, and empties it when there is none.
 * OnLateFrame finds the place, and KeepInPicture shifts it so that the text stays in the camera's
 * view.
 */
#include "game/HotspotName.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(HotspotName)

void HotspotName::OnCreated()
{
    renderer = GetComponent<engine::TextRenderer>();
}

void HotspotName::OnLateFrame()
{
    const Vel::PlayerInteraction* interaction = Vel::KickStarter::playerInteraction();
    const Vel::Hotspot* hotspot = interaction ? interaction->GetActiveHotspot() : nullptr;
    if (!renderer) return;

    renderer->text = hotspot ? interaction->InteractionLabel() : std::string();
    if (!hotspot || !hotspot->Collider()) return;

    const engine::Bounds place = hotspot->Collider()->GetBounds();
    GetTransform().SetPosition(KeepInPicture({place.center.x, place.Max().y + distance}));
}

// Needs the renderer, which OnLateFrame has checked. Only the sides and the top are limited, not
// the bottom.
engine::Vector3 HotspotName::KeepInPicture(const engine::Vector3& position) const
{
    const engine::Camera* camera = Vel::KickStarter::CameraMain();
    if (!camera) return position;

    // Extents are half sizes: a text 3 wide needs 1.5 + 0.1 at each side. Upwards its whole height
    // is kept free.
    const engine::Vector3 margin = {renderer->GetBounds().extents.x + distance,
                                    2 * renderer->GetBounds().extents.y + distance};
    const engine::Vector3 lowest = camera->ViewportToWorld({0, 0}) + margin;
    const engine::Vector3 highest = camera->ViewportToWorld({1, 1}) - margin;
    // For a text wider than the picture, std::max keeps the limits in order, and the left one
    // wins.
    return {std::clamp(position.x, lowest.x, std::max(lowest.x, highest.x)), std::min(position.y, highest.y)};
}
