#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace Vel
{

class Paths;

/// Somebody who walks, talks and holds things.
class Char : public engine::Component
{
    REFLECT(Char, engine::Component)

public:
    engine::Ref<Paths> activePath; ///< that the character follows

    // Called by the frame driver
    virtual void _Update() {}
    virtual void _LateUpdate() {}
    virtual void _FixedUpdate() {}

    virtual bool IsPlayer() const { return false; }
    /// Which way the character faces.
    engine::Vector3 TransformForward() const { return GetTransform().GetForward(); }
    engine::Vector3 TransformRight() const { return GetTransform().GetRight(); }

    /// By more than so many degrees.
    bool IsTurning(float /*maxAngleThreshold*/) const { return false; }
    void EndPath() {}
    void Teleport(const engine::Vector3& position, bool /*recalculateActivePathFind*/ = false)
    {
        GetTransform().SetPosition(position);
    }
    /// Stands still where it is.
    void Halt(bool /*haltTurning*/ = true) {}

    using engine::Component::GetName;
    /// As the player reads it; 0 for the language that the game was written in.
    std::string GetName(int /*languageNumber*/) const { return GetName(); }
};

} // namespace Vel
