// The scene as the main camera sees it
#include "characters/Char.h"
#include "engine/graphics/Camera.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"
#include "scripting/CharDirection.h"

namespace Vel
{

float AdvGame::SignedAngle(engine::Vector2 from, engine::Vector2 to)
{
    return engine::SignedAngle(from, to);
}

// Projects both points through the main camera and subtracts their screen positions, so the result
// is in screen units and not normalised. Without a main camera it is a default vector.
engine::Vector2 AdvGame::GetScreenDirection(const engine::Vector3& origin, const engine::Vector3& target)
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera) return {};

    return engine::Vector2(camera->WorldToScreen(target)) - engine::Vector2(camera->WorldToScreen(origin));
}

// Projects the target onto the screen, then casts a ray back through that screen point and returns
// where it meets the navigation mesh layer. The target comes back unchanged when there is no main
// camera or the ray hits nothing.
engine::Vector3 AdvGame::GetScreenNavMesh(const engine::Vector3& target)
{
    const engine::Camera* camera = KickStarter::CameraMain();
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!camera) return target;

    const engine::Ray ray = camera->GetScreenRay(engine::Vector2(camera->WorldToScreen(target)));
    const std::vector<engine::BodyHit> hits = EngineVersionHandler::Perform3DRaycasts(
        ray, settings->navMeshRaycastLength, engine::layers.GetMask(settings->navMeshLayer));
    return hits.empty() ? target : ray.At(hits.front().distance);
}

// Builds a forward and a right vector, from the camera or from the character when one is given,
// and combines them by direction. Without a camera transform the direction is ignored: the result
// is the character's forward, or zero without a character.
engine::Vector3 AdvGame::GetCharLookVector(CharDirection direction, const Char* character)
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (!camera)
    {
        VelDebug::LogWarning("No MainCamera transform found!");
        return character ? character->TransformForward() : engine::Vector3::Zero;
    }
    const auto flatten = [](const engine::Vector3& vector) { return engine::Vector3(vector.x, 0, vector.z); };
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isTwoD = SceneSettings::CameraPerspective() == CameraPerspective::TwoD;
    const bool isTopDown = SceneSettings::IsTopDown();

    engine::Vector3 forward = flatten(camera->GetForward()).Normalized();
    // Top-down wins when both flags hold. Flattening would leave nothing of a view that points
    // straight down, so the unflattened view axis is used, reversed; a 2D scene takes the camera's
    // up.
    if (isTopDown) forward = -camera->GetForward();
    else if (isTwoD) forward = camera->GetUp();

    // A little askew, so that the parts of a diagonal never cancel each other out.
    constexpr float skew = 0.01f;
    engine::Vector3 right = flatten(camera->GetRight());
    if (!settings->IsInFirstPerson()) right -= (isTwoD ? engine::Vector3::Forward : forward) * skew;

    if (character)
    {
        // Both camera vectors are dropped here, and the skew with them.
        forward = character->TransformForward();
        right = character->TransformRight();
    }

    engine::Vector3 result;
    switch (direction)
    {
    case CharDirection::Up: result = forward; break;
    case CharDirection::Down: result = -forward; break;
    case CharDirection::Left: result = -right; break;
    case CharDirection::Right: result = right; break;
    // With forward (0, 0, 1) and right (1, 0, 0), leaving the skew aside, this gives about (-0.71,
    // 0, 0.71).
    case CharDirection::UpLeft: result = (forward - right).Normalized(); break;
    case CharDirection::DownLeft: result = (-forward - right).Normalized(); break;
    case CharDirection::UpRight: result = (forward + right).Normalized(); break;
    case CharDirection::DownRight: result = (right - forward).Normalized(); break;
    }
    // Characters in 2D scenes face along the ground, as if up on the screen were into its depth.
    return isTwoD && !isTopDown && !character ? engine::Vector3(result.x, 0, result.y).Normalized() : result;
}

engine::Matrix4 AdvGame::SetVanishingPoint(const engine::Camera& camera, engine::Vector2 perspectiveOffset,
                                           bool accountForFieldOfView)
{
    const engine::Matrix4 current = camera.GetProjection();
    // Entry (0, 0) of a perspective matrix is 2 * near / width, so this recovers the width of the
    // near plane. With near 0.3 and an entry of 1.5 the width is 0.4; an offset of 0.1 then moves
    // the window from -0.2..0.2 to -0.1..0.3.
    const float width = 2 * camera.near / current(0, 0);
    const float height = 2 * camera.near / current(1, 1);
    const float left = perspectiveOffset.x - width / 2;
    const float bottom = perspectiveOffset.y - height / 2;

    engine::Matrix4 result = PerspectiveOffCenter(left, left + width, bottom, bottom + height, camera.near, camera.far);
    if (accountForFieldOfView)
    {
        // Replaces only the two scale entries, so the shift survives. For 60 degrees the scale is
        // 1 / tan(30°), about 1.73.
        const float scale = 1 / std::tan(camera.fieldOfView / 2 * engine::degreesToRadians);
        result(0, 0) = scale / camera.GetAspect();
        result(1, 1) = scale;
    }
    return result;
}

engine::Matrix4 AdvGame::PerspectiveOffCenter(float left, float right, float bottom, float top, float near, float far)
{
    return engine::Matrix4::Frustum(left, right, bottom, top, near, far);
}

} // namespace Vel
