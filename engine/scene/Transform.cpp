/*
 * Stores a place, turn and scale against the parent, and derives world values by walking up the
 * chain of parents on demand. The turn is held twice, as degrees and as a quaternion, and
 * whichever setter is used rewrites both together. Setters end in a fresh number from one shared
 * counter; the matrix cache compares the highest number along the chain with the one it was built
 * for, so a change to a parent needs no visit to its children. World setters convert through the
 * parent and then use the local ones.
 */
#include "engine/scene/Transform.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::Transform)

namespace engine
{

namespace
{

Vector3 Normalize(const Vector3& degrees)
{
    return {NormalizeAngle(degrees.x), NormalizeAngle(degrees.y), NormalizeAngle(degrees.z)};
}

/// The angles of a rotation. A turn about the view axis comes back as the round number that it was made from.
Vector3 ToDegrees(const Quaternion& rotation)
{
    Vector3 euler = rotation.ToEuler();
    // With x and y exactly 0, 89.99998 becomes 90, while 30.0004 is too far from a thousandth-free
    // value only if it misses 5e-5, so finer angles are kept as they are.
    const float round = std::round(euler.z * 1000) / 1000;
    const bool isNoise = std::abs(euler.z - round) < 5e-5f;
    if (euler.x == 0 && euler.y == 0 && isNoise) euler.z = NormalizeAngle(round);
    return euler;
}

/// How a rotation looks below such a scale: a mirror turns it the other way.
Quaternion Mirror(const Quaternion& rotation, const Vector3& scale)
{
    // Each axis is multiplied by the signs of the other two: scale (-1, 1, 1) keeps the turn about
    // x and reverses those about y and z.
    const float x = std::copysign(1.0f, scale.x), y = std::copysign(1.0f, scale.y), z = std::copysign(1.0f, scale.z);
    return {y * z * rotation.x, x * z * rotation.y, x * y * rotation.z, rotation.w};
}

/// The same for an angle in the plane.
float MirrorAngle(float degrees, const Vector3& scale)
{
    // Two mirrored axes cancel out, so scale (-1, -1, 1) leaves the angle as it is.
    return (scale.x < 0) != (scale.y < 0) ? -degrees : degrees;
}

/// What undoes a scale; an axis of scale 0 has no way back and stays 0.
float Divide(float value, float scale)
{
    return scale == 0 ? 0 : value / scale;
}

} // namespace

const Transform* Transform::Parent() const
{
    const SceneObject* parent = Owner().GetParent();
    return parent ? &parent->transform : nullptr;
}

void Transform::MarkChanged()
{
    // The counter is shared so that a new number exceeds all earlier ones. With a child at 7 and
    // its parent changing from 5 to 8, the child's stamp rises to 8; separate counters could leave
    // the maximum unchanged.
    changed = ++latestStamp;
}

std::uint64_t Transform::GetStamp() const
{
    std::uint64_t stamp = 0;
    for (const Transform* transform = this; transform; transform = transform->Parent())
    {
        stamp = std::max(stamp, transform->changed);
    }
    return stamp;
}

void Transform::SetLocalPosition(const Vector3& position)
{
    localPosition = position;
    MarkChanged();
}

Vector3 Transform::GetPosition() const
{
    const Transform* parent = Parent();
    return parent ? parent->ToWorld(localPosition) : localPosition;
}

void Transform::SetPosition(const Vector3& position)
{
    const Transform* parent = Parent();
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void Transform::SetLocalEuler(const Vector3& degrees)
{
    localEuler = Normalize(degrees);
    localRotation = Quaternion::FromEuler(localEuler);
    MarkChanged();
}

Vector3 Transform::GetEuler() const
{
    if (!Parent()) return localEuler;

    float angle = 0;
    for (const Transform* transform = this; transform; transform = transform->Parent())
    {
        if (!transform->IsTurnedInPlane()) return GetRotation().ToEuler();
        // The sum so far is mirrored by each parent's scale before that parent's angle is added:
        // 30 under a parent at 90 with scale (-1, 1, 1) gives 90 - 30 = 60.
        angle = transform->localEuler.z + (transform == this ? 0 : MirrorAngle(angle, transform->localScale));
    }
    return {0, 0, NormalizeAngle(angle)};
}

void Transform::SetEuler(const Vector3& degrees)
{
    const Transform* parent = Parent();
    if (!parent) return SetLocalEuler(degrees);

    const Vector3 parentEuler = parent->GetEuler();
    const bool isInPlane = parentEuler.x == 0 && parentEuler.y == 0 && degrees.x == 0 && degrees.y == 0;
    // Reverses the sum in GetEuler: 60 in the world under that parent at 90 leaves -30, which the
    // mirror turns into 30. The world scale is needed because mirrors further up count too.
    if (isInPlane) return SetLocalEuler({0, 0, MirrorAngle(degrees.z - parentEuler.z, parent->GetWorldScale())});

    SetRotation(Quaternion::FromEuler(degrees));
}

void Transform::SetLocalRotation(const Quaternion& rotation)
{
    localRotation = rotation.Normalized();
    localEuler = ToDegrees(localRotation);
    MarkChanged();
}

Quaternion Transform::GetRotation() const
{
    Quaternion rotation = localRotation;
    // Works outwards from the object, so each parent's mirror acts on everything gathered below it
    // before its own turn is applied.
    for (const Transform* parent = Parent(); parent; parent = parent->Parent())
        rotation = parent->localRotation * Mirror(rotation, parent->localScale);
    return rotation;
}

void Transform::SetRotation(const Quaternion& rotation)
{
    const Transform* parent = Parent();
    SetLocalRotation(parent ? parent->ToLocal(rotation) : rotation);
}

Quaternion Transform::ToLocal(const Quaternion& worldRotation) const
{
    const Transform* parent = Parent();
    const Quaternion inParent = parent ? parent->ToLocal(worldRotation) : worldRotation;
    // Parents are undone first, then this turn, then this mirror. Mirroring twice changes nothing,
    // so the same function serves both directions.
    return Mirror(localRotation.Inverse() * inParent, localScale);
}

void Transform::Rotate(const Vector3& degrees)
{
    const bool isInPlane = IsTurnedInPlane() && degrees.x == 0 && degrees.y == 0;
    // Adding degrees avoids rounding through quaternions: 350 plus 20 is stored as 10.
    if (isInPlane) return SetLocalEuler(localEuler + degrees);

    SetLocalRotation(localRotation * Quaternion::FromEuler(degrees));
}

void Transform::RotateAround(const Vector3& point, const Vector3& axis, float degrees)
{
    const Quaternion turn = Quaternion::AngleAxis(degrees, axis);
    // Turns the offset from the point: an object at (2, 0, 0) turned 180 degrees about z around
    // (1, 0, 0) lands at the origin.
    SetPosition(point + turn * (GetPosition() - point));
    SetRotation(turn * GetRotation());
}

void Transform::LookAt(const Vector3& point, const Vector3& up)
{
    const Vector3 direction = point - GetPosition();
    // A point at the object's own position gives no direction, so the turn stays.
    if (direction.Normalized() == Vector3::Zero) return;

    SetRotation(Quaternion::LookRotation(direction, up));
}

void Transform::SetLocalScale(const Vector3& scale)
{
    localScale = scale;
    MarkChanged();
}

Vector3 Transform::GetWorldScale() const
{
    const Transform* parent = Parent();
    // Turns are ignored here: a child turned by 90 about z under scale (2, 1, 1) still reports (2,
    // 1, 1).
    return parent ? parent->GetWorldScale() * localScale : localScale;
}

void Transform::SetWorldPlace(const Vector3& position, const Vector3& euler, const Vector3& scale)
{
    const Transform* parent = Parent();
    const Vector3 parentScale = parent ? parent->GetWorldScale() : Vector3::One;
    SetLocalScale({Divide(scale.x, parentScale.x), Divide(scale.y, parentScale.y), Divide(scale.z, parentScale.z)});
    SetEuler(euler);
    SetPosition(position);
}

const Matrix4& Transform::GetLocalToWorld() const
{
    const std::uint64_t stamp = GetStamp();
    // The cached stamp starts at the largest value, so the first call builds the matrix even if
    // the stamp is still 0.
    if (worldStamp == stamp) return localToWorld;

    const Matrix4 local = Matrix4::TRS(localPosition, localRotation, localScale);
    const Transform* parent = Parent();
    localToWorld = parent ? parent->GetLocalToWorld() * local : local;
    worldStamp = stamp;
    return localToWorld;
}

Vector3 Transform::ToWorld(const Vector3& localPoint) const
{
    return GetLocalToWorld().MultiplyPoint(localPoint);
}

Vector3 Transform::ToLocal(const Vector3& worldPoint) const
{
    const Transform* parent = Parent();
    const Vector3 inParent = parent ? parent->ToLocal(worldPoint) : worldPoint;
    // Undoes the matrix steps in reverse. With position 10, scale 2 and no turn, 14 becomes 4 and
    // then 2.
    const Vector3 turned = localRotation.Inverse() * (inParent - localPosition);
    return {Divide(turned.x, localScale.x), Divide(turned.y, localScale.y), Divide(turned.z, localScale.z)};
}

} // namespace engine
