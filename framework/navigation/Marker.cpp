/*
 * Gives out the place and heading of a scene object, whose renderer is switched off on creation.
 * The heading is worked out in one chain, from ForwardAngle through Rotation to ForwardDirection,
 * so a change to the angle reaches all three.
 */
#include "navigation/Marker.h"
#include "engine/app/TypeHelp.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/SceneSettings.h"

REGISTER_TYPE(Vel::Marker)

namespace Vel
{

namespace
{

const bool isMarkerExplained = engine::TypeHelp::AddNote(
    &Marker::StaticType, "In a flat scene, who stands there looks up the screen, and with \"rotation\": 180 down.");

} // namespace

void Marker::OnCreated()
{
    if (auto* renderer = GetComponent<engine::Renderer>()) renderer->SetEnabled(false);
}

engine::Vector3 Marker::Position() const
{
    return GetTransform().GetPosition();
}

void Marker::SetPosition(const engine::Vector3& position)
{
    GetTransform().SetPosition(position);
}

float Marker::ForwardAngle() const
{
    const engine::Vector3 angles = GetTransform().GetEuler();
    // Flat scenes turn about z, and the sign is flipped to make it a turn about the up axis: a z
    // of 90 becomes -90 there.
    return SceneSettings::IsEngine2D() ? -angles.z : angles.y;
}

engine::Quaternion Marker::Rotation() const
{
    if (!SceneSettings::IsEngine2D()) return GetTransform().GetRotation();
    return engine::Quaternion::AngleAxis(ForwardAngle(), engine::Vector3::Up);
}

engine::Vector3 Marker::ForwardDirection() const
{
    return Rotation() * engine::Vector3::Forward;
}

} // namespace Vel
