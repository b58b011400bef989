/*
 * Picks the next node of a path, measures lengths along it, and rebuilds it from points found by
 * the navigation engine. GetNextNode remembers nothing: the caller passes the current and the
 * previous node, and their order shows the direction of a ping-pong path. BuildNavPath replaces
 * the nodes and resets the type, pause and commands, so RecalculateToCenter sets its own type
 * after that call.
 */
#include "navigation/Paths.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "navigation/NavigationEngine.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::Paths)

namespace Vel
{

void Paths::OnCreated()
{
    nodePause = std::max(nodePause, 0.0f);
    if (nodes.empty()) nodes.emplace_back();
    // Whatever was stored for the first node gives way to the object's position.
    nodes.front() = GetTransform().GetPosition();
}

int Paths::GetNextNode(int currentNode, int prevNode, bool playerControlled, Vel_PathType lockedPathType) const
{
    const int last = static_cast<int>(nodes.size()) - 1;
    // A single node leads nowhere, whatever the type.
    if (last == 0) return -1;

    if (playerControlled)
    {
        const bool loops = lockedPathType == Vel_PathType::Loop;
        // From node 0 the way goes on at the last node in a loop; otherwise 0 - 1 gives the -1
        // that means the end.
        if (pathType == Vel_PathType::ReverseOnly) return currentNode <= 0 && loops ? last : currentNode - 1;
        if (currentNode < last) return currentNode + 1;
        return loops ? 0 : -1;
    }
    switch (pathType)
    {
    case Vel_PathType::Loop: return currentNode < last ? currentNode + 1 : 0;
    case Vel_PathType::PingPong:
        // A higher previous node means that the character is on its way back. With three nodes the
        // order is 0, 1, 2, 1, 0, 1.
        if (prevNode > currentNode) return currentNode > 0 ? currentNode - 1 : 1;
        return currentNode < last ? currentNode + 1 : currentNode - 1;
    case Vel_PathType::ForwardOnly: return currentNode < last ? currentNode + 1 : -1;
    case Vel_PathType::ReverseOnly: return currentNode - 1;
    case Vel_PathType::IsRandom:
    {
        // Any of the others, each as likely as the next one
        if (last < 0) return 0;
        const int other = engine::random.Range(0, currentNode <= last ? last : last + 1);
        // Closes the gap at the current node. If that is 2, a draw of 1 stays 1 and a draw of 2
        // becomes 3, so 2 can't come up.
        return other < currentNode ? other : other + 1;
    }
    }
    return -1;
}

engine::Vector3 Paths::Destination() const
{
    return nodes.empty() ? GetTransform().GetPosition() : nodes.back();
}

int Paths::GetNearestNode(const engine::Vector3& position) const
{
    std::size_t nearest = 0;
    for (std::size_t node = 1; node < nodes.size(); ++node)
    {
        // Squared lengths are enough to compare. On a tie the lower index wins, and a path without
        // nodes gives 0.
        if ((nodes[node] - position).LengthSquared() < (nodes[nearest] - position).LengthSquared()) nearest = node;
    }
    return static_cast<int>(nearest);
}

// --- Along the path ---

float Paths::GetLengthToNode(int node) const
{
    return node < 1 || node >= static_cast<int>(nodes.size()) ? 0 : GetLengthBetweenNodes(0, node);
}

float Paths::GetLengthBetweenNodes(int a, int b) const
{
    const int last = static_cast<int>(nodes.size()) - 1;
    float length = 0;
    // The order of a and b doesn't matter, and indices outside the path are cut to its ends. For 3
    // and 1 it adds the legs 1 to 2 and 2 to 3. The leg that closes a loop isn't counted.
    for (int node = std::max(std::min(a, b), 0); node < std::min(std::max(a, b), last); ++node)
        length += Distance(nodes[node], nodes[node + 1]);
    return length;
}

float Paths::GetTotalLength() const
{
    return GetLengthToNode(static_cast<int>(nodes.size()) - 1);
}

// --- Found ways ---

void Paths::BuildNavPath(const std::vector<engine::Vector3>& pointData)
{
    // Without points the old path stays, with its type and commands.
    if (pointData.empty()) return;

    pathType = Vel_PathType::ForwardOnly;
    affectY = false;
    nodePause = 0;
    nodeCommands.clear();

    const engine::Vector3 start = GetTransform().GetPosition();
    engine::Vector3 way = pointData.front() - start;
    if (SceneSettings::IsEngine2D()) way.z = 0;
    nodes = {start};
    // A first point that is practically at the object is left out, or the path would begin with
    // the same place twice. In 2D a difference in depth alone doesn't count.
    nodes.insert(nodes.end(), pointData.begin() + (way.Length() < 0.001f ? 1 : 0), pointData.end());
}

void Paths::RecalculateToCenter(const engine::Vector3& startPosition, float maxNodeDistance)
{
    const engine::Vector3 start =
        SceneSettings::ActInScreenSpace() ? AdvGame::GetScreenNavMesh(startPosition) : startPosition;
    const NavigationManager* navigation = KickStarter::navigationManager();
    // Without an engine the way is just this one point, straight from the object.
    std::vector<engine::Vector3> way{start};
    if (navigation && navigation->navigationEngine)
        way = navigation->navigationEngine->GetPointsArray(GetTransform().GetPosition(), start, nullptr);
    BuildNavPath(SetMaxDistances(way, maxNodeDistance));
    // The nodes run from the object to the start position, so the path has to be followed
    // backwards to reach the object.
    pathType = Vel_PathType::ReverseOnly;
}

std::vector<engine::Vector3> Paths::SetMaxDistances(const std::vector<engine::Vector3>& pointArray,
                                                    float maxNodeDistance)
{
    // A limit of 0 or less, such as the default -1 of RecalculateToCenter, adds no points.
    if (maxNodeDistance <= 0 || pointArray.size() < 2) return pointArray;

    std::vector<engine::Vector3> result{pointArray.front()};
    for (std::size_t index = 1; index < pointArray.size(); ++index)
    {
        const engine::Vector3& from = pointArray[index - 1];
        const engine::Vector3& to = pointArray[index];
        // A leg of 10 with a limit of 4 gives 2 points between, which makes three parts of about
        // 3.33. A leg of exactly 8 also gets 2, so its parts are shorter than the limit.
        const int between = engine::TruncateToInt(Distance(from, to) / maxNodeDistance);
        for (int part = 1; part <= between; ++part)
            result.push_back(LerpUnclamped(from, to, static_cast<float>(part) / static_cast<float>(between + 1)));
        result.push_back(to);
    }
    return result;
}

} // namespace Vel
