#pragma once
#include "characters/HeadFacing.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "scripting/LerpUtils.h"

namespace engine
{
class Transform;
class Goals;
} // namespace engine

namespace Vel
{

class Char;

/// The head of a character, which turns to what it looks at. Angles are yaw and pitch, in degrees.
class CharHead
{
public:
    explicit CharHead(Char& character) : character(character) {}

    // What it looks at
    HeadFacing facing = HeadFacing::None;
    engine::Ref<engine::Transform> target;
    engine::Vector3 targetOffset;

    void SetTarget(engine::Transform* newTarget, const engine::Vector3& newOffset, bool isInstant,
                   HeadFacing newFacing);
    void ClearTarget(bool isInstant);
    /// None when it looks at nothing by itself.
    bool HasTarget() const { return facing != HeadFacing::None && target; }

    bool IsMoving() const;
    /// Each frame.
    void Update();
    void Animate();
    void Snap();
    /// Where the animator makes it look.
    void SetGoals(engine::Goals& goals) const;

    // While a timeline leads it
    void SetOverride(engine::Transform* newTarget, const engine::Vector3& offset, float weight);
    void ReleaseOverride();

private:
    Char& character;
    engine::Vector2 targetAngles;
    engine::Vector2 angles;
    float weight = 0;
    LerpUtils::Vector2Lerp targetAnglesLerp;
    LerpUtils::Vector2Lerp anglesLerp;
    LerpUtils::FloatLerp weightLerp;

    bool isOverridden = false;
    engine::Ref<engine::Transform> overrideTarget;
    engine::Vector3 overrideOffset;
    float overrideWeight = 0;

    engine::Vector3 GetPosition() const;
    engine::Vector3 GetPlaceToLookAt() const;
};

} // namespace Vel
