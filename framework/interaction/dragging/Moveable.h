#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Curve.h"
#include "engine/math/Quaternion.h"
#include "engine/scene/Component.h"
#include "interaction/dragging/TransformType.h"
#include "scripting/MoveMethod.h"

namespace engine
{
class Body2D;
class Body3D;
} // namespace engine

namespace Vel
{

class Marker;
struct MoveableData;

/// Lets scripts move, turn and scale its object over time. The three go on side by side.
class Moveable : public engine::Component
{
    REFLECT(Moveable, engine::Component, _moveWithRigidbody, predictCollisions)
    REFLECT_OPERATIONS(Kill)

public:
    bool _moveWithRigidbody = false; ///< takes along and pushes what is in its way
    bool predictCollisions = false;  ///< doesn't start a move that would hit something

    /// To a position, Euler angles in degrees, or a scale: in the world, or against the parent. Without a time at once.
    /// With `doEulerRotation` the angles change one by one, which also allows for whole turns. The curve is for
    /// CustomCurve. With `clearExisting` every other move ends where it is.
    void Move(const engine::Vector3& newVector, MoveMethod moveMethod, bool inWorldSpace, float transitionTime,
              TransformType transformType, bool doEulerRotation, const engine::Curve& timeCurve, bool clearExisting);
    /// Until it matches the marker's place, rotation and scale.
    void Move(const Marker& marker, MoveMethod moveMethod, bool inWorldSpace, float transitionTime,
              const engine::Curve& timeCurve);
    /// It stays where it is.
    void StopMoving();
    void Kill() { StopMoving(); }
    /// It is at once where it was going.
    void EndMovement();
    /// Only puts the object there: the moves go on, and place it anew in the next frame.
    void PlaceAtEnd();

    bool IsMoving(TransformType transformType) const;
    bool IsMoving() const { return position.IsRunning() || rotation.IsRunning() || scale.IsRunning(); }
    /// In the world; zero when it isn't going anywhere.
    engine::Vector3 GetTargetPosition() const;

    // Through the physics body, where there is one: then it happens in the next physics step.
    void SetPosition(const engine::Vector3& newPosition);
    void SetLocalPosition(const engine::Vector3& newPosition);
    void SetRotation(const engine::Quaternion& newRotation);
    void SetLocalRotation(const engine::Quaternion& newRotation);

    engine::Body3D* Rigidbody() const { return _rigidbody; }

    /// Puts the ends of its moves into the record, which holds its place in the world or against the parent.
    void SaveData(MoveableData& data, bool isRecordInWorldSpace) const;
    /// After the object has been placed as the record says.
    void LoadData(const MoveableData& data);

protected:
    /// It goes nowhere, but may go on turning and scaling.
    void StopWay() { position = {}; }

    /// Along an arc about the origin.
    static engine::Vector3 SlerpVector(const engine::Vector3& from, const engine::Vector3& to, float t);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    struct Change
    {
        float duration = 0; ///< seconds; 0 when nothing changes
        double startTime = 0;
        MoveMethod method = MoveMethod::Linear;
        engine::Curve curve;
        bool isInWorldSpace = false;

        bool IsRunning() const { return duration > 0; }
        bool IsOver() const;
        float GetPart() const;
        engine::Vector3 Blend(const engine::Vector3& from, const engine::Vector3& to) const;
    };

    engine::Ref<engine::Body3D> _rigidbody;
    engine::Ref<engine::Body2D> _rigidbody2D;

    Change position;
    engine::Vector3 startPosition;
    engine::Vector3 endPosition;
    Change rotation;
    bool isEulerRotation = false;
    engine::Vector3 startAngles;
    engine::Vector3 endAngles;
    engine::Quaternion startRotation;
    engine::Quaternion endRotation;
    Change scale;
    engine::Vector3 startScale;
    engine::Vector3 endScale;

    void Place(const engine::Vector3& newPosition, bool inWorldSpace);
    void Turn(const engine::Quaternion& newRotation, bool inWorldSpace);
    void SetAngles(const engine::Vector3& degrees, bool inWorldSpace);
    void SetWorldScale(const engine::Vector3& newScale);
    void ApplyAtOnce(const engine::Vector3& newVector, TransformType transformType, bool inWorldSpace);
    bool WouldCollide(const engine::Vector3& target) const;
    void StopBody();
    engine::Vector3 FromParent(const engine::Vector3& localPosition) const;
    engine::Quaternion GetParentRotation() const;

    void UpdatePosition();
    void UpdateRotation();
    void FaceForward() const;
    void UpdateScale();
};

} // namespace Vel
