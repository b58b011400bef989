#pragma once
#include "engine/bodies/Body.h"

namespace engine
{

/// For objects with a `Collider2D`: it keeps its depth and turns only about the view axis. A polygon that moves bumps
/// into others as if a thread were wrapped around it.
/// It is kinematic unless it says otherwise. Triggers notice it either way, while two colliders without a body belong
/// to the scenery and never meet.
class Body2D : public Body
{
    REFLECT(Body2D, Body)

public:
    Body2D() { isKinematic = true; }

    bool IsFlat() const override { return true; }

protected:
    void OnCreated() override;
};

} // namespace engine
