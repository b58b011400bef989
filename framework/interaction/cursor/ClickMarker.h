#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"

namespace Vel
{

/// Shows for a moment where the player has clicked to walk.
class ClickMarker : public engine::Component
{
    REFLECT(ClickMarker, engine::Component, lifeTime)

public:
    float lifeTime = 0.5f; ///< seconds

protected:
    void OnStarted() override;

private:
    engine::Routine ShrinkMarker();
};

} // namespace Vel
