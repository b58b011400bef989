#pragma once
#include "camera/_Camera.h"
#include "engine/math/Curve.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Layers.h"
#include "scripting/LerpUtils.h"
#include <optional>

namespace Vel
{

class Player;
class PlayerStart;

/// Goes round its target at a distance, as the player turns it, and keeps out of walls. Its engine camera lies on a
/// child. Angles are in degrees: the spin about the world's up axis, the pitch positive when it looks down.
class GameCameraThirdPerson : public _Camera
{
    REFLECT(GameCameraThirdPerson, _Camera, spinAxis, pitchAxis, requireLockedCursor, allowCutsceneControl,
            allowConversationControl, intialDirectionAngles, initialDirection, initialOnSwitch, inputInfluence,
            maxInput, topRegion, midRegion, bottomRegion, normalDistance, fastDistanceFactor, distanceAcceleration,
            distanceInfluenceAcceleration, targetMovementInfluencesSpin, targetSpinAcceleration, targetSpinInfluence,
            targetSpinDelay, edgeCurvature, edgeCurve, targetMovementInfluencesPitch, targetPitchInfluence,
            targetPitchRestAngle, pitchAcceleration, minPitch, maxPitch, doLimitSpin, minSpin, maxSpin, spinLimitOffset,
            spinAcceleration, heightOffsetCurve, heightOffset, horizontalOffset, detectCollisions, collisionLayerMask,
            minimumDistance, wallSeparator, heightChangeInfluenceLimit, maxRaycastDistance, lookAtCurve, zoomLimit,
            zoomAxis, zoomSpeed, zoomMethod, inputSmoothing, focalPointIsTarget, updateMethod)

public:
    enum class InitialDirection
    {
        BehindTarget,
        PreviousCameraSpin,
        PreviousCameraDirection,
        PreviousCameraRelativePosition,
        SetAngles,
        None
    };
    enum class ZoomMethod
    {
        None,
        AxisControlsDistance,
        ButtonControlsFOV
    };
    enum class UpdateMethod
    {
        Update,
        LateUpdate
    };

    /// How it looks at the target from one height.
    struct RegionInfluence
    {
        REFLECT_VALUE(RegionInfluence, heightOffset, distance)

        float heightOffset = 1.5f;
        float distance = 2;
    };

    struct Angles
    {
        float pitch = 0;
        float spin = 0;
    };

    // Input
    std::string spinAxis = "CursorHorizontal";
    std::string pitchAxis = "CursorVertical";
    bool requireLockedCursor = false;
    bool allowCutsceneControl = false;
    bool allowConversationControl = false;
    engine::Vector2 inputInfluence = {3, 3};
    engine::Vector2 maxInput = {3, 3};
    engine::Vector2 inputSmoothing = {0.3f, 0.3f}; ///< 0 for none

    // Where it begins
    engine::Vector2 intialDirectionAngles; ///< spin and pitch
    InitialDirection initialDirection = InitialDirection::BehindTarget;
    bool initialOnSwitch = false; ///< also whenever the player comes to see through it

    // Distance and height, at the highest, the middle and the lowest pitch
    RegionInfluence topRegion, midRegion, bottomRegion;
    float normalDistance = 2;
    float fastDistanceFactor = 2; ///< when the target moves fast; 0 for no change
    float distanceAcceleration = 5;
    float distanceInfluenceAcceleration = 10;
    engine::Curve heightOffsetCurve = engine::Curve::Linear(-1, -1, 1, 1);
    float heightOffset = 0;
    float horizontalOffset = 0;

    // Spin
    bool targetMovementInfluencesSpin = true;
    float targetSpinAcceleration = 2;
    float targetSpinInfluence = 1;
    float targetSpinDelay = 2; ///< seconds after the player's last turn
    bool doLimitSpin = false;
    float minSpin = -80, maxSpin = 80;
    float spinLimitOffset = 0;
    float spinAcceleration = 8;

    // Pitch
    float edgeCurvature = 0; ///< the part of the spin's range in which the pitch's range narrows
    engine::Curve edgeCurve = {
        {{0, 0, 0, 0}, {0.2f, 0.003f, 0, 0}, {0.715f, 0.263f, 1, 1}, {0.9363f, 0.648f, 2.5f, 2.5f}, {1, 1, 11, 0}}};
    bool targetMovementInfluencesPitch = true;
    float targetPitchInfluence = 1;
    float targetPitchRestAngle = 0;
    float pitchAcceleration = 8;
    float minPitch = -80, maxPitch = 80;
    float heightChangeInfluenceLimit = 10; ///< while the target rises or falls

    // Walls
    bool detectCollisions = true;
    engine::LayerMask collisionLayerMask = 0;
    float minimumDistance = 0.2f;
    float wallSeparator = 0.1f;
    float maxRaycastDistance = 5;

    engine::Curve lookAtCurve = engine::Curve::Linear();
    float zoomLimit = 0.5f;
    std::string zoomAxis = "Mouse ScrollWheel";
    float zoomSpeed = 1;
    ZoomMethod zoomMethod = ZoomMethod::None;
    bool focalPointIsTarget = true;
    UpdateMethod updateMethod = UpdateMethod::LateUpdate;

    // --- Turning at once ---

    void SetInitialDirection();
    void SnapBehindTarget(float newDistance);
    void SnapToCurrentCamera(bool fromRelativePosition);
    void SnapToCurrentCameraSpin(float newPitchAngle);
    void SnapToOwnCameraAngle();
    /// To what a saved game has seen, whatever direction it begins with.
    void ReturnTo(const engine::Quaternion& rotation);
    void SnapToDirection(const engine::Vector3& forward, const engine::Vector3& right);
    void SnapToRotation(float newSpinAngle, float newPitchAngle, bool spinIsRelativeToTarget);
    /// To where it is heading.
    void SnapAngle();
    /// With which it would look along the transform.
    Angles GenerateTargetAngles(const engine::Transform& transform) const;

    /// Turns by itself to a spin and a pitch.
    void BeginAutoMove(float speed, engine::Vector2 targetAngles, bool relativeToTarget);
    bool IsAutoMoving() const { return autoMoveSpeed > 0; }

    /// Looks at something else.
    void SetLookAtOverride(engine::Transform* newLookAtOverride, float transitionTime);
    void ClearLookAtOverride(float transitionTime);
    bool IsLookAtInfluenceComplete() const { return lookAtInfluence >= 1; }
    engine::Transform* LookAtOverride() const { return lookAtOverride; }

    void SetTarget(engine::Transform* newTarget) { target = newTarget; }

    float SpinAngle() const { return actualSpinAngle; }
    float PitchAngle() const { return actualPitchAngle; }
    engine::Vector2 OffsetSpinLimits() const { return {minSpin + spinLimitOffset, maxSpin + spinLimitOffset}; }
    engine::Vector3 FocalPosition() const;
    engine::Vector2 LastFrameInput() const { return lastFrameInput; }

    float GetSpinAngle(const engine::Vector3& direction, const engine::Vector3& right) const;
    float GetPitchAngle(const engine::Transform& transform) const;
    float GetPitchAngle(const engine::Vector3& direction) const;
    /// As near as the limits allow.
    Angles ClampAngles(float pitchAngle, float spinAngle) const;

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    engine::Ref<Player> player;
    engine::Ref<engine::Camera> narrowView; ///< that leaves the player out, since there is no room
    bool hasReturned = false;
    engine::Vector2 lastFrameInput;

    // Angles: where it is, and where it is heading
    float actualSpinAngle = 0, targetSpinAngle = 0;
    float actualPitchAngle = 0, targetPitchAngle = 0;
    LerpUtils::FloatLerp spinLerp, pitchLerp;
    float targetSpinTimer = 0;
    float heightChangeInfluence = 0;
    float autoMoveSpeed = 0;
    Angles autoMoveTargetAngles;
    LerpUtils::FloatLerp autoMoveSpinLerp, autoMovePitchLerp;

    // The target's movement
    engine::Vector3 lastTargetPoint;
    engine::Vector3 targetVelocity;
    LerpUtils::Vector3Lerp targetVelocityLerp;

    // Distance
    float actualDistance = 0;
    float distanceInfluence = 0; ///< of the target's speed, from 0 to 1
    LerpUtils::FloatLerp distanceLerp, distanceInfluenceLerp;
    float pivotHeightOffset = 0;
    float zoomAmount = 1;
    float originalFOV = 0;
    LerpUtils::FloatLerp zoomLerp;

    // Looking at something else. Both times are negative on the way back.
    engine::Ref<engine::Transform> lookAtOverride;
    float lookAtTransitionTime = 0;
    float lookAtTransitionTotalTime = 0;
    float lookAtInfluence = 0;

    void OnSetPlayer(Player* newPlayer);
    void FollowPlayer(Player* newPlayer);
    void OnSwitchCamera(_Camera* fromCamera, _Camera* toCamera, float transitionTime);
    void OnOccupyPlayerStart(Player*, PlayerStart*);
    void OnFinishLoading(int) { SnapAngle(); }
    void OnTeleport(engine::SceneObject* object);
    void OnCharacterTeleport(Char* character, const engine::Vector3& position, const engine::Quaternion& rotation);

    // Each frame, in this order
    void DoUpdate();
    float GetPartOfLookAt() const;
    float GetOverrideInfluence();
    bool CanAcceptInput() const;
    bool AllowsControl() const;
    void UpdateZoom();
    engine::Vector2 ReadInput();
    void AddOverrideInfluence(float influence);
    void CalculateTargetVelocity();
    void AddTargetInfluence(engine::Vector2 input);
    void CalculateDistance();
    void AddInputInfluence(engine::Vector2 input);
    void CalculatePitchInfluence(bool isInstant);
    void UpdateActualAngles();
    void UpdatePosition();
    void UpdateRotation(float influence);

    void SetTargetAngles(Angles angles);
    void SetBothAngles(Angles angles);
    float GetTargetSpin() const;
    /// How far the camera can get from the focal point along this way. None when nothing is there.
    std::optional<float> FindWall(const engine::Vector3& way) const;
    /// None for nobody.
    void LeaveOut(engine::SceneObject* object);
};
ENUM_NAMES(GameCameraThirdPerson::InitialDirection, BehindTarget, PreviousCameraSpin, PreviousCameraDirection,
           PreviousCameraRelativePosition, SetAngles, None)
ENUM_NAMES(GameCameraThirdPerson::ZoomMethod, None, AxisControlsDistance, ButtonControlsFOV)
ENUM_NAMES(GameCameraThirdPerson::UpdateMethod, Update, LateUpdate)

} // namespace Vel
