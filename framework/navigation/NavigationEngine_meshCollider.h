#pragma once
#include "navigation/NavigationEngine.h"
#include <optional>

namespace Vel
{

/// Finds ways over a solid mesh. They bend at the mesh's own corners.
class NavigationEngine_meshCollider : public NavigationEngine
{
    REFLECT(NavigationEngine_meshCollider, NavigationEngine)

public:
    void OnReset(NavigationMesh* navMesh) override;
    /// As near to the target as one gets.
    std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                const engine::Vector3& targetPosition, const Char* character) override;
    using NavigationEngine::GetPointsArray;
    engine::Vector3 GetPointNear(const engine::Vector3& point, float minDistance, float maxDistance) override;
    void TurnOn(NavigationMesh* navMesh) override;
    void ResetHoles(NavigationMesh* navMesh) override;
    bool RequiresNavMeshSceneObject() const override { return true; }

private:
    using Points = std::vector<engine::Vector3>;

    struct Route
    {
        Points points; ///< from the start on, without the target
        bool isComplete = false;
    };

    /// Whether the ground is the first thing below the point, or at least something on its layer is there.
    static bool IsAbove(const NavigationMesh& area, const engine::Vector3& point, bool ignoreOthers);
    /// The last place on the ground before the line leaves it; none when it doesn't.
    static std::optional<engine::Vector3> GetLineBreak(const NavigationMesh& area, const engine::Vector3& from,
                                                       const engine::Vector3& to);
    /// Sorted by their distance to the target, each once.
    static Points CreateVertexArray(const NavigationMesh& area, const engine::Vector3& target);
    static engine::Vector3 GetNearestToMesh(const NavigationMesh& area, const engine::Vector3& point);
    static Route FindComplexPath(const NavigationMesh& area, const engine::Vector3& from, const engine::Vector3& to);
    static void Shorten(const NavigationMesh& area, Points& points);
};

} // namespace Vel
