#pragma once
#include "engine/bodies/Body.h"

namespace engine
{

/// For objects with a `Collider3D`.
class Body3D : public Body
{
    REFLECT(Body3D, Body)

public:
    bool IsFlat() const override { return false; }
};

} // namespace engine
