#include "navigation/Marker.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "kernel/SceneSettings.h"

REGISTER_TYPE(Vel::Marker)

namespace Vel
{

engine::Vector3 Marker::Position() const
{
    return GetTransform().GetPosition();
}

engine::Vector3 Marker::ForwardDirection() const
{
    if (!SceneSettings::IsEngine2D()) return GetTransform().GetForward();
    return engine::Quaternion::FromEuler({0, ForwardAngle(), 0}) * engine::Vector3::Forward;
}

float Marker::ForwardAngle() const
{
    const engine::Vector3 angles = GetTransform().GetEuler();
    return SceneSettings::IsEngine2D() ? -angles.z : angles.y;
}

} // namespace Vel
