/*
 * Finds ways over the polygon colliders of the scene's current area, and keeps a searchable copy
 * of the ground for each area it has met. Cutting the holes of an area refreshes its bare ground.
 * When characters are to be carved out, each search refreshes it again and builds a second,
 * crowded ground with a hole for each character in the way. A search tries the straight line, then
 * the crowded ground, then the bare one, and at last settles for getting near. Random and closest
 * points use the bare ground alone, so characters don't affect them.
 */
#include "navigation/NavigationEngine_PolygonCollider.h"
#include "characters/Char.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/CircleCollider.h"
#include "engine/shapes/PolygonCollider.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include <array>
#include <cstdio>
#include <numbers>
#include <optional>

REGISTER_TYPE(Vel::NavigationEngine_PolygonCollider)

namespace Vel
{
namespace
{

/// From the north, clockwise
constexpr engine::Vector2 compass[] = {{0, 1},  {0.37f, 0.93f},   {0.71f, 0.71f},   {0.93f, 0.37f},
                                       {1, 0},  {0.93f, -0.37f},  {0.71f, -0.71f},  {0.37f, -0.93f},
                                       {0, -1}, {-0.37f, -0.93f}, {-0.71f, -0.71f}, {-0.93f, -0.37f},
                                       {-1, 0}, {-0.93f, 0.37f},  {-0.71f, 0.71f},  {-0.37f, 0.93f}};

/// How far a way may lie beyond the edge of the ground.
float GetMargin(const NavigationMesh& area)
{
    // Higher accuracy gives a narrower margin: 0.1 at accuracy 0, 0.06 at 0.5 and 0.02 from 1
    // upwards. The cap keeps the margin from shrinking to nothing or below.
    return 0.1f - 0.08f * std::min(area.accuracy, 1.0f);
}

NavigationMesh* CurrentArea()
{
    // An area without polygon colliders counts as no area. Callers rely on this, as they go on to
    // use the first collider and the stored grounds without another check.
    const SceneSettings* settings = KickStarter::sceneSettings();
    NavigationMesh* area = settings ? settings->navMesh : nullptr;
    return area && !area->PolygonCollider2Ds().empty() ? area : nullptr;
}

/// As "(1.50, -2.00)".
std::string Print(engine::Vector2 point)
{
    std::array<char, 100> text{};
    std::snprintf(text.data(), text.size(), "(%.2f, %.2f)", point.x, point.y);
    return text.data();
}

/// Where the line first meets the ground.
std::optional<engine::Vector2> GetLineIntersect(const PolygonGround& ground, engine::Vector2 from, engine::Vector2 to)
{
    constexpr int samples = 25;
    const float radius = 0.02f * Distance(from, to);
    int hits = 0;
    for (int sample = 0; sample < samples; ++sample)
    {
        // The second hit lies safely on the ground.
        const engine::Vector2 point = Lerp(from, to, static_cast<float>(sample) / samples);
        if (ground.Touches(point, radius) && ++hits == 2) return point;
    }
    return std::nullopt;
}

/// Where the colliders have their paths in the world, with these instead of those of the first one.
std::vector<std::vector<engine::Region::Path>> GetPolygons(NavigationMesh& area,
                                                           const std::vector<engine::Region::Path>& firstPaths)
{
    std::vector<std::vector<engine::Region::Path>> polygons;
    for (const auto& collider : area.PolygonCollider2Ds())
    {
        std::vector<engine::Region::Path>& paths = polygons.emplace_back();
        // A missing collider still leaves an empty entry, so that the polygons keep the same
        // numbers as the colliders.
        if (!collider) continue;

        // The first collider's paths come from the caller, because its own may still hold the
        // character holes of an earlier search.
        if (polygons.size() == 1) paths = firstPaths;
        for (std::size_t path = 0; polygons.size() > 1 && path < collider->GetPathCount(); ++path)
            paths.push_back(collider->GetPath(path));
        for (engine::Region::Path& path : paths)
        {
            // Corners are stored relative to the collider's offset, so it is added before the
            // transform. MakeCharHole does the reverse.
            for (engine::Vector2& corner : path)
                corner = engine::Vector2(collider->GetTransform().ToWorld(corner + collider->GetOffset()));
        }
    }
    return polygons;
}

} // namespace

// --- Areas ---

void NavigationEngine_PolygonCollider::OnReset(NavigationMesh* navMesh)
{
    is2D = true;
    // This comes before the null check below because ResetHoles ignores a missing area itself.
    ResetHoles(navMesh);

    const SettingsManager* settings = KickStarter::settingsManager();
    if (!navMesh)
    {
        if (settings->movementMethod == MovementMethod::PointAndClick)
        {
            VelDebug::LogWarning("Could not initialise NavMesh - was one set as the Default in the Scene Manager?");
        }
        return;
    }
    if (navMesh->characterEvasion == CharacterEvasion::None) return;

    const std::string& name = navMesh->GetName();
    if (navMesh->PolygonCollider2Ds().size() > 1)
    {
        VelDebug::LogWarning("Character evasion cannot occur for multiple PolygonColliders - only the first on the "
                             "active NavMesh will be affected.",
                             navMesh);
    }
    for (const auto& polygon : navMesh->PolygonCollider2Ds())
    {
        if (!polygon->isTrigger)
            VelDebug::LogWarning("The PolygonCollider2D on " + name +
                                     " is not a Trigger. Set 'isTrigger' of its PolygonCollider.",
                                 navMesh);
        if (polygon->GetOffset() != engine::Vector2())
        {
            VelDebug::LogWarning("The PolygonCollider on " + name +
                                     " has a non-zero offset, which can cause pathfinding errors - please clear it, "
                                     "and move the object instead.",
                                 navMesh);
        }
    }
}

void NavigationEngine_PolygonCollider::TurnOn(NavigationMesh* navMesh)
{
    if (navMesh) navMesh->PutOnNavMeshLayer();
}

void NavigationEngine_PolygonCollider::ResetHoles(NavigationMesh* navMesh)
{
    if (!navMesh || navMesh->PolygonCollider2Ds().empty()) return;

    for (std::size_t polygon = 0; polygon < navMesh->PolygonCollider2Ds().size(); ++polygon)
        navMesh->CutHoles(polygon, polygon == 0);
    // The holes must be cut first, as the ground is built from the cut paths.
    Follow(*navMesh);
    if (navMesh->characterEvasion != CharacterEvasion::None)
        VelDebug::Log("The NavMesh's 'Character evasion' setting should be set to 'None' for best performance on "
                      "mobile devices.");
}

/// As the ground is now, without characters.
NavigationEngine_PolygonCollider::Grounds& NavigationEngine_PolygonCollider::Follow(NavigationMesh& area)
{
    const float margin = GetMargin(area);
    // Nothing is replaced if the area is already known. The margin field of a new entry starts at
    // 0 and gets its value below.
    const auto [place, isNew] = grounds.try_emplace(&area, Grounds{PolygonGround(margin), PolygonGround(margin)});
    Grounds& known = place->second;
    // A ground takes its margin when it is constructed, so a changed accuracy means starting both
    // anew. The crowded one then stays empty until AddCharHoles fills it.
    if (!isNew && known.margin != margin) known = {PolygonGround(margin), PolygonGround(margin)};
    known.margin = margin;
    // This runs on each call even if the margin is the same, so that a moved collider or newly cut
    // holes are picked up.
    known.bare.SetPolygons(GetPolygons(area, area.GetCutPaths(0)));
    return known;
}

NavigationEngine_PolygonCollider::Grounds& NavigationEngine_PolygonCollider::GroundsOf(NavigationMesh& area)
{
    // The area needs at least one collider. Without one, ResetHoles stores nothing and the lookup
    // below throws.
    if (!grounds.contains(&area)) ResetHoles(&area);
    return grounds.at(&area);
}

// --- Other characters ---

bool NavigationEngine_PolygonCollider::AddCharHoles(NavigationMesh& area, const Char* charToExclude)
{
    if (area.characterEvasion == CharacterEvasion::None || area.characterEvasionMethod != CharacterEvasionMethod::Carve)
        return false;

    engine::PolygonCollider& polygon = *area.PolygonCollider2Ds().front();
    // Character holes are refused on a scaled area. The search then goes on over the bare ground.
    if (polygon.GetTransform().GetWorldScale() != engine::Vector3::One)
    {
        VelDebug::LogWarning("Cannot create evasion Polygons inside NavMesh '" + polygon.GetName() +
                                 "' because it has a non-unit scale.",
                             &area);
        return false;
    }
    // The paths read below come from cutting the holes, so an area that was never reset is cut
    // first.
    if (!grounds.contains(&area)) ResetHoles(&area);
    Grounds& known = Follow(area);
    std::vector<engine::Region::Path> paths = area.GetCutPaths(0);
    // The paths before this count are the ground and its fixed holes. Whatever is added after them
    // belongs to characters.
    const std::size_t pathCount = paths.size();
    for (const Char* character : KickStarter::stateHandler()->Characters())
    {
        // The one who walks must not be blocked by a hole around their own feet, and without a
        // circle there is no size to carve.
        if (character == charToExclude || !character->CircleCollider()) continue;
        // Moving characters will probably be elsewhere by the time the walker arrives, so they
        // count only if the area evades all characters.
        if (character->charState != CharState::Idle && area.characterEvasion != CharacterEvasion::AllCharacters)
            continue;
        // A character off the bare ground can't stand in the way. The bare ground is asked so that
        // the holes of others don't matter.
        if (!known.bare.Contains(engine::Vector2(character->GetTransform().GetPosition()), 0)) continue;

        engine::Region::Path path = MakeCharHole(area, known.bare, *character);
        if (path.size() >= 2) paths.push_back(std::move(path));
    }
    const bool hasHoles = paths.size() > pathCount;
    // The crowded ground is left out of date when there are no holes. The returned false keeps the
    // caller from using it.
    if (hasHoles) known.crowded.SetPolygons(GetPolygons(area, paths));
    // The collider is written even without new holes, which clears those left by the search
    // before. The paths are moved from here, so the crowded ground has to be built first.
    polygon.SetPaths(std::move(paths));
    return hasHoles;
}

/// In the units of the ground.
engine::Region::Path NavigationEngine_PolygonCollider::MakeCharHole(NavigationMesh& area, const PolygonGround& ground,
                                                                    const Char& character)
{
    engine::CircleCollider& circle = *character.CircleCollider();
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isDirect = settings->movementMethod == MovementMethod::Direct;
    // Only a player who is moved directly keeps a solid circle. The circles of others become
    // triggers.
    if (!character.IsPlayer() || !isDirect) circle.isTrigger = true;

    const engine::Transform& transform = character.GetTransform();
    const engine::Vector2 center(transform.ToWorld(circle.GetOffset()));
    const float radius = circle.GetRadius() * transform.GetLocalScale().x;
    const engine::PolygonCollider& polygon = *area.PolygonCollider2Ds().front();

    // The setting is used as a shift: 0 gives a step of 4 and four corners, 1 gives eight and 2
    // gives all sixteen. A greater value would make the step 0 and the loop endless.
    const std::size_t step = 4 >> static_cast<int>(area.characterEvasionPoints);
    engine::Region::Path path;
    for (std::size_t index = 0; index < std::size(compass); index += step)
    {
        // The scale flattens the hole in y. With a radius of 1 and a scale of 0.5, the northern
        // corner lies 0.5 above the centre and the eastern one still 1 beside it.
        const engine::Vector2 direction{compass[index].x, compass[index].y * area.characterEvasionYScale};
        engine::Vector2 corner = center + direction * radius;
        // A corner beyond the ground is drawn in towards the centre until it meets the edge. If
        // the line never does, the hole simply has one corner fewer.
        if (!ground.Contains(corner, 0))
        {
            const auto edge = GetLineIntersect(ground, corner, center);
            if (!edge) continue;
            corner = *edge;
        }
        path.push_back(engine::Vector2(polygon.GetTransform().ToLocal(corner)) - polygon.GetOffset());
    }
    return path;
}

// --- Ways ---

std::vector<engine::Vector3> NavigationEngine_PolygonCollider::GetPointsArray(const engine::Vector3& startPosition,
                                                                              const engine::Vector3& targetPosition,
                                                                              const Char* character)
{
    NavigationMesh* area = CurrentArea();
    if (!area) return {targetPosition};

    // This has to run before a ground is chosen, as it refreshes the bare one and tells whether
    // the crowded one is current.
    const bool hasCharHoles = AddCharHoles(*area, character);
    const Grounds& known = GroundsOf(*area);
    const PolygonGround& ground = hasCharHoles ? known.crowded : known.bare;
    const engine::Vector2 start(startPosition);
    const engine::Vector2 target(targetPosition);
    // A free line skips the search, and the target keeps its own z. The points of a searched way
    // take the z of the start instead.
    if (ground.IsLineClear(start, target)) return {targetPosition};

    std::vector<engine::Vector2> way = FindWay(ground, start, target, false);
    // Rather through people than through walls
    if (way.empty() && hasCharHoles) way = FindWay(known.bare, start, target, false);
    if (way.empty())
    {
        VelDebug::LogWarning("Pathfinding error - cannot build spanning tree from " + Print(start) + " to " +
                             Print(target));
        // The last resort ignores characters and leads as near to the target as the ground allows.
        way = FindWay(known.bare, start, target, true);
    }
    std::vector<engine::Vector3> points;
    for (const engine::Vector2 point : way)
        points.emplace_back(point.x, point.y, startPosition.z);
    return points;
}

std::vector<engine::Vector2> NavigationEngine_PolygonCollider::FindWay(const PolygonGround& ground,
                                                                       engine::Vector2 start, engine::Vector2 target,
                                                                       bool goesNear)
{
    // On the polygon that is nearest to the start
    std::size_t polygon = 0;
    // Equal distances keep the polygon with the lower number, since only a strictly nearer one
    // replaces it.
    engine::Vector2 from = ground.ClosestPoint(start, 0);
    for (std::size_t other = 1; other < ground.GetPolygonCount(); ++other)
    {
        const engine::Vector2 point = ground.ClosestPoint(start, other);
        if (Distance(point, start) >= Distance(from, start)) continue;
        from = point;
        polygon = other;
    }
    // The target is drawn onto the start's polygon, even if another one is nearer to it. A way
    // never crosses from one polygon to another.
    const engine::Vector2 to = ground.ClosestPoint(target, polygon);
    std::vector<engine::Vector2> way =
        goesNear ? ground.FindWayNear(from, to, polygon) : ground.FindWay(from, to, polygon);

    // Who stands beside the ground steps onto it first, unless the way is free from there.
    if (way.size() > 1 && (from == start || ground.IsLineClear(start, way[1]))) way.erase(way.begin());
    return way;
}

engine::Vector3 NavigationEngine_PolygonCollider::GetPointNear(const engine::Vector3& point, float minDistance,
                                                               float maxDistance)
{
    NavigationMesh* area = CurrentArea();
    if (!area) return point;

    const PolygonGround& ground = GroundsOf(*area).bare;
    const float angle = engine::random.Range(0.0f, 2 * std::numbers::pi_v<float>);
    const engine::Vector2 place(point);
    const engine::Vector2 near =
        place + engine::Vector2(std::cos(angle), std::sin(angle)) * engine::random.Range(minDistance, maxDistance);
    // Only a place that can be reached in a straight line is taken as it is.
    if (ground.IsLineClear(place, near)) return near;

    // The line is walked from the far end inwards, which finds the outermost ground on it. If
    // there is none, the character stays put.
    const auto edge = GetLineIntersect(ground, near, place);
    return edge ? engine::Vector3(*edge) : point;
}

engine::Vector2 NavigationEngine_PolygonCollider::GetClosestPoint(engine::Vector2 point) const
{
    // Being const, this can't build a ground that is missing. Until the area has been reset or
    // searched, the point comes back unchanged, as it does without a current area.
    const auto known = grounds.find(CurrentArea());
    if (known == grounds.end()) return point;

    const PolygonGround& ground = known->second.bare;
    engine::Vector2 closest = ground.ClosestPoint(point, 0);
    for (std::size_t polygon = 1; polygon < ground.GetPolygonCount(); ++polygon)
    {
        const engine::Vector2 other = ground.ClosestPoint(point, polygon);
        if (Distance(other, point) < Distance(closest, point)) closest = other;
    }
    return closest;
}

} // namespace Vel
