// From the screen to the ground
#include "characters/Player.h"
#include "characters/PlayerMovement.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/PolygonCollider.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "navigation/NavigationMesh.h"
#include <limits>

namespace Vel
{
namespace
{

/// In which a click that misses the ground looks for it.
constexpr engine::Vector2 searchDirections[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
constexpr engine::Vector2 straightDown{0, -1};

/// In pixels.
float GetClickRange()
{
    // The setting is a share of the screen height: 0.1 on a screen 1080 high gives 108 pixels. A
    // result of 1 or less turns the search off in ProcessClick and SearchAround.
    return KickStarter::settingsManager()->walkableClickRange * static_cast<float>(engine::Screen::GetHeight());
}

bool SearchesStraightDown()
{
    return KickStarter::settingsManager()->navMeshSearchDirection == NavMeshSearchDirection::StraightDownFromCursor;
}

// Wider than SceneSettings::IsEngine2D alone, as navigation can be 2D in another kind of scene.
// ClickPoint and TestRay go by this, while ProcessClick asks for the scene alone.
bool IsGroundFlat()
{
    const NavigationManager* navigation = KickStarter::navigationManager();
    return SceneSettings::IsEngine2D() || (navigation && navigation->Is2D());
}

} // namespace

engine::Vector2 PlayerMovement::ToScenePoint(engine::Vector2 screenPosition)
{
    const engine::Camera& camera = *KickStarter::CameraMain();
    const Player* player = KickStarter::player();
    const float playerDepth = player ? player->GetTransform().GetPosition().z : 0;
    // A perspective camera needs the distance at which to read the point: with the player at z 2
    // and the camera at z -10 it is 12, and without a player 10.
    const float depth = camera.isOrthographic ? 0 : playerDepth - camera.GetTransform().GetPosition().z;
    return engine::Vector2(camera.ScreenToWorld({screenPosition.x, screenPosition.y, depth}));
}

// The zero vector stands for a miss; StraightToCursorPoint compares with it to know whether to go
// on searching.
engine::Vector3 PlayerMovement::ClickPoint(engine::Vector2 screenPosition, bool onNavMesh) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera || !KickStarter::sceneSettings()) return {};

    const engine::LayerMask layers = onNavMesh ? engine::layers.GetMask(settings->navMeshLayer) : pointClickLayerMask;
    const float length = settings->navMeshRaycastLength;
    if (IsGroundFlat())
    {
        const engine::RayHit hit =
            EngineVersionHandler::Perform2DRaycast(ToScenePoint(screenPosition), {}, length, layers);
        return hit.collider ? engine::Vector3(hit.point) : engine::Vector3();
    }
    const auto hits = EngineVersionHandler::Perform3DRaycasts(camera->GetScreenRay(screenPosition), length, layers);
    return hits.empty() ? engine::Vector3() : engine::Vector3(hits.front().point);
}

// --- Point and click ---

void PlayerMovement::ProcessClick(engine::Vector2 screenPosition, bool run)
{
    if (!KickStarter::CameraMain()) return;
    if (IsNearestGroundMeant()) return ProcessNearestGround(screenPosition, run);

    const bool isFlat = SceneSettings::IsEngine2D();
    const auto tryPlace = [&](engine::Vector2 place) { return TestRay(place, run); };
    // In a 2D scene the cast without direction tests the clicked place against the navigation mesh
    // layer; elsewhere TestRay uses pointClickLayerMask. Both return what ProcessHit says, so a
    // hit it refuses lets the search go on.
    if (isFlat ? SearchAlong(screenPosition, {}, run) : tryPlace(screenPosition)) return;
    if (GetClickRange() <= 1) return;

    if (!isFlat)
    {
        // When the setting asks for straight down, SearchAround tries that direction by itself
        // first, so alsoDown is false to keep its second pass from repeating it.
        SearchAround(screenPosition, !SearchesStraightDown(), tryPlace);
        return;
    }
    // Here one cast per direction, as long as navMeshRaycastLength, replaces the steps of
    // SearchAround; the click range only decides whether these casts are made.
    if (SearchesStraightDown() && SearchAlong(screenPosition, straightDown, run)) return;
    for (const engine::Vector2& direction : searchDirections)
    {
        if (SearchesStraightDown() && direction == straightDown) continue;
        if (SearchAlong(screenPosition, direction, run)) return;
    }
}

// ProcessNearestGround uses the scene settings and their mesh unchecked, so it may only run after
// this has returned true.
bool PlayerMovement::IsNearestGroundMeant() const
{
    const SceneSettings* scene = KickStarter::sceneSettings();
    return SceneSettings::IsEngine2D() && !SearchesStraightDown() && scene && scene->navMesh &&
           !scene->navMesh->PolygonCollider2Ds().empty();
}

void PlayerMovement::ProcessNearestGround(engine::Vector2 screenPosition, bool run)
{
    const engine::Camera& camera = *KickStarter::CameraMain();
    NavigationMesh& ground = *KickStarter::sceneSettings()->navMesh;
    const float depth = std::abs(ground.GetTransform().GetPosition().z - camera.GetTransform().GetPosition().z);
    const engine::Vector2 place(camera.ScreenToWorld({screenPosition.x, screenPosition.y, depth}));

    engine::Vector2 nearest;
    float distance = std::numeric_limits<float>::infinity();
    for (const auto& polygon : ground.PolygonCollider2Ds())
    {
        if (!polygon) continue;
        const engine::Vector2 found = polygon->ClosestPoint(place);
        // Squared lengths are enough for comparing. On a tie the earlier polygon stays.
        if ((found - place).LengthSquared() >= distance) continue;
        nearest = found;
        distance = (found - place).LengthSquared();
    }
    const float z = ground.GetTransform().GetPosition().z;
    // The click range is in pixels, so the point goes back to the screen to be measured. With a
    // range of 54, a click 40 pixels from the ground counts and one 60 away does nothing.
    const engine::Vector2 onScreen(camera.WorldToScreen({nearest.x, nearest.y, z}));
    if ((onScreen - screenPosition).Length() <= GetClickRange()) ProcessHit(nearest, nullptr, run);
}

/// In a 2D scene; without a direction only at that place.
bool PlayerMovement::SearchAlong(engine::Vector2 screenPosition, engine::Vector2 direction, bool run)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const engine::RayHit hit =
        EngineVersionHandler::Perform2DRaycast(ToScenePoint(screenPosition), direction, settings.navMeshRaycastLength,
                                               engine::layers.GetMask(settings.navMeshLayer));
    return hit.collider && ProcessHit(hit.point, &hit.collider->Owner(), run);
}

bool PlayerMovement::TestRay(engine::Vector2 screenPosition, bool run)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    // The right and top edges count as on screen: at a width of 1920, x 1920 passes and 1921
    // doesn't. SearchAround can step past the edges even when the cursor is inside.
    const bool isOffScreen = screenPosition.x < 0 || screenPosition.y < 0 ||
                             screenPosition.x > static_cast<float>(engine::Screen::GetWidth()) ||
                             screenPosition.y > static_cast<float>(engine::Screen::GetHeight());
    if (settings.ignoreOffScreenNavMesh && isOffScreen) return false;

    const float length = settings.navMeshRaycastLength;
    if (IsGroundFlat())
    {
        const engine::RayHit hit =
            EngineVersionHandler::Perform2DRaycast(ToScenePoint(screenPosition), {}, length, pointClickLayerMask);
        return hit.collider && ProcessHit(hit.point, &hit.collider->Owner(), run);
    }
    const engine::Ray ray = KickStarter::CameraMain()->GetScreenRay(screenPosition);
    const auto hits = EngineVersionHandler::Perform3DRaycasts(ray, length, pointClickLayerMask);
    return !hits.empty() && ProcessHit(hits.front().point, &hits.front().collider->Owner(), run);
}

// --- Around the cursor ---

bool PlayerMovement::SearchAround(engine::Vector2 screenPosition, bool alsoDown,
                                  const std::function<bool(engine::Vector2 place)>& tryPlace)
{
    const float range = GetClickRange();
    // On a screen 1080 high the distances are 1, 11.8, 22.6 and so on, ten of them within a range
    // of 108.
    const float step = static_cast<float>(engine::Screen::GetHeight()) / 100;
    if (range <= 1 || step <= 0) return false;

    // This pass covers the whole range before another direction gets its turn, so ground far below
    // wins over ground close beside the cursor.
    if (SearchesStraightDown())
    {
        for (float distance = 1; distance < range; distance += step)
        {
            if (tryPlace(screenPosition + straightDown * distance)) return true;
        }
    }
    for (float distance = 1; distance < range; distance += step)
    {
        // The diagonals come last and aren't normalised: at distance 11.8 they lie about 16.7
        // pixels away.
        for (const engine::Vector2& direction : searchDirections)
        {
            if (!alsoDown && direction == straightDown) continue;
            if (tryPlace(screenPosition + direction * distance)) return true;
        }
    }
    return false;
}

engine::Vector3 PlayerMovement::StraightToCursorPoint() const
{
    const engine::Vector2 cursor = KickStarter::playerInput()->GetMousePosition();
    engine::Vector3 point = ClickPoint(cursor, false);
    const auto tryPlace = [&](engine::Vector2 place)
    {
        point = ClickPoint(place, false);
        return point != engine::Vector3();
    };
    // The returned value isn't needed: tryPlace leaves its last try in point, which is the hit on
    // success and the zero vector when all have failed.
    if (point == engine::Vector3()) SearchAround(cursor, true, tryPlace);
    return point;
}

} // namespace Vel
