/*
 * Drives the engine's agent from the character's state, frame by frame. OnFrame either pushes the
 * agent along the character's facing, under direct control, or hands it a destination and lets it
 * find the way. The agent's own speed and stopping distance are read once beforehand, because the
 * frame code overwrites both. Long calculated paths are cut to their ends when the agent also does
 * the turning.
 */
#include "navigation/NavigationAgentIntegration.h"
#include "characters/Char.h"
#include "engine/core/Clock.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"
#include <algorithm>

REGISTER_TYPE(Vel::NavigationAgentIntegration)

namespace Vel
{

void NavigationAgentIntegration::OnCreated()
{
    navAgent = GetComponent<engine::NavAgent>();
    _char = GetComponent<Char>();
    if (navAgent) originalSpeed = navAgent->speed;
}

void NavigationAgentIntegration::OnEnabled()
{
    Listen(EventManager::OnCharacterSetPath, &NavigationAgentIntegration::OnCharacterSetPath);
    Listen(EventManager::OnCharacterRecalculatePathfind, &NavigationAgentIntegration::OnCharacterRecalculatePathfind);
}

void NavigationAgentIntegration::OnStarted()
{
    if (!_char)
    {
        VelDebug::LogWarning("A 'Player' or 'NPC' component must be attached to " + GetName() +
                                 " for the NavigationAgentIntegration script to work.",
                             this);
    }
    SetMotionControl();
    // Read before the first frame lowers it; the original also decides later when a runner slows
    // to a walk.
    if (navAgent) originalStoppingDistance = navAgent->stoppingDistance;

    const SceneSettings* scene = KickStarter::sceneSettings();
    if (scene && scene->navigationMethod != Vel_NavigationMethod::EngineNavigation)
    {
        VelDebug::LogWarning("For the NavigationAgentIntegration script to work, your scene's pathfinding method must "
                             "be set to 'EngineNavigation'",
                             this);
    }
}

void NavigationAgentIntegration::SetMotionControl()
{
    if (_char) _char->motionControl = useVelForTurning ? MotionControl::JustTurning : MotionControl::Manual;
    // With a turn speed of 0, the agent doesn't turn the object against the character's own
    // turning.
    if (navAgent && useVelForTurning) navAgent->turnSpeed = 0;
}

// --- Its way ---

void NavigationAgentIntegration::OnTeleport()
{
    // Without a new target, the agent could be sent back towards the one from before the teleport.
    if (_char) targetPosition = _char->GetTargetPosition();
    if (navAgent) navAgent->Warp(GetTransform().GetPosition());
}

void NavigationAgentIntegration::OnCharacterSetPath(Char* character, Paths* path)
{
    if (character == _char) ReducePathToLastNode(path);
}

void NavigationAgentIntegration::OnCharacterRecalculatePathfind(Char* character, engine::Vector3& /*target*/)
{
    if (character == _char && character) ReducePathToLastNode(character->GetPath());
}

/// The agent finds the rest of a way by itself. A path of the scene is followed from node to node.
void NavigationAgentIntegration::ReducePathToLastNode(Paths* path) const
{
    // Two nodes are already the shortest form. A calculated way of five becomes the present place
    // and the final target, and the agent fills in the rest.
    if (useVelForTurning || !path || path->nodes.size() < 3 || !_char->IsPathfinding()) return;
    path->nodes = {_char->GetTransform().GetPosition(), _char->GetTargetPosition(true)};
}

// --- Each frame ---

void NavigationAgentIntegration::OnFrame()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    if (!_char || !navAgent) return;

    const bool isDirect =
        _char->IsPlayer() && settings->movementMethod == MovementMethod::Direct && state->IsInGameplay();
    if (isDirect) return MoveDirectly();

    if (disableDuringGameplay)
    {
        // Outside of cutscenes the agent is off and the character moves itself again.
        navAgent->SetEnabled(state->IsInCutscene());
        if (!navAgent->IsEnabled())
        {
            _char->motionControl = MotionControl::Automatic;
            return;
        }
    }
    // Renewed each frame, since both branches above set another motionControl.
    SetMotionControl();
    SetCharacterPosition();
}

float NavigationAgentIntegration::GetSpeed() const
{
    if (useVelForSpeedValues) return _char->isRunning ? _char->runSpeedScale : _char->walkSpeedScale;
    // An agent speed of 3 with a factor of 2 gives 6 when running.
    return _char->isRunning ? originalSpeed * runSpeedFactor : originalSpeed;
}

void NavigationAgentIntegration::MoveDirectly()
{
    const float targetSpeed = _char->charState == CharState::Move ? GetSpeed() : 0;
    const float time = engine::clock.GetFrameTime();
    navAgent->SetEnabled(true);
    // Drops any destination left from before, so that only the push below moves the agent.
    navAgent->ResetPath();
    _char->motionControl = MotionControl::JustTurning;
    // Closes a share of the gap each frame: from 0 to 4 with acceleration 5 and 0.02 seconds, the
    // share is 0.1 and the speed 0.4, then 0.76. The clamp keeps a long frame from overshooting.
    directSpeed += (targetSpeed - directSpeed) * engine::Clamp01(time * _char->acceleration);
    navAgent->Move(_char->TransformForward() * directSpeed * time);
}

void NavigationAgentIntegration::SetCharacterPosition()
{
    if (_char->IsTurningBeforeWalking()) return;
    // With neither a path nor idleness, the last target stays, so the agent can finish its way.
    if (_char->GetPath() || _char->charState == CharState::Idle) targetPosition = _char->GetTargetPosition();

    // The last stretch is walked, but only when the character will stop there, not at nodes that
    // it passes.
    const float distance = Distance(targetPosition, GetTransform().GetPosition());
    if (_char->isRunning && distance < originalStoppingDistance && _char->WillStopAtNextNode())
        _char->isRunning = false;

    // Who stops farther away would never arrive.
    const float threshold = KickStarter::settingsManager()->GetDestinationThreshold(0.05f);
    navAgent->stoppingDistance = std::min(originalStoppingDistance, threshold);
    navAgent->speed = GetSpeed();
    if (autoSetAvoidanceFromSpeed)
    {
        // The speed is squared: 5 gives 25 and a priority of 74, standing still gives 99, and from
        // about 10 on it is 0.
        const float speed = std::min(navAgent->GetVelocity().LengthSquared(), 99.0f);
        navAgent->avoidancePriority = 99 - static_cast<int>(speed);
    }
    if (navAgent->IsOnMesh()) navAgent->SetDestination(targetPosition);
}

} // namespace Vel
