/*
 * Runs up to three changes of an object's transform at once: position, rotation and scale, each
 * with its own start, end and Change record. Move fills a record, or applies the end directly when
 * there is no time or nothing to change. OnFrame then blends each running record by the clock and
 * clears it when its time is up. A duration of 0 marks a record as idle, so resetting it is all
 * that stopping takes. Ends are kept in the space they were given in, and are converted only when
 * a body or a save record needs the other one.
 */
#include "interaction/dragging/Moveable.h"
#include "characters/Char.h"
#include "engine/bodies/Body2D.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "events/EventManager.h"
#include "kernel/VelDebug.h"
#include "navigation/Marker.h"
#include "persistence/MoveableData.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::Moveable)

namespace Vel
{

namespace
{

/// As messages show it.
std::string PointToText(const engine::Vector3& point)
{
    // Room for the longest floats: 43 characters each with sign and decimals, 6 for brackets and
    // separators and one for the terminator make 136.
    std::array<char, 160> text;
    std::snprintf(text.data(), text.size(), "(%.2f, %.2f, %.2f)", static_cast<double>(point.x),
                  static_cast<double>(point.y), static_cast<double>(point.z));
    return text.data();
}

} // namespace

engine::Vector3 Moveable::SlerpVector(const engine::Vector3& from, const engine::Vector3& to, float t)
{
    // Direction and length are blended apart: the direction by angle, the length linearly. From
    // (1, 0, 0) to (0, 2, 0) at 0.5 the direction is (0.71, 0.71, 0) and the length 1.5, which
    // gives about (1.06, 1.06, 0).
    const float lengths = from.Length() * to.Length();
    // Rounding can push the cosine slightly past 1, where acos would return NaN.
    const float angle = lengths > 0 ? std::acos(std::clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) : 0;
    const float sine = std::sin(angle);
    // Parallel, opposite or zero vectors give no usable arc and would divide by almost zero, so
    // they are blended in a straight line.
    if (sine < 1e-4f) return engine::Lerp(from, to, t);

    const engine::Vector3 direction =
        from.Normalized() * (std::sin((1 - t) * angle) / sine) + to.Normalized() * (std::sin(t * angle) / sine);
    return direction * engine::Lerp(from.Length(), to.Length(), t);
}

void Moveable::OnCreated()
{
    // Either may be null; the methods below choose their way by which body is there.
    _rigidbody = GetComponent<engine::Body3D>();
    _rigidbody2D = GetComponent<engine::Body2D>();
}

void Moveable::OnEnabled()
{
    Listen(EventManager::OnManuallyTurnVelOff, &Moveable::StopMoving);
}

// --- Its place ---

engine::Vector3 Moveable::FromParent(const engine::Vector3& localPosition) const
{
    // Without a parent, local and world space are the same.
    const engine::SceneObject* parent = Owner().GetParent();
    return parent ? parent->transform.ToWorld(localPosition) : localPosition;
}

engine::Quaternion Moveable::GetParentRotation() const
{
    const engine::SceneObject* parent = Owner().GetParent();
    return parent ? parent->transform.GetRotation() : engine::Quaternion::Identity;
}

void Moveable::SetPosition(const engine::Vector3& newPosition)
{
    // A 3D body is used only when _moveWithRigidbody asks for it, a 2D body whenever there is one.
    if (_moveWithRigidbody && _rigidbody) _rigidbody->MovePosition(newPosition);
    else if (_rigidbody2D) _rigidbody2D->MovePosition(newPosition);
    else GetTransform().SetPosition(newPosition);
}

void Moveable::SetLocalPosition(const engine::Vector3& newPosition)
{
    // The bodies take world positions, so the local one is converted first. The transform takes it
    // as it is.
    if ((_moveWithRigidbody && _rigidbody) || _rigidbody2D) SetPosition(FromParent(newPosition));
    else GetTransform().SetLocalPosition(newPosition);
}

void Moveable::SetRotation(const engine::Quaternion& newRotation)
{
    // Only the 3D body is turned through physics. With a 2D body the rotation goes straight to the
    // transform.
    if (_moveWithRigidbody && _rigidbody) _rigidbody->MoveRotation(newRotation);
    else GetTransform().SetRotation(newRotation);
}

void Moveable::SetLocalRotation(const engine::Quaternion& newRotation)
{
    // World rotation is the parent's times the local one, in this order; swapped, the turn would
    // be about the wrong axes.
    if (_moveWithRigidbody && _rigidbody) _rigidbody->MoveRotation(GetParentRotation() * newRotation);
    else GetTransform().SetLocalRotation(newRotation);
}

void Moveable::Place(const engine::Vector3& newPosition, bool inWorldSpace)
{
    if (inWorldSpace) SetPosition(newPosition);
    else SetLocalPosition(newPosition);
}

void Moveable::Turn(const engine::Quaternion& newRotation, bool inWorldSpace)
{
    if (inWorldSpace) SetRotation(newRotation);
    else SetLocalRotation(newRotation);
}

void Moveable::SetAngles(const engine::Vector3& degrees, bool inWorldSpace)
{
    // Angles go to the transform even when a body moves the object.
    if (inWorldSpace) GetTransform().SetEuler(degrees);
    else GetTransform().SetLocalEuler(degrees);
}

void Moveable::SetWorldScale(const engine::Vector3& newScale)
{
    const engine::SceneObject* parent = Owner().GetParent();
    const engine::Vector3 factor = parent ? parent->transform.GetWorldScale() : engine::Vector3::One;
    // The local scale is the wanted world scale over the parent's: 3 under a parent scaled by 2
    // gives 1.5. An axis the parent has flattened to 0 can't be divided by, so the value is used
    // unchanged.
    const auto divide = [](float value, float by) { return by == 0 ? value : value / by; };
    GetTransform().SetLocalScale(
        {divide(newScale.x, factor.x), divide(newScale.y, factor.y), divide(newScale.z, factor.z)});
}

// --- Starting a move ---

bool Moveable::WouldCollide(const engine::Vector3& target) const
{
    const engine::Body* body = _rigidbody ? static_cast<engine::Body*>(_rigidbody) : _rigidbody2D;
    if (!body)
    {
        // Without a body there is nothing to sweep, so the move is allowed with a warning.
        VelDebug::LogWarning("A Rigidbody component is required on " + GetName() +
                                 " to prevent collisions as a movement command is issued",
                             this);
        return false;
    }
    const engine::Vector3 way = target - GetTransform().GetPosition();
    // Sweeps the straight line to the target as things stand now. A Curved move takes another
    // path, and obstacles that arrive later aren't seen.
    const std::vector<engine::BodyHit> hits = body->Sweep(way, way.Length(), false);
    if (hits.empty()) return false;

    VelDebug::LogWarning("Cannot move " + GetName() + " to " + PointToText(target) + " as it will collide with " +
                             hits.front().collider->GetName() + " at " + PointToText(hits.front().point),
                         this);
    return true;
}

void Moveable::StopBody()
{
    // Speed left over from physics would go on pushing the object while the move places it. A
    // kinematic body isn't driven by its velocity.
    if (_rigidbody && !_rigidbody->isKinematic) _rigidbody->velocity = _rigidbody->angularVelocity = {};
}

void Moveable::Move(const engine::Vector3& newVector, MoveMethod moveMethod, bool inWorldSpace, float transitionTime,
                    TransformType transformType, bool doEulerRotation, const engine::Curve& timeCurve,
                    bool clearExisting)
{
    const bool isChecked = transformType == TransformType::Translate && predictCollisions;
    // Comes before anything is stopped, so a refused move leaves the running ones as they were.
    // The test needs a world position.
    if (isChecked && WouldCollide(inWorldSpace ? newVector : FromParent(newVector))) return;

    StopBody();
    // Without this, the other two kinds of change go on, and only one of the same kind is
    // replaced.
    if (clearExisting) StopMoving();
    if (transitionTime <= 0) return ApplyAtOnce(newVector, transformType, inWorldSpace);

    const engine::Transform& transform = GetTransform();
    const Change change = {transitionTime, engine::clock.GetTime(), moveMethod, timeCurve, inWorldSpace};
    switch (transformType)
    {
    case TransformType::Translate:
        startPosition = inWorldSpace ? transform.GetPosition() : transform.GetLocalPosition();
        endPosition = newVector;
        // Already there, but an older move of this kind may still be running; ApplyAtOnce clears
        // its record too.
        if (startPosition == endPosition) return ApplyAtOnce(newVector, transformType, inWorldSpace);
        position = change;
        return;

    case TransformType::Rotate:
        isEulerRotation = doEulerRotation;
        startAngles = inWorldSpace ? transform.GetEuler() : transform.GetLocalEuler();
        endAngles = newVector;
        startRotation = inWorldSpace ? transform.GetRotation() : transform.GetLocalRotation();
        endRotation = engine::Quaternion::FromEuler(newVector);
        // Euler moves compare angles, not orientations, so going from 0 to 360 degrees still
        // counts as a move and makes a whole turn.
        if (isEulerRotation ? startAngles == endAngles : startRotation == endRotation)
            return ApplyAtOnce(newVector, transformType, inWorldSpace);
        rotation = change;
        return;

    case TransformType::Scale:
        if (inWorldSpace)
            VelDebug::LogWarning("Cannot change the world-space scale value of " + GetName() + " over time.", &Owner());
        // The move still runs, with the value taken as a local scale.
        startScale = transform.GetLocalScale();
        endScale = newVector;
        if (startScale == endScale) return ApplyAtOnce(newVector, transformType, inWorldSpace);
        scale = change;
        return;

    // A single vector can't describe a marker; the overload that takes one does this.
    case TransformType::CopyMarker: return;
    }
}

void Moveable::ApplyAtOnce(const engine::Vector3& newVector, TransformType transformType, bool inWorldSpace)
{
    switch (transformType)
    {
    case TransformType::Translate:
        Place(newVector, inWorldSpace);
        // Clears only the record of this kind, so the other changes go on.
        position = {};
        return;
    case TransformType::Rotate:
        SetAngles(newVector, inWorldSpace);
        rotation = {};
        return;
    case TransformType::Scale:
        if (inWorldSpace) SetWorldScale(newVector);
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
    const engine::Transform& own = GetTransform();
    // The marker's local place is relative to its own parent, and is used here relative to this
    // object's parent.
    const engine::Vector3 end = inWorldSpace ? marker.Position() : target.GetLocalPosition();
    if (predictCollisions && WouldCollide(inWorldSpace ? end : FromParent(end))) return;

    StopBody();
    // Marker moves turn by quaternion, so a flag left by an earlier Euler move must not send them
    // through the angles.
    isEulerRotation = false;
    startPosition = inWorldSpace ? own.GetPosition() : own.GetLocalPosition();
    startRotation = inWorldSpace ? own.GetRotation() : own.GetLocalRotation();
    startScale = own.GetLocalScale();
    endPosition = end;
    endRotation = inWorldSpace ? target.GetRotation() : target.GetLocalRotation();
    endScale = target.GetLocalScale();

    const bool isThere = startPosition == endPosition && startRotation == endRotation && startScale == endScale;
    if (transitionTime > 0 && !isThere)
    {
        // All three records share one start and duration, so the changes end together.
        position = rotation = scale = {transitionTime, engine::clock.GetTime(), moveMethod, timeCurve, inWorldSpace};
        return;
    }
    // Stopped first, or moves still running would pull the object away again in the next frame.
    StopMoving();
    Place(endPosition, inWorldSpace);
    Turn(endRotation, inWorldSpace);
    if (inWorldSpace) SetWorldScale(target.GetWorldScale());
    else GetTransform().SetLocalScale(endScale);
}

void Moveable::StopMoving()
{
    position = rotation = scale = {};
}

void Moveable::EndMovement()
{
    if (position.IsRunning()) Place(endPosition, position.isInWorldSpace);
    if (rotation.IsRunning() && isEulerRotation) SetAngles(endAngles, rotation.isInWorldSpace);
    else if (rotation.IsRunning()) Turn(endRotation, rotation.isInWorldSpace);
    // The character reads its direction from the transform, so this has to follow the turn.
    if (rotation.IsRunning()) FaceForward();
    if (scale.IsRunning()) GetTransform().SetLocalScale(endScale);
    // Comes last, since the lines above depend on the records still running.
    StopMoving();
}

void Moveable::PlaceAtEnd()
{
    engine::Transform& own = GetTransform();
    // Writes to the transform itself and not through a body, so the object is there now and not
    // after the next physics step. Local ends are converted to the world for this.
    if (position.IsRunning()) own.SetPosition(GetTargetPosition());
    if (rotation.IsRunning() && isEulerRotation) SetAngles(endAngles, rotation.isInWorldSpace);
    else if (rotation.IsRunning())
        own.SetRotation(rotation.isInWorldSpace ? endRotation : GetParentRotation() * endRotation);
    if (scale.IsRunning()) own.SetLocalScale(endScale);
}

engine::Vector3 Moveable::GetTargetPosition() const
{
    if (!position.IsRunning()) return {};
    return position.isInWorldSpace ? endPosition : FromParent(endPosition);
}

bool Moveable::IsMoving(TransformType transformType) const
{
    switch (transformType)
    {
    case TransformType::Translate:
    // A marker move sets all three records, and its position record answers for it.
    case TransformType::CopyMarker: return position.IsRunning();
    case TransformType::Rotate: return rotation.IsRunning();
    case TransformType::Scale: return scale.IsRunning();
    }
    return false;
}

// --- Each frame ---

bool Moveable::Change::IsOver() const
{
    // Started at 10 with a duration of 2, it is over from 12 on. Its record still counts as
    // running until an update clears it.
    return engine::clock.GetTime() >= startTime + duration;
}

float Moveable::Change::GetPart() const
{
    return AdvGame::Interpolate(startTime, duration, method, curve);
}

engine::Vector3 Moveable::Change::Blend(const engine::Vector3& from, const engine::Vector3& to) const
{
    // Returns the end itself, so neither rounding nor a curve that ends elsewhere leaves the
    // object off its target.
    if (IsOver()) return to;
    return method == MoveMethod::Curved ? SlerpVector(from, to, GetPart()) : AdvGame::Lerp(from, to, GetPart());
}

void Moveable::OnFrame()
{
    if (position.IsRunning()) UpdatePosition();
    if (rotation.IsRunning()) UpdateRotation();
    if (scale.IsRunning()) UpdateScale();
}

void Moveable::UpdatePosition()
{
    Place(position.Blend(startPosition, endPosition), position.isInWorldSpace);
    // Cleared only after the line above has placed the object at its end.
    if (position.IsOver()) position = {};
}

void Moveable::UpdateRotation()
{
    const bool inWorldSpace = rotation.isInWorldSpace;
    // Each angle is blended as a number: from 0 to 720 degrees it stands at 360 halfway, and so
    // makes two turns. A quaternion blend can't show that.
    if (isEulerRotation) SetAngles(rotation.Blend(startAngles, endAngles), inWorldSpace);
    else if (rotation.IsOver()) Turn(endRotation, inWorldSpace);
    else if (rotation.method == MoveMethod::Curved)
        Turn(engine::Slerp(startRotation, endRotation, rotation.GetPart()), inWorldSpace);
    else Turn(AdvGame::Lerp(startRotation, endRotation, rotation.GetPart()), inWorldSpace);
    if (!rotation.IsOver()) return;

    rotation = {};
    FaceForward();
}

/// A character looks where it has been turned.
void Moveable::FaceForward() const
{
    auto* character = GetComponent<Char>();
    if (!character) return;

    // Takes the direction from where the object faces now, then ends any turn the character was
    // still making.
    character->SetLookDirection(character->TransformForward(), true);
    character->StopTurning();
}

void Moveable::UpdateScale()
{
    GetTransform().SetLocalScale(scale.Blend(startScale, endScale));
    if (scale.IsOver()) scale = {};
}

// --- Saving ---

void Moveable::SaveData(MoveableData& data, bool isRecordInWorldSpace) const
{
    data.inWorldSpace = isRecordInWorldSpace;
    // An idle kind of change leaves its fields alone, so the record must already hold the object's
    // present values.
    if (position.IsRunning())
    {
        const engine::SceneObject* parent = Owner().GetParent();
        const engine::Vector3 inWorld = GetTargetPosition();
        // The target always comes in world space, and is brought back against the parent when the
        // record asks for that.
        const engine::Vector3 end = isRecordInWorldSpace || !parent ? inWorld : parent->transform.ToLocal(inWorld);
        data.LocX = end.x;
        data.LocY = end.y;
        data.LocZ = end.z;
    }

    const bool isInSameSpace = rotation.isInWorldSpace == isRecordInWorldSpace;
    // Euler angles are kept only if the move and the record use the same space, since they can't
    // be carried over to another parent one by one. Otherwise a quaternion is stored, and LoadData
    // reads this flag to tell them apart.
    data.doEulerRotation = !rotation.IsRunning() || (isEulerRotation && isInSameSpace);
    if (rotation.IsRunning() && data.doEulerRotation)
    {
        data.RotX = endAngles.x;
        data.RotY = endAngles.y;
        data.RotZ = endAngles.z;
    }
    else if (rotation.IsRunning())
    {
        engine::Quaternion end = isEulerRotation ? engine::Quaternion::FromEuler(endAngles) : endRotation;
        // To the world by the parent's rotation, to local by its inverse. Under a parent turned 90
        // degrees about the same axis, a local end of 30 is 120 in the world.
        if (!isInSameSpace) end = (isRecordInWorldSpace ? GetParentRotation() : GetParentRotation().Inverse()) * end;
        data.RotW = end.w;
        data.RotX = end.x;
        data.RotY = end.y;
        data.RotZ = end.z;
    }
    if (scale.IsRunning())
    {
        data.ScaleX = endScale.x;
        data.ScaleY = endScale.y;
        data.ScaleZ = endScale.z;
    }
}

void Moveable::LoadData(const MoveableData& data)
{
    // Only a quaternion is applied here; angles must have been set when the object was placed.
    if (!data.doEulerRotation) Turn({data.RotX, data.RotY, data.RotZ, data.RotW}, data.inWorldSpace);
    // Moves from before loading would otherwise carry the object away from its loaded place. Saved
    // moves don't resume: the record holds their ends.
    StopMoving();
}

} // namespace Vel
