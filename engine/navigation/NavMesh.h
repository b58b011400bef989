#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include <memory>
#include <optional>
#include <vector>

namespace engine
{

class NavAgent;
class NavMeshSurface;

/// Where one can walk in the open scenes with a `NavMeshSurface`. It is worked out at the first question, and anew only
/// when a surface comes or goes, or when it is told that something has changed.
class NavMesh
{
public:
    NavMesh();
    ~NavMesh();

    /// Every corner of the way with both ends; as near as one gets when there is no way. Empty when one of the ends
    /// isn't on the mesh.
    std::vector<Vector3> FindPath(const Vector3& from, const Vector3& to);
    /// The nearest place on the mesh, but no farther than this.
    std::optional<Vector3> FindNearest(const Vector3& point, float radius);
    /// Where the straight way over the mesh ends; none when it is free.
    std::optional<Vector3> CastRay(const Vector3& from, const Vector3& to);

    /// After walls have moved.
    void MarkChanged() { isOutdated = true; }
    void Clear();

    // For the agents
    void Add(NavAgent& agent);
    void Remove(NavAgent& agent);
    /// To its destination, or nowhere.
    void Send(const NavAgent& agent);
    /// Once a frame, however often it is called.
    void MoveAgents();

private:
    struct Mesh;
    std::unique_ptr<Mesh> mesh; ///< none where there is no ground
    bool isOutdated = false;
    std::vector<Ref<NavAgent>> agents;
    long lastFrame = -1;

    void Update();
    void Enter(NavAgent& agent);
};

extern NavMesh navMesh;

} // namespace engine
