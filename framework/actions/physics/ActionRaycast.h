/*
 * Declares a check that casts from a transform or a point, along a direction or towards a
 * destination. The public fields hold the settings and the IDs of parameters that can replace
 * them. AssignValues turns them into the private runtime values that CheckCondition works on, so
 * it has to come first.
 */
#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Tells whether a ray, or a ball that flies along it, hits anything.
class ActionRaycast : public ActionCheck
{
public:
    // With ToSetDestination but no destination bound, the cast falls back to the direction that
    // came with the origin.
    enum class DirectionMode
    {
        FromOriginForward,
        ToSetDestination
    };

private:
    REFLECT(ActionRaycast, ActionCheck, directionMode, originTransform, originConstantID, originParameterID, direction,
            directionParameterID, destinationTransform, destinationTransformConstantID, destinationTransformParameterID,
            distance, distanceParameterID, radius, radiusParameterID, layerMask, debugDrawDuration,
            detectedSceneObjectParameterID, detectedPositionParameterID)
    STEP(Physics, "Raycast", "Performs a physics raycast")

public:
    DirectionMode directionMode = DirectionMode::FromOriginForward;
    engine::Ref<engine::Transform> originTransform;
    int originConstantID = 0;
    int originParameterID = -1;         ///< may also be a point
    // Normalized before use, so its length doesn't matter: (0, 0, 2) aims just like (0, 0, 1).
    engine::Vector3 direction{1, 0, 0}; ///< from a point
    int directionParameterID = -1;
    engine::Ref<engine::Transform> destinationTransform;
    int destinationTransformConstantID = 0;
    int destinationTransformParameterID = -1;
    // Not used when a destination is bound, as the gap to it becomes the range.
    float distance = 10;
    int distanceParameterID = -1;
    float radius = 0; ///< of the ball, in a 3D scene
    int radiusParameterID = -1;
    engine::LayerMask layerMask = 0;
    float debugDrawDuration = 1; ///< for editing

    // What takes the hit
    int detectedSceneObjectParameterID = -1;
    int detectedPositionParameterID = -1;

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    // Fixed in AssignValues: an origin transform that moves afterwards doesn't shift the cast.
    engine::Vector3 runtimeOrigin;
    engine::Vector3 runtimeDirection;
    float runtimeDistance = 0;
    engine::Ref<engine::Transform> runtimeDestinationTransform;
    engine::Ref<ActionParameter> detectedSceneObjectParameter;
    engine::Ref<ActionParameter> detectedPositionParameter;

    void AssignOrigin(const ActionParameters& parameters);
    void StoreHit(const engine::Component& hit, const engine::Vector3& point) const;
};
ENUM_NAMES(ActionRaycast::DirectionMode, FromOriginForward, ToSetDestination)

} // namespace Vel
