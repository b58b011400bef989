#pragma once
#include "engine/math/Matrix4.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"

namespace engine
{

/// Where an object is, which way it is turned and how large it is, against its parent and in the world.
/// Left-handed, y up, z forward; Euler angles in degrees with yaw outermost, read back in [0, 360).
/// Turns about the view axis (z) are exact: they are kept as degrees and added up over the parents.
class Transform : public Component
{
    REFLECT(Transform, Component, localPosition, localEuler, localScale)

public:
    const Vector3& GetLocalPosition() const { return localPosition; }
    void SetLocalPosition(const Vector3& position);
    Vector3 GetPosition() const;
    void SetPosition(const Vector3& position);

    const Vector3& GetLocalEuler() const { return localEuler; }
    void SetLocalEuler(const Vector3& degrees);
    Vector3 GetEuler() const;
    void SetEuler(const Vector3& degrees);
    const Quaternion& GetLocalRotation() const { return localRotation; }
    void SetLocalRotation(const Quaternion& rotation);
    Quaternion GetRotation() const;
    void SetRotation(const Quaternion& rotation);
    /// About its own axes.
    void Rotate(const Vector3& degrees);
    void RotateAround(const Vector3& point, const Vector3& axis, float degrees);
    void LookAt(const Vector3& point, const Vector3& up = {0, 1, 0});

    const Vector3& GetLocalScale() const { return localScale; }
    void SetLocalScale(const Vector3& scale);
    /// As near as one scale can tell when parents are turned and scaled unevenly.
    Vector3 GetWorldScale() const;

    Vector3 GetRight() const { return GetRotation() * Vector3(1, 0, 0); }
    Vector3 GetUp() const { return GetRotation() * Vector3(0, 1, 0); }
    Vector3 GetForward() const { return GetRotation() * Vector3(0, 0, 1); }

    const Matrix4& GetLocalToWorld() const;
    Vector3 ToWorld(const Vector3& localPoint) const;
    Vector3 ToLocal(const Vector3& worldPoint) const;
    Quaternion ToLocal(const Quaternion& worldRotation) const;

    /// Another number after every change of this transform or of a parent's: what depends on the place of an object
    /// compares it to know whether to work anew.
    std::uint64_t GetStamp() const;
    /// The stamp of whichever transform changed last: while it stays, none has changed.
    static std::uint64_t GetLatestStamp() { return latestStamp; }
    void OnFieldsChanged() override { SetLocalEuler(localEuler); }

private:
    friend class SceneObject;

    inline static std::uint64_t latestStamp = 0;

    Vector3 localPosition;
    Vector3 localEuler;
    Vector3 localScale = Vector3(1, 1, 1);
    Quaternion localRotation;
    std::uint64_t changed = 0;
    mutable std::uint64_t worldStamp = ~std::uint64_t(0);
    mutable Matrix4 localToWorld;

    const Transform* Parent() const;
    bool IsTurnedInPlane() const { return localEuler.x == 0 && localEuler.y == 0; }
    void MarkChanged();
    void SetWorldPlace(const Vector3& position, const Vector3& euler, const Vector3& scale);
};

} // namespace engine
