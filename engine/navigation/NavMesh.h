#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace engine
{

class NavAgent;
class NavMeshSurface;

/// Where one can walk in the open scenes with a `NavMeshSurface`. It is worked out beside the game, in tiles, when a
/// surface comes, and where something has changed when it is told so. A question waits for the tiles that it needs.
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
    /// Where a step ends that slides along the edges of the mesh.
    Vector3 Slide(const Vector3& from, const Vector3& to);

    /// After walls have moved.
    void MarkChanged() { isOutdated = true; }
    /// Begins to work it out, so that nobody has to wait later.
    void Prepare();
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
    void FollowGround();
    void TakeTiles(const std::function<bool(int column, int row, bool isReady)>& isWanted);
    void Await(const Vector3& from, const Vector3& to, float margin);
    void OpenCrowd();
    void SendAgents();
    void Enter(NavAgent& agent);
};

extern NavMesh navMesh;

} // namespace engine
