#pragma once
#include "characters/CharState.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include <vector>

namespace Vel
{

class Paths;
enum class HeadFacing;

/// Somebody who walks, talks and holds things.
class Char : public engine::Component
{
    REFLECT(Char, engine::Component, walkSpeedScale, runSpeedScale)

public:
    float walkSpeedScale = 2; ///< units per second
    float runSpeedScale = 6;
    CharState charState = CharState::Idle;
    engine::Ref<Paths> activePath; ///< that the character follows
    bool retroPathfinding = false; ///< moves at an even speed, without easing

    // Called by the frame driver
    virtual void _Update();
    virtual void _LateUpdate() {}
    virtual void _FixedUpdate() {}

    virtual bool IsPlayer() const { return false; }
    virtual bool IsActivePlayer() const { return false; }
    /// Which way the character faces.
    engine::Vector3 TransformForward() const { return GetTransform().GetForward(); }
    engine::Vector3 TransformRight() const { return GetTransform().GetRight(); }

    /// By more than so many degrees.
    bool IsTurning(float /*maxAngleThreshold*/) const { return false; }
    bool IsTurning() const { return false; }
    /// Across the ground; in 2D scenes z leads up the screen.
    void SetLookDirection(const engine::Vector3& direction, bool isInstant);

    /// Follows the points, by means of the `Paths` on the same object.
    void MoveAlongPoints(const std::vector<engine::Vector3>& pointData, bool run, bool allowUpdating = true);
    void MoveToPoint(const engine::Vector3& point, bool run = false, bool usePathfinding = false);
    /// Only when it is this one, if a path is given.
    void EndPath(const Paths* optionalPath = nullptr, bool stopTurningToo = false);
    void StartDecelerating() { charState = CharState::Decelerate; }
    void Teleport(const engine::Vector3& position, bool /*recalculateActivePathFind*/ = false)
    {
        GetTransform().SetPosition(position);
    }
    virtual void SetHeadTurnTarget(engine::Transform* /*headTurnTarget*/, const engine::Vector3& /*offset*/,
                                   bool /*isInstant*/, HeadFacing /*headFacing*/)
    {
    }
    void ClearHeadTurnTarget(bool /*isInstant*/, HeadFacing /*headFacing*/) {}
    /// Stands still where it is.
    void Halt(bool haltTurning = true) { EndPath(nullptr, haltTurning); }

    using engine::Component::GetName;
    /// As the player reads it; 0 for the language that the game was written in.
    std::string GetName(int /*languageNumber*/) const { return GetName(); }

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    std::size_t targetNode = 0;
    bool isRunning = false;
};

} // namespace Vel
