/*
 * Links a walkable area to the navigation engine in use and works out the outlines of the holes
 * cut into it. Changes to the hole list end in a call to the engine's ResetHoles, while CutHoles
 * does the cutting, one polygon at a time, with the outlines from GetCutPaths. Both depend on the
 * number of paths each polygon had at first, which is counted once and therefore has to be read
 * before a hole goes into the collider. The lists of colliders are looked up on first use and kept
 * as well.
 */
#include "navigation/NavigationMesh.h"
#include "engine/bodies/Collider3D.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/PolygonCollider.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationEngine.h"
#include "persistence/remember/RememberNavMesh2D.h"
#include <algorithm>

REGISTER_TYPE(Vel::NavigationMesh)

namespace Vel
{
namespace
{

// Null without a manager or without an engine in it, so callers test the result before they use
// it.
NavigationEngine* Engine()
{
    const NavigationManager* navigation = KickStarter::navigationManager();
    return navigation ? navigation->navigationEngine.Get() : nullptr;
}

template <class T>
std::vector<engine::Ref<T>> FindOn(const engine::SceneObject& object)
{
    const std::vector<T*> found = object.GetComponents<T>();
    return {found.begin(), found.end()};
}

} // namespace

// The engine takes the mesh over first and only then sets its holes. Without an engine nothing
// happens, and the layer stays as it was.
void NavigationMesh::TurnOn()
{
    NavigationEngine* engine = Engine();
    if (!engine) return;

    engine->TurnOn(this);
    engine->ResetHoles(this);
}

void NavigationMesh::TurnOff()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const int layer = engine::layers.Find(settings->deactivatedLayer);
    // A layer name that isn't found gives a negative index, and the object then keeps its layer.
    if (layer >= 0) Owner().layer = layer;
}

// --- Holes ---

void NavigationMesh::AddHole(engine::PolygonCollider* newHole)
{
    // Null and a hole that is already listed are both turned away, so each hole is in the list
    // once and is cut once.
    const auto isNew = [&](const engine::Ref<engine::PolygonCollider>& hole) { return hole != newHole; };
    if (!newHole || !std::ranges::all_of(polygonColliderHoles, isNew)) return;

    polygonColliderHoles.emplace_back(newHole);
    ResetHoles();
    // The hole is in use by now either way; without the component there is just the warning.
    if (GetComponent<RememberNavMesh2D>()) return;

    VelDebug::LogWarning(
        "Changes to " + GetName() + "'s holes will not be saved because it has no RememberNavMesh2D script", this);
}

void NavigationMesh::RemoveHole(engine::PolygonCollider* oldHole)
{
    // The engine is only called when something was really taken out.
    if (std::erase(polygonColliderHoles, oldHole) > 0) ResetHoles();
}

void NavigationMesh::ResetHoles()
{
    if (NavigationEngine* engine = Engine()) engine->ResetHoles(this);
}

// --- Its colliders ---

const std::vector<engine::Ref<engine::Collider2D>>& NavigationMesh::Collider2Ds()
{
    // An empty list means "not looked up yet". An object without colliders is thus searched at
    // each call, while colliders added after a successful search are not noticed.
    if (colliders.empty()) colliders = FindOn<engine::Collider2D>(Owner());
    return colliders;
}

const std::vector<engine::Ref<engine::PolygonCollider>>& NavigationMesh::PolygonCollider2Ds()
{
    if (polygons.empty()) polygons = FindOn<engine::PolygonCollider>(Owner());
    return polygons;
}

std::size_t NavigationMesh::OriginalPathCount(std::size_t polygon)
{
    if (originalPathCounts.empty())
    {
        for (const auto& collider : PolygonCollider2Ds())
            originalPathCounts.push_back(collider->GetPathCount());
    }
    // An index without a counted polygon is taken to have one path.
    return polygon < originalPathCounts.size() ? originalPathCounts[polygon] : 1;
}

// --- For the navigation engines ---

std::vector<engine::Region::Path> NavigationMesh::GetCutPaths(std::size_t polygon)
{
    std::vector<engine::Region::Path> paths;
    const engine::PolygonCollider* collider = PolygonCollider2Ds()[polygon];
    if (!collider) return paths;

    // Holes from an earlier cut come after the original paths and are left out here. With 2
    // original paths and 3 old holes, only paths 0 and 1 are copied.
    for (std::size_t path = 0; path < std::min(OriginalPathCount(polygon), collider->GetPathCount()); ++path)
        paths.push_back(collider->GetPath(path));
    for (const auto& hole : polygonColliderHoles)
    {
        if (!hole) continue;

        engine::Region::Path& path = paths.emplace_back();
        if (hole->GetPathCount() > 0) path = hole->GetPath(0);
        for (engine::Vector2& corner : path)
        {
            // A corner goes from the hole's space through the world into the mesh's, and both
            // offsets count. Without rotation or scale, a corner at x 2 with hole offset 1 and the
            // hole at 10 is at 13 in the world; for a mesh at 4 with offset 1 it becomes 8.
            const engine::Vector3 place = hole->GetTransform().ToWorld(corner + hole->GetOffset());
            corner = engine::Vector2(GetTransform().ToLocal(place)) - collider->GetOffset();
        }
    }
    return paths;
}

void NavigationMesh::CutHoles(std::size_t polygon, bool withHoles)
{
    engine::PolygonCollider* collider = PolygonCollider2Ds()[polygon];
    if (!collider) return;
    // Lowering the count drops the paths behind the original ones, which are the holes.
    if (!withHoles) return collider->SetPathCount(OriginalPathCount(polygon));

    collider->SetPaths(GetCutPaths(polygon));
    const SettingsManager* settings = KickStarter::settingsManager();
    const int hiddenLayer = engine::layers.Find(settings->deactivatedLayer);
    // These changes to the hole objects stay when the polygon is later taken back without holes.
    for (const auto& hole : polygonColliderHoles)
    {
        if (!hole) continue;
        hole->isTrigger = true;
        if (hiddenLayer >= 0) hole->Owner().layer = hiddenLayer;
    }
}

void NavigationMesh::PutOnNavMeshLayer(bool isSolid)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    const std::string& name = settings->navMeshLayer;
    const int layer = engine::layers.Find(name);
    if (layer >= 0) Owner().layer = layer;
    else VelDebug::LogError("Can't find the layer '" + name + "' - please define it in the project's layers.", this);

    // Reached even when the layer is missing, so both problems can be reported at once.
    if (isSolid ? GetComponent<engine::Collider3D>() != nullptr : !Collider2Ds().empty()) return;
    VelDebug::LogWarning("A " + std::string(isSolid ? "" : "2D ") + "Collider component must be attached to " +
                             GetName() + " for pathfinding to work - please attach one.",
                         this);
}

bool NavigationMesh::IsOnFloor(engine::Vector2 point)
{
    // One collider that contains the point is enough, and references that have become null are
    // passed over.
    return std::ranges::any_of(Collider2Ds(), [&](const engine::Ref<engine::Collider2D>& collider)
                               { return collider && collider->ContainsPoint(point); });
}

} // namespace Vel
