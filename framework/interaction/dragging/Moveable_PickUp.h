#pragma once
#include "interaction/dragging/DragBase.h"
#include <optional>

namespace Vel
{

class Interaction;

/// A body that the player lifts and carries in front of the camera, and may turn and throw.
class Moveable_PickUp : public DragBase
{
    REFLECT(Moveable_PickUp, DragBase, allowRotation, breakForce, allowThrow, chargeTime, pullbackDistance, throwForce,
            autoSetConstraints, maxAngularVelocity, maxDistance, minDistance, actionListSource, interactionOnGrab,
            interactionOnDrop, actionListAssetOnGrab, actionListAssetOnDrop, moveParameterID, dropParameterID,
            initialLift)

public:
    bool allowRotation = false;
    float breakForce = 300; ///< for those who hold it by a joint
    bool allowThrow = false;
    float chargeTime = 0.5f;       ///< seconds to a full throw
    float pullbackDistance = 0.6f; ///< how near a full charge draws it
    float throwForce = 400;
    bool autoSetConstraints = true; ///< it doesn't turn by itself while it is held
    float maxAngularVelocity = 7;
    float maxDistance = 1; ///< from the camera, when it is grabbed
    float minDistance = 0.2f;
    ActionListSource actionListSource = ActionListSource::InScene;
    engine::Ref<Interaction> interactionOnGrab;
    engine::Ref<Interaction> interactionOnDrop;
    engine::Ref<ActionListAsset> actionListAssetOnGrab;
    engine::Ref<ActionListAsset> actionListAssetOnDrop;
    int moveParameterID = -1; ///< the script's parameter that takes this object; -1 for none
    int dropParameterID = -1;
    float initialLift = 0.05f; ///< how far above the cursor it is carried

    void UpdateMovement() override;
    bool CanToggleCursor() const override { return !isChargingThrow && !inRotationMode; }
    void Grab(const engine::Vector3& grabPosition) override;
    void LetGo(bool ignoreInteractions = false) override;
    void ApplyDragForce(const engine::Vector3& force, const engine::Vector3& mousePosition,
                        float newDistanceToCamera) override;

    // For game code that carries it

    /// Where it goes instead of following the cursor.
    void OverrideMoveToPosition(const engine::Vector3& position) { moveToPositionOverride = position; }
    void ClearMoveOverride() { moveToPositionOverride.reset(); }
    engine::Vector3 MoveToPosition() const { return moveToPositionOverride.value_or(worldMousePosition); }
    engine::Vector3 FixedJointPosition() const;
    /// As far as there is room.
    void SetFixedJointPosition(const engine::Vector3& position);
    void UnsetFixedJoint();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void UpdateZoom() override;

private:
    bool isChargingThrow = false;
    float throwCharge = 0; ///< from 0 to 1
    double chargeStartTime = 0;
    bool inRotationMode = false;
    float originalDistanceToCamera = 0; ///< at which it is carried
    engine::Vector3 currentTorque;
    engine::Vector2 screenMousePosition;
    engine::Vector3 worldMousePosition;
    engine::Vector3 deltaMovement; ///< the speed at which it follows
    bool cursorUnlockedWhenRotate = false;
    engine::Vector2 lockedScreenOffset; ///< what the cursor has moved while it turned the object
    engine::Vector2 startRotationMousePosition;
    std::optional<engine::Vector3> moveToPositionOverride;

    void ReadInputs();
    void SetRotationMode(bool isOn);
    void ChargeThrow();
    void ReleaseThrow();
    engine::Vector3 GetWorldMousePosition();
    float GetAlignedDistance(engine::Vector2 screenPosition) const;
    void UpdateFixedJoint();
    void RunInteraction(bool onGrab);
};

} // namespace Vel
