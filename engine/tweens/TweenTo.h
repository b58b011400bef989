#pragma once
#include "engine/math/Vector3.h"
#include "engine/tweens/ValueTween.h"
#include <type_traits>

/// Each starts a tween at once and returns it, for more settings or a sequence. Places and angles are local ones.
///     TweenPosition(hand.transform, Vector3::Zero, 0.5f, {this, &Board::OnHandArrived});
///     TweenValue(slider, &Slider::GetValue, &Slider::SetValue, 1.0f, fillTime)->ease = Ease::Linear;
namespace engine
{

class Transform;

using TweenRun = std::shared_ptr<Tween>;

TweenRun TweenPosition(Transform& transform, const Vector3& end, float seconds, Reaction onComplete = {});
TweenRun TweenPositionX(Transform& transform, float end, float seconds, Reaction onComplete = {});
TweenRun TweenPositionY(Transform& transform, float end, float seconds, Reaction onComplete = {});
TweenRun TweenScale(Transform& transform, const Vector3& end, float seconds, Reaction onComplete = {});
/// The shortest way to these angles.
TweenRun TweenRotation(Transform& transform, const Vector3& degrees, float seconds, Reaction onComplete = {});
/// On from where it stands, also more than once around.
TweenRun TweenTurn(Transform& transform, const Vector3& degrees, float seconds, Reaction onComplete = {});

/// Any value that has an operation to read it and one to write it; both are members of T or take a T&.
template <class T, class Get, class Set, class Value>
TweenRun TweenValue(T& target, Get get, Set set, const Value& end, float seconds, Reaction onComplete = {})
{
    auto tween = std::make_shared<ValueTween<Value>>();
    tween->target = RefBase(&target);
    tween->get = [&target, get]() -> Value { return std::invoke(get, target); };
    tween->set = [&target, set](const Value& value) { std::invoke(set, target, value); };
    tween->end = end;
    tween->duration = seconds;
    tween->onComplete = std::move(onComplete);
    tween->Play();
    return tween;
}

/// Of whatever has a colour, or an alpha by itself.
template <class T>
TweenRun TweenAlpha(T& target, float end, float seconds, Reaction onComplete = {})
{
    const auto alpha = [](T& shown) -> float&
    {
        if constexpr (requires { shown.color.a; }) return shown.color.a;
        else return shown.alpha;
    };
    const auto set = [alpha](T& shown, float value) { alpha(shown) = value; };
    return TweenValue(target, alpha, set, end, seconds, std::move(onComplete));
}

} // namespace engine
