/*
 * Makes rotations from angles, an axis or directions, reads angles back and blends between
 * rotations. `LookRotation` falls back on `FromToRotation`, which uses `AngleAxis` for opposite
 * directions, and all the interpolations end in `Blend`. A quaternion and its negative are the
 * same rotation, so `Blend`, `Angle` and `SlerpUnclamped` allow for either sign. Conversions to
 * and from Euler angles calculate in double to keep the noise small.
 */
#include "engine/math/Quaternion.h"

#include <numbers>

namespace engine
{
namespace
{

constexpr double radians = std::numbers::pi / 180;

/// An angle as a person would have set it: in [0, 360), and freed of the noise that a rotation adds.
float ToCleanAngle(double angleInRadians)
{
    // In degrees: 89.99996 is within this of 90 and becomes 90, while 12.3454 is too far from
    // 12.345 and stays.
    constexpr double noise = 5e-5;

    double degrees = angleInRadians / radians;
    // The angles come from atan2, between -180 and 180, so one full turn is enough.
    if (degrees < 0) degrees += 360;

    const double threeDecimals = std::nearbyint(degrees * 1000) / 1000;
    if (std::abs(degrees - threeDecimals) < noise) degrees = threeDecimals;
    // Snapping can reach 360, as -0.00001 does by way of 359.99999; this makes it 0.
    return NormalizeAngle(static_cast<float>(degrees));
}

/// The rotation that turns the three axes into these.
Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward)
{
    // Start from the largest component, which is safe to divide by.
    const float trace = right.x + up.y + forward.z;
    // The axes must have length 1 and stand at right angles. Each branch gives the quaternion
    // times four times one of its own parts, a factor that normalising removes. Unturned axes have
    // trace 3 and give {0, 0, 0, 4}, the identity.
    Quaternion result;
    if (trace > 0) result = {up.z - forward.y, forward.x - right.z, right.y - up.x, 1 + trace};
    else if (right.x >= up.y && right.x >= forward.z)
        result = {1 + right.x - up.y - forward.z, right.y + up.x, right.z + forward.x, up.z - forward.y};
    else if (up.y >= forward.z)
        result = {right.y + up.x, 1 - right.x + up.y - forward.z, up.z + forward.y, forward.x - right.z};
    else result = {right.z + forward.x, up.z + forward.y, 1 - right.x - up.y + forward.z, right.y - up.x};
    return result.Normalized();
}

Quaternion Blend(const Quaternion& from, float fromWeight, const Quaternion& to, float toWeight)
{
    // Of the two ways round, take the short one.
    if (Dot(from, to) < 0) toWeight = -toWeight;
    // Only the ratio of the weights counts, since the sum is normalised: 1 and 1 give the same
    // middle as 0.5 and 0.5.
    return Quaternion{from.x * fromWeight + to.x * toWeight, from.y * fromWeight + to.y * toWeight,
                      from.z * fromWeight + to.z * toWeight, from.w * fromWeight + to.w * toWeight}
        .Normalized();
}

} // namespace

// Turns about z first, then x, then y; `ToEuler` relies on this order. 90 degrees about y alone
// give about {0, 0.7071, 0, 0.7071}.
Quaternion Quaternion::FromEuler(const Vector3& degrees)
{
    const double halfX = degrees.x * radians / 2;
    const double halfY = degrees.y * radians / 2;
    const double halfZ = degrees.z * radians / 2;
    const double sinX = std::sin(halfX), cosX = std::cos(halfX);
    const double sinY = std::sin(halfY), cosY = std::cos(halfY);
    const double sinZ = std::sin(halfZ), cosZ = std::cos(halfZ);

    return {static_cast<float>(cosY * sinX * cosZ + sinY * cosX * sinZ),
            static_cast<float>(sinY * cosX * cosZ - cosY * sinX * sinZ),
            static_cast<float>(cosY * cosX * sinZ - sinY * sinX * cosZ),
            static_cast<float>(cosY * cosX * cosZ + sinY * sinX * sinZ)};
}

Vector3 Quaternion::ToEuler() const
{
    const double qx = x, qy = y, qz = z, qw = w;

    // The turned forward axis. The turn about z comes first and leaves this axis alone, so its
    // height gives x and its heading gives y.
    const double forwardX = 2 * (qx * qz + qw * qy);
    const double forwardY = 2 * (qy * qz - qw * qx);
    const double forwardZ = qw * qw - qx * qx - qy * qy + qz * qz;
    const double level = std::hypot(forwardX, forwardZ);
    // `level` is not negative, so x stays within 90 degrees of 0. Angles beyond come back as
    // others for the same rotation: (100, 0, 0) as (80, 180, 180).
    const double angleX = std::atan2(-forwardY, level);

    // Looking straight up or down, turns about y and z are the same: all of it counts as y.
    if (level < 1e-4)
    {
        // Forward has no heading here, so the right axis supplies it: (90, 30, 10) comes back as
        // (90, 20, 0).
        const double rightX = qw * qw + qx * qx - qy * qy - qz * qz;
        const double rightZ = 2 * (qx * qz - qw * qy);
        return {ToCleanAngle(angleX), ToCleanAngle(std::atan2(-rightZ, rightX)), 0};
    }

    // Both hold the cosine of x as a factor, which is above 0 here and cancels out in atan2.
    const double rightY = 2 * (qx * qy + qw * qz);
    const double upY = qw * qw - qx * qx + qy * qy - qz * qz;
    return {ToCleanAngle(angleX), ToCleanAngle(std::atan2(forwardX, forwardZ)), ToCleanAngle(std::atan2(rightY, upY))};
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis)
{
    const Vector3 direction = axis.Normalized();
    // An axis without a direction turns nothing.
    if (direction == Vector3::Zero) return Identity;

    // Quaternions hold half the angle: 180 degrees about y give {0, 1, 0, 0}.
    const double half = degrees * radians / 2;
    const Vector3 part = direction * static_cast<float>(std::sin(half));
    return {part.x, part.y, part.z, static_cast<float>(std::cos(half))};
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up)
{
    const Vector3 newForward = forward.Normalized();
    // `up` need not stand at right angles to `forward`, as the second cross product below
    // straightens it. If the two are parallel there is no right axis, and the shortest turn from
    // `Forward` has to do.
    const Vector3 newRight = Cross(up, newForward).Normalized();
    if (newRight == Vector3::Zero) return FromToRotation(Vector3::Forward, newForward);
    return FromAxes(newRight, Cross(newForward, newRight), newForward);
}

Quaternion Quaternion::FromToRotation(const Vector3& from, const Vector3& to)
{
    const Vector3 start = from.Normalized();
    const Vector3 end = to.Normalized();
    if (start == Vector3::Zero || end == Vector3::Zero) return Identity;

    // Near -1 both the cross product and 1 + cosine approach 0, which leaves no reliable axis to
    // normalise.
    const float cosine = Dot(start, end);
    if (cosine < -0.999999f)
    {
        // Opposite directions: any axis across them will do.
        const Vector3 axis = Cross(std::abs(start.y) < 0.9f ? Vector3::Up : Vector3::Right, start);
        return AngleAxis(180, axis);
    }
    const Vector3 axis = Cross(start, end);
    // Halves the angle without trigonometry: at 90 degrees the axis has length 1 and w is 1, and
    // normalising makes both 0.7071.
    return Quaternion{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
}

Quaternion Quaternion::Normalized() const
{
    const float length = std::sqrt(Dot(*this, *this));
    // Keeps a blend whose parts cancel out from dividing by almost 0.
    if (length <= 1e-5f) return Identity;
    return {x / length, y / length, z / length, w / length};
}

float Angle(const Quaternion& from, const Quaternion& to)
{
    const Quaternion turn = to * from.Inverse();
    // The absolute w keeps the result from 0 to 180. Unlike acos, atan2 stays exact for small
    // turns.
    return 2 * std::atan2(Vector3(turn.x, turn.y, turn.z).Length(), std::abs(turn.w)) * radiansToDegrees;
}

Quaternion Lerp(const Quaternion& from, const Quaternion& to, float t)
{
    return LerpUnclamped(from, to, Clamp01(t));
}

Quaternion LerpUnclamped(const Quaternion& from, const Quaternion& to, float t)
{
    return Blend(from, 1 - t, to, t);
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t)
{
    return SlerpUnclamped(from, to, Clamp01(t));
}

Quaternion SlerpUnclamped(const Quaternion& from, const Quaternion& to, float t)
{
    // The absolute value matches the short way that `Blend` takes. Rounding can lift the dot
    // product above 1, where acos gives no number.
    const float angle = std::acos(std::min(std::abs(Dot(from, to)), 1.0f));
    const float sine = std::sin(angle);
    // Almost equal rotations would divide by almost 0, and a straight blend is as good there.
    if (sine < 1e-4f) return LerpUnclamped(from, to, t);
    // These weights turn at an even speed. Halfway through a 90 degree turn `angle` is 45 degrees,
    // and both weights are 0.3827 / 0.7071 = 0.541.
    return Blend(from, std::sin((1 - t) * angle) / sine, to, std::sin(t * angle) / sine);
}

} // namespace engine
