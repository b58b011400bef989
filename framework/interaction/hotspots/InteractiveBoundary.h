#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class SceneObject;
}

namespace Vel
{

/// A trigger in which the player has to stand to use a hotspot or to grab something.
class InteractiveBoundary : public engine::Component
{
    REFLECT(InteractiveBoundary, engine::Component)

public:
    bool PlayerIsPresent() const;
    /// Counts as if the player stood there.
    void SetForcePresence(bool value) { forcePresence = value; }

protected:
    void OnTriggerEntered(engine::Collider& other) override;
    void OnTriggerLeft(engine::Collider& other) override;

private:
    bool forcePresence = false;
    std::vector<engine::Ref<engine::SceneObject>> playersPresent;
};

} // namespace Vel
