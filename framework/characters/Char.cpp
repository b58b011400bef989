#include "characters/Char.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationEngine.h"
#include "navigation/Paths.h"

REGISTER_TYPE(Vel::Char)

namespace Vel
{

void Char::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Char::OnStarted()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Char::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

void Char::SetLookDirection(const engine::Vector3& direction, bool isInstant)
{
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnSetLookDirection(this, direction, isInstant);
}

// --- Walking: straight from point to point ---

void Char::MoveToPoint(const engine::Vector3& point, bool run, bool usePathfinding)
{
    const NavigationManager* navigation = usePathfinding ? KickStarter::navigationManager() : nullptr;
    if (navigation && navigation->navigationEngine)
        MoveAlongPoints(navigation->navigationEngine->GetPointsArray(GetTransform().GetPosition(), point, this), run);
    else MoveAlongPoints({point}, run, false);
}

void Char::MoveAlongPoints(const std::vector<engine::Vector3>& pointData, bool run, bool /*allowUpdating*/)
{
    if (pointData.empty()) return;

    auto* path = GetComponent<Paths>();
    if (!path) return VelDebug::LogWarning(GetName() + " cannot pathfind without a Paths component", this);

    path->nodes = pointData;
    activePath = path;
    targetNode = 0;
    isRunning = run;
    charState = CharState::Move;
}

void Char::EndPath(const Paths* optionalPath, bool /*stopTurningToo*/)
{
    if (optionalPath && activePath != optionalPath) return;

    activePath = nullptr;
    charState = CharState::Idle;
}

void Char::_Update()
{
    if (!activePath) return;
    if (targetNode >= activePath->nodes.size()) return EndPath();

    const engine::Vector3 position = GetTransform().GetPosition();
    engine::Vector3 way = activePath->nodes[targetNode] - position;
    (SceneSettings::IsEngine2D() ? way.z : way.y) = 0;

    const float step = (isRunning ? runSpeedScale : walkSpeedScale) * engine::clock.GetFrameTime();
    const bool arrives = way.Length() <= step;
    GetTransform().SetPosition(position + (arrives ? way : way.Normalized() * step));
    if (arrives) targetNode++;
}

} // namespace Vel
