#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "navigation/NodeCommand.h"
#include "navigation/PathSpeed.h"
#include "navigation/Vel_PathType.h"
#include "scripting/ActionListSource.h"
#include <vector>

namespace Vel
{

/// Places that a character walks to one after the other. The first one is the object's own. Each character has such a
/// path of its own, for the ways that it finds.
class Paths : public engine::Component
{
    REFLECT(Paths, engine::Component, nodes, nodeCommands, commandSource, pathType, pathSpeed, teleportToStart, affectY,
            nodePause)

public:
    std::vector<engine::Vector3> nodes;    ///< in the world
    std::vector<NodeCommand> nodeCommands; ///< for the nodes of the same index; the last ones may have none
    ActionListSource commandSource = ActionListSource::InScene;
    Vel_PathType pathType = Vel_PathType::ForwardOnly;
    PathSpeed pathSpeed = PathSpeed::Walk;
    bool teleportToStart = false; ///< a loop that jumps from its end to its start
    bool affectY = false;         ///< also follow the height of the nodes
    float nodePause = 0;          ///< seconds at each of them

    /// -1 at the end. A player who is locked to the path goes along it in the direction of its type, and at the end by
    /// the type that it had.
    int GetNextNode(int currentNode, int prevNode, bool playerControlled = false,
                    Vel_PathType lockedPathType = Vel_PathType::ForwardOnly) const;
    bool WillStopAtNextNode(int currentNode) const { return GetNextNode(currentNode, currentNode - 1) == -1; }
    engine::Vector3 Destination() const;
    int GetNearestNode(const engine::Vector3& position) const;

    // Along the path
    float GetLengthToNode(int node) const;
    float GetLengthBetweenNodes(int a, int b) const;
    float GetTotalLength() const;

    /// Becomes the way from the object along these points.
    void BuildNavPath(const std::vector<engine::Vector3>& pointData);
    /// Becomes a way from the start back to the object.
    void RecalculateToCenter(const engine::Vector3& startPosition, float maxNodeDistance = -1);
    /// With more points between those that are further apart.
    static std::vector<engine::Vector3> SetMaxDistances(const std::vector<engine::Vector3>& pointArray,
                                                        float maxNodeDistance);

protected:
    void OnCreated() override;
};

} // namespace Vel
