#include "interaction/dragging/Moveable.h"
#include "characters/Char.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/VelDebug.h"
#include "navigation/Marker.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::Moveable)

namespace Vel
{

namespace
{

/// Along an arc about the origin.
engine::Vector3 Slerp(const engine::Vector3& from, const engine::Vector3& to, float t)
{
    const float lengths = from.Length() * to.Length();
    const float angle = lengths > 0 ? std::acos(std::clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) : 0;
    const float sine = std::sin(angle);
    if (sine < 1e-4f) return engine::Lerp(from, to, t);

    const engine::Vector3 direction =
        from.Normalized() * (std::sin((1 - t) * angle) / sine) + to.Normalized() * (std::sin(t * angle) / sine);
    return direction * engine::Lerp(from.Length(), to.Length(), t);
}

} // namespace

void Moveable::OnEnabled()
{
    Listen(EventManager::OnManuallyTurnVelOff, &Moveable::StopMoving);
}

// --- Its place, in the space of the move ---

engine::Vector3 Moveable::GetPosition() const
{
    return isInWorldSpace ? GetTransform().GetPosition() : GetTransform().GetLocalPosition();
}

void Moveable::SetPosition(const engine::Vector3& newPosition)
{
    if (isInWorldSpace) GetTransform().SetPosition(newPosition);
    else GetTransform().SetLocalPosition(newPosition);
}

engine::Vector3 Moveable::GetAngles() const
{
    return isInWorldSpace ? GetTransform().GetEuler() : GetTransform().GetLocalEuler();
}

void Moveable::SetAngles(const engine::Vector3& degrees)
{
    if (isInWorldSpace) GetTransform().SetEuler(degrees);
    else GetTransform().SetLocalEuler(degrees);
}

engine::Quaternion Moveable::GetRotation() const
{
    return isInWorldSpace ? GetTransform().GetRotation() : GetTransform().GetLocalRotation();
}

void Moveable::SetRotation(const engine::Quaternion& newRotation)
{
    if (isInWorldSpace) GetTransform().SetRotation(newRotation);
    else GetTransform().SetLocalRotation(newRotation);
}

void Moveable::SetWorldScale(const engine::Vector3& newScale)
{
    const engine::SceneObject* parent = Owner().GetParent();
    const engine::Vector3 factor = parent ? parent->transform.GetWorldScale() : engine::Vector3::One;
    const auto divide = [](float value, float by) { return by == 0 ? value : value / by; };
    GetTransform().SetLocalScale(
        {divide(newScale.x, factor.x), divide(newScale.y, factor.y), divide(newScale.z, factor.z)});
}

// --- Starting a move ---

void Moveable::Move(const engine::Vector3& newVector, MoveMethod moveMethod, bool inWorldSpace, float transitionTime,
                    TransformType transformType, bool doEulerRotation, const engine::Curve& timeCurve,
                    bool clearExisting)
{
    isInWorldSpace = inWorldSpace;
    if (clearExisting) StopMoving();
    if (transitionTime <= 0) return ApplyAtOnce(newVector, transformType);

    const Change change = {transitionTime, engine::clock.GetTime(), moveMethod, timeCurve};
    switch (transformType)
    {
    case TransformType::Translate:
        startPosition = GetPosition();
        endPosition = newVector;
        if (startPosition == endPosition) return ApplyAtOnce(newVector, transformType);
        position = change;
        return;

    case TransformType::Rotate:
        isEulerRotation = doEulerRotation;
        startAngles = GetAngles();
        endAngles = newVector;
        startRotation = GetRotation();
        endRotation = engine::Quaternion::FromEuler(newVector);
        if (isEulerRotation ? startAngles == endAngles : startRotation == endRotation)
            return ApplyAtOnce(newVector, transformType);
        rotation = change;
        return;

    case TransformType::Scale:
        if (inWorldSpace)
            VelDebug::LogWarning("Cannot change the world-space scale value of " + GetName() + " over time.", &Owner());
        startScale = GetTransform().GetLocalScale();
        endScale = newVector;
        if (startScale == endScale) return ApplyAtOnce(newVector, transformType);
        scale = change;
        return;

    case TransformType::CopyMarker: return;
    }
}

void Moveable::ApplyAtOnce(const engine::Vector3& newVector, TransformType transformType)
{
    switch (transformType)
    {
    case TransformType::Translate:
        SetPosition(newVector);
        position = {};
        return;
    case TransformType::Rotate:
        SetAngles(newVector);
        rotation = {};
        return;
    case TransformType::Scale:
        if (isInWorldSpace) SetWorldScale(newVector);
        else GetTransform().SetLocalScale(newVector);
        scale = {};
        return;
    case TransformType::CopyMarker: return;
    }
}

void Moveable::Move(const Marker& marker, MoveMethod moveMethod, bool inWorldSpace, float transitionTime,
                    const engine::Curve& timeCurve)
{
    const engine::Transform& target = marker.GetTransform();
    isInWorldSpace = inWorldSpace;
    isEulerRotation = false;
    startPosition = GetPosition();
    startRotation = GetRotation();
    startScale = GetTransform().GetLocalScale();
    endPosition = inWorldSpace ? marker.Position() : target.GetLocalPosition();
    endRotation = inWorldSpace ? target.GetRotation() : target.GetLocalRotation();
    endScale = target.GetLocalScale();

    const bool isThere = startPosition == endPosition && startRotation == endRotation && startScale == endScale;
    if (transitionTime > 0 && !isThere)
    {
        position = rotation = scale = {transitionTime, engine::clock.GetTime(), moveMethod, timeCurve};
        return;
    }
    StopMoving();
    SetPosition(endPosition);
    SetRotation(endRotation);
    if (inWorldSpace) SetWorldScale(target.GetWorldScale());
    else GetTransform().SetLocalScale(endScale);
}

void Moveable::FinishMoving()
{
    for (Change* change : {&position, &rotation, &scale})
        change->startTime = engine::clock.GetTime() - change->duration;
    OnFrame();
}

void Moveable::StopMoving()
{
    position = rotation = scale = {};
}

bool Moveable::IsMoving(TransformType transformType) const
{
    switch (transformType)
    {
    case TransformType::Translate:
    case TransformType::CopyMarker: return position.IsRunning();
    case TransformType::Rotate: return rotation.IsRunning();
    case TransformType::Scale: return scale.IsRunning();
    }
    return false;
}

// --- Each frame ---

bool Moveable::Change::IsOver() const
{
    return engine::clock.GetTime() >= startTime + duration;
}

float Moveable::Change::GetPart() const
{
    return AdvGame::Interpolate(startTime, duration, method, curve);
}

engine::Vector3 Moveable::Change::Blend(const engine::Vector3& from, const engine::Vector3& to) const
{
    if (IsOver()) return to;
    return method == MoveMethod::Curved ? Slerp(from, to, GetPart()) : AdvGame::Lerp(from, to, GetPart());
}

void Moveable::OnFrame()
{
    if (position.IsRunning()) UpdatePosition();
    if (rotation.IsRunning()) UpdateRotation();
    if (scale.IsRunning()) UpdateScale();
}

void Moveable::UpdatePosition()
{
    SetPosition(position.Blend(startPosition, endPosition));
    if (position.IsOver()) position = {};
}

void Moveable::UpdateRotation()
{
    if (isEulerRotation) SetAngles(rotation.Blend(startAngles, endAngles));
    else if (rotation.IsOver()) SetRotation(endRotation);
    else if (rotation.method == MoveMethod::Curved)
        SetRotation(engine::Slerp(startRotation, endRotation, rotation.GetPart()));
    else SetRotation(AdvGame::Lerp(startRotation, endRotation, rotation.GetPart()));
    if (!rotation.IsOver()) return;

    rotation = {};
    if (auto* character = GetComponent<Char>()) character->SetLookDirection(character->TransformForward(), true);
}

void Moveable::UpdateScale()
{
    GetTransform().SetLocalScale(scale.Blend(startScale, endScale));
    if (scale.IsOver()) scale = {};
}

} // namespace Vel
