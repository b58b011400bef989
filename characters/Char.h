#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Somebody who walks, talks and holds things.
class Char : public engine::Component
{
    REFLECT(Char, engine::Component)

public:
    // Called by the frame driver
    virtual void _Update() {}
    virtual void _LateUpdate() {}
    virtual void _FixedUpdate() {}

    virtual bool IsPlayer() const { return false; }
};

} // namespace Vel
