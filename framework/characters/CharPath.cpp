/*
 * Leads a character from node to node along its active path, whether that was laid out beforehand
 * or built into `own` for a destination. Each way of setting out fixes the target node and the
 * place where the leg begins. Update, once a frame, then waits out a pause, searches anew when
 * that is due, steers, and on arrival lets ReachNode pause or GoOn choose the next node or end the
 * path. Event handlers, node commands and teleports may replace the path in the middle of a step,
 * so the code looks again afterwards whether its path and node still hold.
 */
#include "characters/CharPath.h"
#include "characters/Player.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationEngine.h"
#include "navigation/Paths.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/RuntimeActionList.h"

namespace Vel
{

// --- Setting out ---

void CharPath::MoveToPoint(const engine::Vector3& point, bool run, bool usePathfinding)
{
    // Without a search the way is a single point, and the false passed on marks it as a straight
    // one, which neither Recalculate nor FindWayBack will replace.
    const NavigationManager* navigation = usePathfinding ? KickStarter::navigationManager() : nullptr;
    if (!navigation || !navigation->navigationEngine) return MoveAlongPoints({point}, run, false);

    const engine::Vector3 start = character.GetTransform().GetPosition();
    MoveAlongPoints(navigation->navigationEngine->GetPointsArray(start, point, &character), run, true);
}

void CharPath::MoveAlongPoints(const std::vector<engine::Vector3>& points, bool run, bool allowUpdating)
{
    // An empty result leaves the character on the way that it had, as nothing has been changed
    // yet.
    if (points.empty()) return;
    if (!own)
        return VelDebug::LogWarning(character.GetName() + " cannot pathfind without a Paths component", &character);

    own->BuildNavPath(points);
    Follow(own, run ? PathSpeed::Run : PathSpeed::Walk);
    // This comes after Follow, which sets updateTime to 0. With a frequency of 0.5 the next search
    // is due after half a second. A frequency of 0 or less gives 0: no regular search, though
    // FindWayBack may still act. Only -1 forbids that as well.
    if (character.IsPathfinding())
        updateTime = allowUpdating ? std::max(character.PathfindUpdateFrequency(), 0.0f) : -1;
}

void CharPath::Follow(Paths* path)
{
    if (!path) return;

    // The way in `own` is joined at node 1, a laid out path at node 0. A ReverseOnly path of five
    // nodes begins at node 4. The empty case is asked first, as it would otherwise give -1 there.
    int first = path == own ? 1 : 0;
    if (path->nodes.empty()) first = 0;
    else if (path->pathType == Vel_PathType::ReverseOnly) first = static_cast<int>(path->nodes.size()) - 1;
    Follow(path, path->pathSpeed, first, 0);
}

void CharPath::Follow(Paths* path, PathSpeed speed)
{
    // A null path isn't ignored here, unlike in the overload without a speed: it goes on to the
    // full overload and takes the active path away.
    if (!path || path->nodes.empty()) return Follow(path, speed, 0, 0);

    // This is asked before anything is set, so a way of no length changes no pace and raises no
    // event for a new path.
    if (path->nodes.size() == 1 && path->nodes.front() == character.GetTransform().GetPosition())
    {
        // Already there: what it followed until now has no more nodes.
        if (character.activePath == path) character.EndPath();
        return;
    }
    Follow(path, speed, path == own ? 1 : 0, 0);
}

// The other overloads end here. The path and the nodes are set first, since turning and the event
// at the end rely on them.
void CharPath::Follow(Paths* path, PathSpeed speed, int newTargetNode, int newPrevNode)
{
    // A pause belongs to the path on which it began. This has to compare with the old path, so it
    // stands before the assignment. The same path given again keeps its pause.
    if (character.activePath != path) EndPause();
    character.activePath = path;
    isLocked = false;
    targetNode = newTargetNode;
    prevNode = newPrevNode;
    SetOutFromHere();
    // A way that replaces another in mid-frame keeps the place from the last frame, so that
    // StayOnGround still measures the whole movement since then.
    if (character.IsPathfinding() && !lastPlace) lastPlace = legStart;
    updateTime = 0;

    character.exactDestination = Char::defaultExactDestination;
    // A ReverseOnly path is walked towards its beginning, so the exact place to stop at is that of
    // the path object, not its Destination.
    if (path && path->pathType == Vel_PathType::ReverseOnly)
        character.exactDestination = path->GetTransform().GetPosition();
    else if (path && !path->nodes.empty()) character.exactDestination = path->Destination();
    if (CanTurnFirst()) TurnFirst();
    if (path) character.isRunning = speed == PathSpeed::Run;
    // In Custom, SpeedUpdate only slows the character down, so it could not set off.
    if (character.charState == CharState::Custom) character.charState = CharState::Idle;

    if (path) EventManager::Call_OnCharacterSetPath(&character, path);
}

// Unlike Follow, this raises no event, doesn't turn the character first, and leaves its pace and
// exact destination as they are. Follow clears isLocked again.
void CharPath::LockTo(Paths& path, int newTargetNode, int newPrevNode)
{
    EndPause();
    character.activePath = &path;
    isLocked = true;
    lockedEnd = -1;
    targetNode = newTargetNode;
    prevNode = newPrevNode;
    SetOutFromHere();
}

void CharPath::Clear()
{
    character.activePath = nullptr;
    targetNode = 0;
    updateTime = 0;
}

// HasArrived compares the way that is left with the leg from here. Take a node at x = 5 and a
// character put at 5.3. With the old start at 0 it would count as having gone past. With the start
// at 5.3 it walks back the 0.3.
void CharPath::SetOutFromHere()
{
    legStart = character.GetTransform().GetPosition();
    hasLeftLine = false;
}

// The remembered place moves along, or StayOnGround would take the jump for a movement and could
// pull the character back.
void CharPath::BeginAnywhere()
{
    SetOutFromHere();
    if (lastPlace) lastPlace = legStart;
}

// --- On the way ---

bool CharPath::HasTarget() const
{
    // The size is signed here, so that the -1 that stands for the end of a path compares as less
    // than 0 and counts as no target.
    return character.activePath && targetNode >= 0 && targetNode < std::ssize(character.activePath->nodes);
}

void CharPath::Update()
{
    if (!character.activePath || character.activePath->nodes.empty()) return;

    // While it waits, nothing below runs: it isn't steered, the time until the next search stands
    // still, and a mark that it has left its line is kept for later.
    if (isPaused)
    {
        const ActionListManager* lists = KickStarter::actionListManager();
        // Once a list is known, only the end of that list counts. Before that, and for a plain
        // pause, the time decides.
        const bool isWaiting = nodeList ? lists && lists->IsListRunning(nodeList) : engine::clock.GetTime() <= pauseEnd;
        if (!isWaiting) GoOn(true);
        return;
    }
    if (!HasTarget())
    {
        return VelDebug::LogWarning("Invalid node target - cannot update pathfinding on " + character.GetName(),
                                    &character);
    }
    // The mark is used up even if no way is found, so leaving the line once costs one search.
    if (std::exchange(hasLeftLine, false)) FindWayBack();
    if (updateTime > 0)
    {
        // Stopping at exactly 0 lets the next line see that the time is up. With 0.01 left and a
        // frame of 0.016 it becomes 0, not -0.006, which would read as a way that goes straight
        // on.
        updateTime = std::max(updateTime - engine::clock.GetFrameTime(), 0.0f);
        if (updateTime == 0) Recalculate();
    }
    // Both searches above may have ended the path or changed its nodes.
    if (!HasTarget()) return;
    Steer();

    const float distance =
        Distance(character.GetTransform().GetPosition(), character.GetSmartPosition(GetTargetPosition(false)));
    const bool isNear = distance > 0 && distance < character.runDistanceThreshold;
    // It walks the last stretch to a stop. Nodes that it only passes don't slow it.
    if (character.isRunning && isNear && WillStopAtNextNode()) character.isRunning = false;

    // Where it is led around corners, several close nodes may be passed in one frame. Each time it
    // is steered to the next one at once, instead of moving for another frame in the old
    // direction. A node where it stops ends the loop.
    while (HasArrived())
    {
        // This is asked before ReachNode, which changes the target node that the answer depends
        // on.
        const bool goesOn = IsLedAroundCorner();
        ReachNode();
        if (!goesOn || !character.IsMovingAlongPath()) return;
        Steer();
    }
}

void CharPath::Steer()
{
    const engine::Vector3 way = GetTargetPosition(false) - character.GetTransform().GetPosition();
    const bool isFlat = SceneSettings::IsEngine2D();
    // Height counts only on a path with affectY, and depth not at all in 2D. HasArrived measures
    // by the same rule. If the two differed, it could head for a node that it would never be found
    // to reach.
    engine::Vector3 direction = character.activePath->affectY ? way : character.Flatten3D(way);
    if (isFlat) direction = engine::Vector2(way);

    character.freeDistance = direction.Length();
    character.SetLookDirection(isFlat ? Char::GetFacing(way) : character.Flatten3D(way), false);
    // It goes nowhere but where it faces.
    const SettingsManager* settings = KickStarter::settingsManager();
    if (isFlat && settings->alwaysPathfindInSpriteDirection && character.IsTurning(0.1f)) character.Turn(true);
    character.isReversing = false;
    character.SetMoveDirection(direction, false, false);
}

namespace
{

/// To the edge that it has crossed since it was at the other place, or, when that is too far, back there.
bool ReturnToGround(Char& character, engine::Vector2 last, const NavigationEngine& ground)
{
    engine::Transform& transform = character.GetTransform();
    const engine::Vector2 place(transform.GetPosition());
    const engine::Vector2 edge = ground.GetClosestPoint(place);
    constexpr float hair = 1e-3f;
    // On the ground the closest point is the place itself, apart from rounding.
    if (Distance(edge, place) <= hair) return false;
    // Who was elsewhere already is left to find back.
    if (Distance(ground.GetClosestPoint(last), last) > hair) return false;

    // The closest edge may lie across a gap. From 0 to 0.3 with an edge at 0.1, it is put on the
    // edge. With the edge at 0.5, farther from 0 than it has moved at all, it goes back to 0.
    const bool isLeap = Distance(edge, last) > Distance(place, last);
    transform.SetPosition(character.GetSmartPosition(isLeap ? last : edge));
    return true;
}

} // namespace

void CharPath::StayOnGround()
{
    // The way may have ended in this frame.
    const std::optional<engine::Vector3> last = std::exchange(lastPlace, std::nullopt);
    // Only movement that isn't steered exactly, by hand or by an animation's root motion, is
    // checked against the ground.
    const bool isMovedByOthers =
        character.motionControl != MotionControl::Automatic || character.GetRootMotionType() != RootMotionType::None;
    const NavigationManager* navigation = KickStarter::navigationManager();
    const NavigationEngine* ground = navigation ? navigation->navigationEngine : nullptr;
    const bool isWatched = last && isMovedByOthers && ground && SceneSettings::IsEngine2D();
    // After the correction it no longer stands on its line, so the next Update searches a way from
    // there.
    if (isWatched && ReturnToGround(character, engine::Vector2(*last), *ground)) LeaveLine();
    // Taken after the correction, so that the next frame compares with a place on the ground. Off
    // a found way nothing is remembered.
    if (character.IsPathfinding()) lastPlace = character.GetTransform().GetPosition();
}

bool CharPath::IsLedAroundCorner() const
{
    // In 3D, a body that others move can't be expected to hit a node exactly, so it keeps the
    // wider threshold.
    const bool isExact = SceneSettings::IsEngine2D() || character.motionControl == MotionControl::Automatic;
    return isExact && character.IsPathfinding() && !WillStopAtNextNode();
}

bool CharPath::HasArrived() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    float threshold = character.IsMovingRetro() ? 0.01f : settings->GetDestinationThreshold(0.1f);
    // Friction keeps a free body from moving only a hair.
    const bool rubs = character.DoRigidbodyMovement() && !character._rigidbody->isKinematic;
    // With the wide threshold it would turn before the node and cut the corner that the way leads
    // around.
    if (IsLedAroundCorner()) threshold = rubs ? 5e-3f : 1e-3f;

    const auto getWay = [this](const engine::Vector3& from, const engine::Vector3& to)
    {
        if (SceneSettings::IsEngine2D()) return engine::Vector3(engine::Vector2(to - from));
        return character.activePath->affectY ? to - from : character.Flatten3D(to - from);
    };
    const engine::Vector3 node = GetTargetPosition(false);
    const engine::Vector3 left = getWay(character.GetTransform().GetPosition(), node);
    if (left.Length() < threshold) return true;

    // What moves the body by its own rules may carry it past the node. Nobody turns back for that.
    constexpr float reach = 0.5f;
    // A negative product means that the node lies behind it, seen along the leg. On a leg from 0
    // to 5, a body at 5.2 has -0.2 left and has arrived. At 5.7 it is beyond reach and has to turn
    // back.
    return left.Length() < reach && Dot(left, getWay(legStart, node)) < 0;
}

void CharPath::ReachNode()
{
    const engine::Ref<Paths> path = character.activePath;
    const int node = targetNode;
    // Asked after each call that can run foreign code. If the character was sent elsewhere, a
    // pause or a step from here would hit the new path.
    const auto isStillThere = [&] { return path && character.activePath == path && targetNode == node; };
    EventManager::Call_OnCharacterReachNode(&character, path, node);
    if (!isStillThere()) return;

    if (node < std::ssize(path->nodeCommands))
    {
        // A copy, since the call below may change the list that a reference would point into.
        const NodeCommand command = path->nodeCommands[node];
        const bool isInScene = path->commandSource == ActionListSource::InScene;
        command.SetParameter(path->commandSource, &character.Owner());
        if (!isStillThere()) return;

        // The list has to be of the kind that the path's source names. Without one, or if the
        // command doesn't pause the character, nodePause alone decides below.
        if (command.pausesCharacter && isInScene && command.cutscene)
            return Pause(path->nodePause, command.cutscene, nullptr);
        if (command.pausesCharacter && !isInScene && command.actionListAsset)
            return Pause(path->nodePause, nullptr, command.actionListAsset);
    }
    if (path->nodePause > 0) Pause(path->nodePause);
    else GoOn(false);
}

// Normally one round is enough. Another follows only after a jump to the start of a loop, where
// node 0 counts as reached at once and the node after it is sought.
void CharPath::GoOn(bool justResumed)
{
    const auto* player = engine::Cast<Player>(&character);
    const StateHandler* state = KickStarter::stateHandler();
    const bool playerControlled =
        player && player->IsActivePlayer() && player->FollowsPathOfLock() && state->IsInGameplay();
    for (;;)
    {
        character.lastDist = Char::unknownDistance;
        EndPause();
        lockedEnd = -1;

        const engine::Ref<Paths> path = character.activePath;
        const int reached = targetNode;
        // The leg begins at the node, not where the body stands, so HasArrived measures along the
        // line between the nodes. It has to be read before targetNode changes.
        legStart = GetTargetPosition(false);
        targetNode = path->GetNextNode(targetNode, prevNode, playerControlled, lockedType);
        prevNode = reached;
        if (targetNode == -1 && playerControlled)
        {
            // A player who walks a locked path by direct control isn't released at its end, but
            // stays at the last node. lockedEnd records which one.
            targetNode = lockedEnd = reached;
            return;
        }
        if (targetNode == -1) return character.EndPath();

        const bool jumps = targetNode == 0 && path->pathType == Vel_PathType::Loop && path->teleportToStart;
        if (!jumps) break;

        character.Teleport(path->GetTransform().GetPosition());
        // The teleport may have led to another path, or to none.
        if (!path || character.activePath != path) return;
        // A single node gives no direction to face, and another round could jump again without
        // end.
        if (path->nodes.size() < 2) break;
        const engine::Vector3 way = path->nodes[1] - path->nodes[0];
        character.SetLookDirection(Char::GetFacing(way), true);
        // It already faces along the first leg, so it needn't turn before walking.
        justResumed = false;
    }
    if (justResumed && character.turnBeforeWalking) TurnFirst();
}

bool CharPath::WillStopAtNextNode() const
{
    return character.activePath && character.activePath->WillStopAtNextNode(targetNode);
}

// Without a valid node this gives the character's own place, so callers get a way of length 0 and
// nothing is read outside the nodes.
engine::Vector3 CharPath::GetTargetPosition(bool wantFinalDestination) const
{
    const int count = character.activePath ? static_cast<int>(character.activePath->nodes.size()) : 0;
    const int node = wantFinalDestination ? count - 1 : targetNode;
    return node >= 0 && node < count ? character.activePath->nodes[node] : character.GetTransform().GetPosition();
}

// --- Waiting at a node ---

void CharPath::Pause(float time)
{
    StopAtNode();
    pauseEnd = engine::clock.GetTime() + time;
}

void CharPath::Pause(float time, engine::Ref<Cutscene> cutscene, engine::Ref<ActionListAsset> asset)
{
    StopAtNode();
    // The second more lets the list begin before anybody asks whether it is over.
    pauseEnd = time > 0 ? engine::clock.GetTime() + time + 1 : 0;
    character.StartRoutine(RunNodeList(time, cutscene, asset));
}

void CharPath::StopAtNode()
{
    character.StartDecelerating();
    isPaused = true;
    nodeList = nullptr;
}

void CharPath::EndPause()
{
    isPaused = false;
    nodeList = nullptr;
}

engine::Routine CharPath::RunNodeList(float delay, engine::Ref<Cutscene> cutscene, engine::Ref<ActionListAsset> asset)
{
    // Path and node are noted before the wait and compared after it. Otherwise a routine from an
    // earlier node could start its list in the middle of a later pause.
    const engine::Ref<Paths> path = character.activePath;
    const int node = targetNode;
    if (delay > 0) co_await engine::Seconds(delay);
    // It may have been sent elsewhere meanwhile.
    if (!isPaused || character.activePath != path || targetNode != node) co_return;

    // From here the list decides. If there is none, Update finds this time long past and goes on.
    pauseEnd = 0;
    if (cutscene)
    {
        nodeList = cutscene;
        cutscene->Interact();
    }
    else if (asset) nodeList = AdvGame::RunActionListAsset(asset);
}

float CharPath::GetPauseLeft() const
{
    // A node with a command is reached once more after a load, so that its script runs.
    const bool hasCommand = character.activePath && targetNode < std::ssize(character.activePath->nodeCommands);
    if (!isPaused || hasCommand) return 0;
    return std::max(static_cast<float>(pauseEnd - engine::clock.GetTime()), 0.0f);
}

// --- The path that was interrupted ---

void CharPath::Remember()
{
    // A found way lives in `own`, which the next search overwrites, so its node numbers would mean
    // nothing later.
    if (!character.activePath || character.IsPathfinding()) return;

    last = character.activePath;
    lastTargetNode = targetNode;
    lastPrevNode = prevNode;
}

void CharPath::ResumeLast()
{
    // A negative node means that the path had come to its end, so there is nothing to resume.
    const bool isOver = lastTargetNode < 0;
    if (last && !isOver) Follow(last, last->pathSpeed, lastTargetNode, lastPrevNode);
}

// --- A better way ---

void CharPath::Recalculate()
{
    // A pause isn't broken off for a better way, and one that goes straight on by order stays
    // straight. The empty case is excluded before Destination is asked for.
    if (!character.IsPathfinding() || isPaused || updateTime < 0 || own->nodes.empty()) return;

    engine::Vector3 destination = own->Destination();
    EventManager::Call_OnCharacterRecalculatePathfind(&character, destination);
    character.MoveToPoint(destination, character.isRunning, true);
    // The call may have ended the path. If the new way is only the place where it stands, nothing
    // is left to walk.
    if (!character.IsPathfinding() || own->nodes.size() != 1) return;
    if (own->nodes.front() == character.GetTransform().GetPosition()) character.EndPath();
}

/// To the same destination. Who goes straight on by order does so from here, too.
void CharPath::FindWayBack()
{
    const NavigationManager* navigation = KickStarter::navigationManager();
    if (!character.IsPathfinding() || updateTime < 0 || !navigation || !navigation->navigationEngine) return;

    const engine::Vector3 position = character.GetTransform().GetPosition();
    const std::vector<engine::Vector3> points =
        navigation->navigationEngine->GetPointsArray(position, own->Destination(), &character);
    // If nothing is found, it keeps the old nodes and heads on for its target.
    if (points.empty()) return;

    own->BuildNavPath(points);
    // The nodes are replaced without Follow, so no event is raised, and the pace and the time
    // until the next search stay as they are.
    targetNode = own->nodes.size() > 1 ? 1 : 0;
    prevNode = 0;
    SetOutFromHere();
}

// --- Turning first ---

bool CharPath::CanTurnFirst() const
{
    if (!character.turnBeforeWalking || !character.IsPathfinding()) return false;
    // Only at the beginning of a way, on its first leg. Later nodes are taken while walking.
    if (targetNode > 1 || character.activePath->nodes.size() < 2) return false;
    // With regular searches a walking character would otherwise stop to turn at each new way.
    return character.charState != CharState::Move || character.PathfindUpdateFrequency() <= 0;
}

void CharPath::TurnFirst()
{
    const bool isMoving = character.charState == CharState::Move || character.charState == CharState::Decelerate;
    if (character.retroPathfinding && isMoving) character.charState = CharState::Idle;

    const engine::Vector3 way = GetTargetPosition(false) - character.GetTransform().GetPosition();
    const bool isFlat = SceneSettings::IsEngine2D();
    character.SetLookDirection(isFlat ? Char::GetFacing(way) : character.Flatten3D(way), false);
    isTurningFirst = true;
    character.Turn(false);
}

// More than a question: it also clears the mark once the turn is over, and only TurnFirst sets it
// again.
bool CharPath::IsTurningFirst()
{
    // Whom others turn, they turn on the way.
    const bool turnsItself = character.turnSpeed != 0 && character.motionControl != MotionControl::Manual;
    if (!turnsItself || !character.IsTurning()) isTurningFirst = false;
    return isTurningFirst;
}

} // namespace Vel
