#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"

namespace engine
{
class NavAgent;
}

namespace Vel
{

class Char;
class Paths;

/// Lets the engine's navigation agent, which lies on the same object, move the character: it goes around others.
class NavigationAgentIntegration : public engine::Component
{
    REFLECT(NavigationAgentIntegration, engine::Component, useVelForSpeedValues, runSpeedFactor, useVelForTurning,
            autoSetAvoidanceFromSpeed, disableDuringGameplay)
    REFLECT_OPERATIONS(OnTeleport)

public:
    bool useVelForSpeedValues = false; ///< the character's speeds, rather than the agent's
    float runSpeedFactor = 2;          ///< of the agent's speed
    bool useVelForTurning = true;
    bool autoSetAvoidanceFromSpeed = false; ///< others go around it the more, the slower it is
    bool disableDuringGameplay = false;     ///< for cutscenes only

    /// The character turns by itself, or leaves that to the agent, too.
    void SetMotionControl();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    float originalSpeed = 0;
    float originalStoppingDistance = 0;
    engine::Ref<engine::NavAgent> navAgent;
    engine::Ref<Char> _char;
    engine::Vector3 targetPosition;
    float directSpeed = 0;

    void OnTeleport();
    void OnCharacterSetPath(Char* character, Paths* path);
    void OnCharacterRecalculatePathfind(Char* character, engine::Vector3& target);
    void ReducePathToLastNode(Paths* path) const;
    float GetSpeed() const;
    void MoveDirectly();
    void SetCharacterPosition();
};

} // namespace Vel
