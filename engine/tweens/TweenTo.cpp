/*
 * Builds the tweens of a transform out of `TweenValue`, each from a way to read and a way to write
 * a local value. The reading happens when the tween begins, not when it is made, so a step of a
 * sequence starts from where the steps before it have left the object.
 */
#include "engine/tweens/TweenTo.h"
#include "engine/math/Angles.h"
#include "engine/scene/Transform.h"

namespace engine
{

namespace
{

template <float Vector3::*axis>
TweenRun TweenAxis(Transform& transform, float end, float seconds, Reaction onComplete)
{
    const auto get = [](Transform& moved) { return moved.GetLocalPosition().*axis; };
    const auto set = [](Transform& moved, float value)
    {
        // The position is read anew at every write and only one axis is changed, so tweens of X
        // and Y can run on the same transform together.
        Vector3 position = moved.GetLocalPosition();
        position.*axis = value;
        moved.SetLocalPosition(position);
    };
    return TweenValue(transform, get, set, end, seconds, std::move(onComplete));
}

} // namespace

TweenRun TweenPosition(Transform& transform, const Vector3& end, float seconds, Reaction onComplete)
{
    return TweenValue(transform, &Transform::GetLocalPosition, &Transform::SetLocalPosition, end, seconds,
                      std::move(onComplete));
}

TweenRun TweenPositionX(Transform& transform, float end, float seconds, Reaction onComplete)
{
    return TweenAxis<&Vector3::x>(transform, end, seconds, std::move(onComplete));
}

TweenRun TweenPositionY(Transform& transform, float end, float seconds, Reaction onComplete)
{
    return TweenAxis<&Vector3::y>(transform, end, seconds, std::move(onComplete));
}

TweenRun TweenScale(Transform& transform, const Vector3& end, float seconds, Reaction onComplete)
{
    return TweenValue(transform, &Transform::GetLocalScale, &Transform::SetLocalScale, end, seconds,
                      std::move(onComplete));
}

TweenRun TweenRotation(Transform& transform, const Vector3& degrees, float seconds, Reaction onComplete)
{
    // The same angles as where it stands, but those from which the straight way is the shortest.
    const auto nearest = [degrees](Transform& turned)
    {
        const Vector3 now = turned.GetLocalEuler();
        // From 350 to 10 degrees the difference is 20, so it starts at -10 and turns by 20 instead
        // of going back by 340.
        return degrees -
               Vector3(DeltaAngle(now.x, degrees.x), DeltaAngle(now.y, degrees.y), DeltaAngle(now.z, degrees.z));
    };
    return TweenValue(transform, nearest, &Transform::SetLocalEuler, degrees, seconds, std::move(onComplete));
}

TweenRun TweenTurn(Transform& transform, const Vector3& degrees, float seconds, Reaction onComplete)
{
    const TweenRun tween = TweenValue(transform, &Transform::GetLocalEuler, &Transform::SetLocalEuler, degrees, seconds,
                                      std::move(onComplete));
    // `TweenValue` has already played it, but the end is worked out only at its first run, so the
    // setting still counts. The cast holds because a `Vector3` end makes a `ValueTween<Vector3>`.
    static_cast<ValueTween<Vector3>&>(*tween).isRelative = true;
    return tween;
}

} // namespace engine
