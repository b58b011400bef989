/*
 * Sends a character along a path, resumes its last one or stops it. The first run picks a start
 * node, places the character there if asked and sets the path going; later runs only watch whether
 * the character is still on it. Skipping sets the path if no run has done so, then visits the
 * remaining nodes in one go if the step would have waited for the end. Forward and reverse paths
 * share the code through a step of 1 or -1.
 */
#include "actions/character/ActionCharMove.h"
#include "actions/character/WalkingTime.h"
#include "characters/Player.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/KickStarter.h"
#include "navigation/Paths.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharMove)

namespace Vel
{

// --- Making steps ---

ActionCharMove::Pointer ActionCharMove::Create(Char* character, MovePathMethod method)
{
    const auto step = Action::CreateNew<ActionCharMove>();
    step->charToMove = character;
    step->movePathMethod = method;
    return step;
}

ActionCharMove::Pointer ActionCharMove::CreateNew_NewPath(Char* characterToMove, Paths* pathToFollow,
                                                          bool teleportToStart)
{
    const auto step = Create(characterToMove, MovePathMethod::MoveOnNewPath);
    step->movePath = pathToFollow;
    step->doTeleport = teleportToStart;
    return step;
}

ActionCharMove::Pointer ActionCharMove::CreateNew_ResumeLastPath(Char* characterToMove)
{
    return Create(characterToMove, MovePathMethod::ResumeLastSetPath);
}

ActionCharMove::Pointer ActionCharMove::CreateNew_StopMoving(Char* characterToStop, bool stopInstantly)
{
    const auto step = Create(characterToStop, MovePathMethod::StopMoving);
    step->stopInstantly = stopInstantly;
    return step;
}

// --- Before it runs ---

void ActionCharMove::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeMovePath, movePath, movePathID, movePathParameterID);
    bind(nodeIndex, nodeIndexParameterID);
    if (isPlayer) runtimeChar = AssignPlayer(playerID, parameters, playerParameterID);
    else bind(runtimeChar, charToMove, charToMoveID, charToMoveParameterID);
}

void ActionCharMove::Upgrade()
{
    // The flag of older data becomes a node choice on random paths. Clearing it lets this happen
    // only once, so a later change of `movePathNode` isn't overwritten.
    if (startRandom && movePath && movePath->pathType == Vel_PathType::IsRandom)
    {
        startRandom = false;
        movePathNode = MovePathNode::Random;
    }
    Action::Upgrade();
}

// --- Its run ---

float ActionCharMove::Run()
{
    if (isRunning)
    {
        // Another path, or none, also ends the wait, so a character sent elsewhere doesn't hold up
        // the step.
        isRunning = runtimeChar->GetPath() == runtimeMovePath;
        return isRunning ? defaultPauseTime : 0;
    }
    if (runtimeMovePath && runtimeMovePath->GetComponent<Char>())
    {
        LogWarning("Can't follow a Path attached to a Character!", runtimeMovePath);
        return 0;
    }
    if (!runtimeChar) return 0;

    if (!runtimeChar->IsActivePlayer()) runtimeChar->StopFollowing();
    switch (movePathMethod)
    {
    case MovePathMethod::StopMoving: StopMoving(); return 0;
    case MovePathMethod::ResumeLastSetPath:
        ResumeLastPath();
        // Asked only after resuming, which replaces `runtimeMovePath` with the path that
        // `IsLinear` looks at.
        isRunning = willWait && IsLinear();
        break;
    case MovePathMethod::MoveOnNewPath:
        if (!runtimeMovePath || runtimeMovePath->nodes.empty()) return 0;
        if (willWait && !IsLinear())
        {
            LogWarning("Cannot pause while character moves along a linear path, as this will create an indefinite "
                       "cutscene.",
                       runtimeMovePath);
            willWait = false;
        }
        // Chosen once for both calls below, as a random choice could differ the second time.
        const int start = GetStartNode();
        if (doTeleport) PlaceAt(start);
        MoveFrom(start);
        isRunning = willWait;
        break;
    }
    return isRunning ? defaultPauseTime : 0;
}

bool ActionCharMove::CanFinish() const
{
    return IsDriven(runtimeChar) && runtimeMovePath;
}

void ActionCharMove::StopMoving()
{
    runtimeChar->EndPath();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    // A player walking to a hotspot must also give up that goal, not just the path.
    if (runtimeChar->IsActivePlayer() && interaction && interaction->GetHotspotMovingTo())
        interaction->StopMovingToHotspot();
    if (stopInstantly) runtimeChar->Halt();
}

void ActionCharMove::ResumeLastPath()
{
    runtimeMovePath = runtimeChar->GetLastPath();
    runtimeChar->ResumeLastPath();
    wayTime = GetWalkingTime(*runtimeChar);
}

bool ActionCharMove::IsLinear() const
{
    return runtimeMovePath && (runtimeMovePath->pathType == Vel_PathType::ForwardOnly ||
                               runtimeMovePath->pathType == Vel_PathType::ReverseOnly);
}

// --- The path, which may lead backwards ---

int ActionCharMove::GetStartNode() const
{
    // Callers have made sure there are nodes, so `last` is at least 0 and the clamp below has
    // valid bounds.
    const int last = static_cast<int>(runtimeMovePath->nodes.size()) - 1;
    switch (movePathNode)
    {
    case MovePathNode::First: return runtimeMovePath->pathType == Vel_PathType::ReverseOnly ? last : 0;
    case MovePathNode::Random: return engine::random.Range(0, last + 1);
    case MovePathNode::Specific: return std::clamp(nodeIndex, 0, last);
    case MovePathNode::Closest: return runtimeMovePath->GetNearestNode(runtimeChar->GetTransform().GetPosition());
    }
    return 0;
}

void ActionCharMove::MoveFrom(int node)
{
    const Vel_PathType type = runtimeMovePath->pathType;
    // The node it would have come from: starting at 2, that is 1 forwards and 3 in reverse. At the
    // path's own beginning there is none, and the path is set without one.
    const int previous = type == Vel_PathType::ReverseOnly ? node + 1 : node - 1;
    const bool isOnPath = previous >= 0 && previous < static_cast<int>(runtimeMovePath->nodes.size());
    if (type != Vel_PathType::IsRandom && isOnPath) runtimeChar->SetPath(runtimeMovePath, node, previous);
    else runtimeChar->SetPath(runtimeMovePath);
    wayTime = GetWalkingTime(*runtimeChar);
}

/// Looking along the path
void ActionCharMove::PlaceAt(int node)
{
    const std::vector<engine::Vector3> nodes = runtimeMovePath->nodes;
    const int count = static_cast<int>(nodes.size());
    const int step = runtimeMovePath->pathType == Vel_PathType::ReverseOnly ? -1 : 1;
    int from = node;
    // At the final node there is none ahead to look to, so the last stretch gives the direction:
    // with 5 nodes, node 4 forwards makes `from` 3, and node 0 in reverse makes it 1. A lone node
    // gives an index outside the path, but the method returns before using it.
    if (from + step < 0 || from + step >= count) from -= step;

    runtimeChar->Teleport(nodes[node]);
    if (runtimeMovePath->pathType == Vel_PathType::IsRandom || count < 2) return;
    runtimeChar->SetLookDirection(Char::GetFacing(nodes[from + step] - nodes[from]), true);
}

// --- Skipping ---

void ActionCharMove::Skip()
{
    if (!runtimeChar) return;

    if (!runtimeChar->IsActivePlayer()) runtimeChar->StopFollowing();
    if (movePathMethod == MovePathMethod::StopMoving) return StopMoving();
    if (movePathMethod == MovePathMethod::ResumeLastSetPath && !isRunning) ResumeLastPath();
    if (!runtimeMovePath || runtimeMovePath->nodes.empty() || runtimeMovePath->GetComponent<Char>()) return;

    // `isRunning` means that `Run` has already set the path; choosing a start again would throw
    // the character back.
    if (movePathMethod == MovePathMethod::MoveOnNewPath && !isRunning)
    {
        const int start = GetStartNode();
        if (doTeleport) PlaceAt(start);
        MoveFrom(start);
    }
    // Otherwise it goes on by itself after the cutscene.
    if (willWait && IsLinear()) GoToEnd();
}

/// With all that happens at the nodes on the way.
void ActionCharMove::GoToEnd()
{
    if (runtimeChar->GetPath() != runtimeMovePath) return;

    const int count = static_cast<int>(runtimeMovePath->nodes.size());
    const int step = runtimeMovePath->pathType == Vel_PathType::ReverseOnly ? -1 : 1;
    // On the move, the target node is still to be reached; at rest, it has been, so the next one
    // comes first. With 5 nodes and target 2 on a forward path, that gives 2, 3, 4 or 3, 4.
    const bool rests = !runtimeChar->IsMovingAlongPath();
    int node = runtimeChar->GetTargetNode() + (rests ? step : 0);
    // The path ends only after the target node has been read, and before the loop, so that a path
    // found inside it must have been set on the way.
    runtimeChar->EndPath();
    runtimeChar->Halt();
    for (; node >= 0 && node < count; node += step)
    {
        PlaceAt(node);
        runtimeChar->SetLastPath(runtimeMovePath, -1, node);
        ReachNode(node);
        if (!runtimeChar || !runtimeMovePath || runtimeChar->GetPath()) return; // a script has sent it elsewhere
    }
}

void ActionCharMove::ReachNode(int node) const
{
    const Paths& path = *runtimeMovePath;
    EventManager::Call_OnCharacterReachNode(runtimeChar, runtimeMovePath, node);
    // The listeners may have removed the character or the path, so both are tested before `path`
    // is used. A path may also have fewer commands than nodes.
    if (!runtimeChar || !runtimeMovePath || node >= std::ssize(path.nodeCommands)) return;

    // A copy, so the change below leaves the path's own command as it is.
    NodeCommand command = path.nodeCommands[node];
    command.pausesCharacter = false; // nobody stands there to wait for the list
    command.SetParameter(path.commandSource, &runtimeChar->Owner());
}

} // namespace Vel
