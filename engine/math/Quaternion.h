#pragma once
#include "engine/math/Angles.h"
#include "engine/math/Vector3.h"

namespace engine
{

/// A rotation. Angles are in degrees; a positive one turns anticlockwise, seen along the axis.
struct Quaternion
{
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    static const Quaternion Identity;

    /// Turns about z first, then about x, then about y.
    static Quaternion FromEuler(const Vector3& degrees);

    /// Each angle is in [0, 360). Angles that were set with up to three decimals read back exactly.
    Vector3 ToEuler() const;

    static Quaternion AngleAxis(float degrees, const Vector3& axis);

    /// Turns z into the direction `forward`, and y as near to `up` as that allows.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up);

    /// The shortest turn of one direction into the other.
    static Quaternion FromToRotation(const Vector3& from, const Vector3& to);

    Quaternion Normalized() const;
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
};

inline constexpr Quaternion Quaternion::Identity{};

/// Turns by `b` first, then by `a`.
constexpr Quaternion operator*(const Quaternion& a, const Quaternion& b)
{
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

constexpr Vector3 operator*(const Quaternion& rotation, const Vector3& vector)
{
    const Vector3 axis{rotation.x, rotation.y, rotation.z};
    const Vector3 turned = 2 * Cross(axis, vector);
    return vector + rotation.w * turned + Cross(axis, turned);
}

constexpr float Dot(const Quaternion& a, const Quaternion& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

/// The same rotation but for rounding noise.
constexpr bool operator==(const Quaternion& a, const Quaternion& b)
{
    return Dot(a, b) > 0.999999f;
}

/// The angle of the turn that leads from one to the other, from 0 to 180.
float Angle(const Quaternion& from, const Quaternion& to);

/// Blends straight and normalises: cheap, but faster in the middle.
Quaternion Lerp(const Quaternion& from, const Quaternion& to, float t);
Quaternion LerpUnclamped(const Quaternion& from, const Quaternion& to, float t);

/// Turns at an even speed.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);
Quaternion SlerpUnclamped(const Quaternion& from, const Quaternion& to, float t);

} // namespace engine
