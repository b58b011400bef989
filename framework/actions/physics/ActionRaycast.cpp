/*
 * Casts a ray, or a ball in a 3D scene, and reports whether it hit something. AssignValues settles
 * the origin, direction and range first. CheckCondition then replaces direction and range if a
 * destination is bound, and casts through the 2D or the 3D physics. On a hit, StoreHit passes the
 * object and the point to the output parameters.
 */
#include "actions/physics/ActionRaycast.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/SceneSettings.h"
#include "navigation/Marker.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionRaycast)

namespace Vel
{

void ActionRaycast::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    AssignOrigin(parameters);
    runtimeDistance = AssignFloat(parameters, distanceParameterID, distance);
    bind(radius, radiusParameterID);
    bind.Output(detectedSceneObjectParameter, detectedSceneObjectParameterID, ParameterType::SceneObject);
    bind.Output(detectedPositionParameter, detectedPositionParameterID, ParameterType::Vector3);

    // CheckCondition looks at this pointer and not at directionMode, so one left from an earlier
    // run would still steer the cast.
    runtimeDestinationTransform = nullptr;
    if (directionMode == DirectionMode::ToSetDestination)
        bind(runtimeDestinationTransform, destinationTransform, destinationTransformConstantID,
             destinationTransformParameterID);
}

void ActionRaycast::AssignOrigin(const ActionParameters& parameters)
{
    const ActionParameter* point = GetParameterWithID(parameters, originParameterID);
    // A point parameter wins over the origin transform, which isn't even looked up then.
    if (point && point->parameterType == ParameterType::Vector3)
    {
        runtimeOrigin = point->vector3Value;
        runtimeDirection = AssignVector3(parameters, directionParameterID, direction).Normalized();
        return;
    }
    const engine::Transform* origin = AssignFile(parameters, originParameterID, originConstantID, originTransform);
    runtimeOrigin = origin ? origin->GetPosition() : engine::Vector3();
    runtimeDirection = origin ? origin->GetForward() : engine::Vector3(0, 0, 1);

    const bool isFlatMarker = origin && origin->GetComponent<Marker>() && SceneSettings::IsEngine2D();
    if (isFlatMarker) runtimeDirection = origin->GetUp();
}

bool ActionRaycast::CheckCondition()
{
    // Measured at the time of the check, so a moving destination is followed. From (0, 0, 0) to
    // (3, 0, 4) the range becomes 5 and the direction (0.6, 0, 0.8), whatever distance says.
    if (runtimeDestinationTransform)
    {
        const engine::Vector3 way = runtimeDestinationTransform->GetPosition() - runtimeOrigin;
        runtimeDistance = way.Length();
        runtimeDirection = way.Normalized();
    }
    if (SceneSettings::IsEngine2D())
    {
        const engine::RayHit hit = EngineVersionHandler::Perform2DRaycast(
            engine::Vector2(runtimeOrigin), engine::Vector2(runtimeDirection), runtimeDistance, layerMask);
        if (hit.collider) StoreHit(*hit.collider, hit.point);
        return hit.collider;
    }
    const engine::Ray ray{runtimeOrigin, runtimeDirection};
    // A radius of 0 or less means a thin ray.
    const auto hit = radius > 0 ? engine::bodies.SphereCast(ray, radius, runtimeDistance, layerMask)
                                : engine::bodies.RayCast(ray, runtimeDistance, layerMask);
    if (hit) StoreHit(*hit->collider, hit->point);
    return hit.has_value();
}

void ActionRaycast::StoreHit(const engine::Component& hit, const engine::Vector3& point) const
{
    // Either output may be unbound. After a miss this isn't called, so the parameters keep their
    // earlier values.
    if (detectedSceneObjectParameter) detectedSceneObjectParameter->SetValue(&hit.Owner());
    if (detectedPositionParameter) detectedPositionParameter->SetValue(point);
}

} // namespace Vel
