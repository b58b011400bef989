#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Quaternion.h"
#include "engine/scene/Component.h"
#include "interaction/dragging/TransformType.h"
#include "scripting/MoveMethod.h"

namespace Vel
{

class Marker;

/// Lets scripts move, turn and scale its object over time. The three go on side by side.
class Moveable : public engine::Component
{
    REFLECT(Moveable, engine::Component)

public:
    /// To a position, Euler angles in degrees, or a scale: in the world, or against the parent. Without a time at once.
    /// With `doEulerRotation` the angles change one by one, which also allows for whole turns. The curve is for
    /// CustomCurve. With `clearExisting` every other move ends where it is.
    void Move(const engine::Vector3& newVector, MoveMethod moveMethod, bool inWorldSpace, float transitionTime,
              TransformType transformType, bool doEulerRotation, const engine::Curve& timeCurve, bool clearExisting);
    /// Until it matches the marker's place, rotation and scale.
    void Move(const Marker& marker, MoveMethod moveMethod, bool inWorldSpace, float transitionTime,
              const engine::Curve& timeCurve);
    /// At once.
    void FinishMoving();
    /// It stays where it is.
    void StopMoving();

    bool IsMoving(TransformType transformType) const;
    bool IsMoving() const { return position.IsRunning() || rotation.IsRunning() || scale.IsRunning(); }

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    struct Change
    {
        float duration = 0; ///< seconds; 0 when nothing changes
        double startTime = 0;
        MoveMethod method = MoveMethod::Linear;
        engine::Curve curve;

        bool IsRunning() const { return duration > 0; }
        bool IsOver() const;
        float GetPart() const;
        engine::Vector3 Blend(const engine::Vector3& from, const engine::Vector3& to) const;
    };

    bool isInWorldSpace = false; ///< of the last move
    bool isEulerRotation = false;
    Change position;
    engine::Vector3 startPosition;
    engine::Vector3 endPosition;
    Change rotation;
    engine::Vector3 startAngles;
    engine::Vector3 endAngles;
    engine::Quaternion startRotation;
    engine::Quaternion endRotation;
    Change scale;
    engine::Vector3 startScale;
    engine::Vector3 endScale;

    engine::Vector3 GetPosition() const;
    void SetPosition(const engine::Vector3& newPosition);
    engine::Vector3 GetAngles() const;
    void SetAngles(const engine::Vector3& degrees);
    engine::Quaternion GetRotation() const;
    void SetRotation(const engine::Quaternion& newRotation);
    void SetWorldScale(const engine::Vector3& newScale);
    void ApplyAtOnce(const engine::Vector3& newVector, TransformType transformType);

    void UpdatePosition();
    void UpdateRotation();
    void UpdateScale();
};

} // namespace Vel
