/*
 * Keeps one grid for each collider of the area and searches on the one nearest to the start.
 * TurnOn leads to OnReset, which makes the grids, and then to ResetHoles, which cuts the polygons
 * and rebuilds their cells. GetPointsArray relies on those grids being there and otherwise leads
 * straight to the target. Characters are carved into the grid just before a search, and taken out
 * again if they leave no way.
 */
#include "navigation/NavigationEngine_AStar2D.h"
#include "characters/Char.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/CircleCollider.h"
#include "engine/shapes/PolygonCollider.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "navigation/NavigationMesh.h"

REGISTER_TYPE(Vel::NavigationEngine_AStar2D)

namespace Vel
{

// --- Areas ---

void NavigationEngine_AStar2D::OnReset(NavigationMesh* navMesh)
{
    if (!navMesh) return;

    grids.clear();
    // An accuracy of 2 makes cells of 0.2.
    const float cellSize = navMesh->accuracy * 0.1f;
    for (const auto& collider : navMesh->Collider2Ds())
    {
        if (collider) grids.emplace_back(*collider, cellSize, cellSize);
    }
    // Comes after the grids are made, since it rebuilds only those it finds.
    ResetHoles(navMesh);
}

void NavigationEngine_AStar2D::TurnOn(NavigationMesh* navMesh)
{
    if (!navMesh) return;

    navMesh->PutOnNavMeshLayer();
    OnReset(navMesh);
}

void NavigationEngine_AStar2D::ResetHoles(NavigationMesh* navMesh)
{
    if (!navMesh) return;

    for (std::size_t polygon = 0; polygon < navMesh->PolygonCollider2Ds().size(); ++polygon)
    {
        navMesh->CutHoles(polygon, true);
        // The cells and edges still describe the shape before the cut, so the grid must be rebuilt
        // after CutHoles.
        if (AStar2D::Grid2D* grid = GetGrid(navMesh->PolygonCollider2Ds()[polygon])) grid->Rebuild();
    }
}

AStar2D::Grid2D* NavigationEngine_AStar2D::GetGrid(const engine::Collider2D* collider)
{
    for (AStar2D::Grid2D& grid : grids)
    {
        // Null matches no grid, so the result of FindNearest can be passed in unchecked.
        if (collider && grid.Collider() == collider) return &grid;
    }
    return nullptr;
}

// --- Ways ---

const engine::Collider2D* NavigationEngine_AStar2D::FindNearest(NavigationMesh& area, engine::Vector2 point)
{
    const engine::Collider2D* nearest = nullptr;
    float distance = std::numeric_limits<float>::infinity();
    for (const auto& collider : area.Collider2Ds())
    {
        if (!collider) continue;
        const float candidate = collider->ContainsPoint(point) ? 0 : Distance(collider->ClosestPoint(point), point);
        // A collider that contains the point counts as 0 away, and equal distances keep the
        // earlier one, so where colliders overlap the first in the list wins.
        if (candidate >= distance) continue;
        distance = candidate;
        nearest = collider;
    }
    return nearest;
}

engine::Vector2 NavigationEngine_AStar2D::GetClosestPoint(engine::Vector2 point) const
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    const engine::Collider2D* ground = settings && settings->navMesh ? FindNearest(*settings->navMesh, point) : nullptr;
    return ground ? ground->ClosestPoint(point) : point;
}

std::vector<engine::Vector3> NavigationEngine_AStar2D::GetPointsArray(const engine::Vector3& startPosition,
                                                                      const engine::Vector3& targetPosition,
                                                                      const Char* character)
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    NavigationMesh* area = settings ? settings->navMesh : nullptr;
    if (!area) return {targetPosition};

    const engine::Vector2 start(startPosition);
    // Chosen by the start alone; a target on another collider is still searched for on this grid.
    AStar2D::Grid2D* grid = GetGrid(FindNearest(*area, start));
    if (!grid) return {targetPosition};

    const engine::Vector2 target(targetPosition);
    const bool hasCharHoles = AddCharHoles(*grid, character, *area);
    std::vector<engine::Vector3> way = pathfinding.FindPath(start, target, *grid, !hasCharHoles);
    // Without holes, a second search would meet the same cells, so an empty way is final.
    if (!way.empty() || !hasCharHoles) return way;

    // Rather through people than nowhere
    grid->ClearCharHoles();
    return pathfinding.FindPath(start, target, *grid, true);
}

bool NavigationEngine_AStar2D::AddCharHoles(AStar2D::Grid2D& grid, const Char* charToExclude,
                                            const NavigationMesh& area)
{
    if (area.characterEvasion == CharacterEvasion::None || area.characterEvasionMethod != CharacterEvasionMethod::Carve)
        return false;

    // Holes from the previous search are still in the grid, and those characters may have moved
    // since.
    grid.ClearCharHoles();
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isDirect = settings->movementMethod == MovementMethod::Direct;
    bool hasHoles = false;
    for (const Char* character : KickStarter::stateHandler()->Characters())
    {
        engine::CircleCollider* circle = character->CircleCollider();
        const engine::Vector2 position(character->GetTransform().GetPosition());
        // Left out are those without a circle, the one who asks, as it would block its own start,
        // and those standing off this collider.
        if (!circle || character == charToExclude || !grid.Collider()->ContainsPoint(position)) continue;
        // Characters on the move count only under AllCharacters; the other settings that get here
        // carve just the idle ones.
        if (character->charState != CharState::Idle && area.characterEvasion != CharacterEvasion::AllCharacters)
            continue;

        // The circle stops being solid, as the carved cells now lead others around it. A player
        // under direct control keeps a circle as it was.
        if (!character->IsPlayer() || !isDirect) circle->isTrigger = true;
        grid.AddCharHole(position, circle->GetRadius(), area.characterEvasionYScale);
        hasHoles = true;
    }
    return hasHoles;
}

} // namespace Vel
