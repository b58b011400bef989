/*
 * Takes a snapshot of a view, from the main camera or from a game camera, and mixes two such
 * snapshots. Both constructors read place and rotation first, then the lens through TakeLens. The
 * one for a game camera adds the cursor's offset last, since the lens decides where that offset
 * goes.
 */
#include "camera/GameCameraData.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Transform.h"
#include "scripting/AdvGame.h"

namespace Vel
{

namespace
{

void TakeLens(GameCameraData& data, const engine::Camera* camera)
{
    // Without an engine camera the lens keeps the defaults of the struct.
    if (!camera) return;

    data.fieldOfView = camera->fieldOfView;
    data.isOrthographic = camera->isOrthographic;
    data.orthographicSize = camera->size;
    data.usePhysicalProperties = camera->isPhysical;
    data.sensorSize = camera->sensorSize;
    data.lensShift = camera->lensShift;
}

} // namespace

GameCameraData::GameCameraData(const MainCamera& mainCamera)
    : position(mainCamera.GetTransform().GetPosition()),
      rotation(mainCamera.GetTransform().GetRotation()),
      focalDistance(mainCamera.GetFocalDistance())
{
    TakeLens(*this, mainCamera.Camera());
}

GameCameraData::GameCameraData(_Camera& camera)
    : position(camera.CameraTransform().GetPosition()),
      rotation(camera.CameraTransform().GetRotation()),
      focalDistance(camera.focalDistance),
      is2D(camera.Is2D())
{
    TakeLens(*this, camera.Camera());
    if (is2D) perspectiveOffset = camera.GetPerspectiveOffset();

    // Just one of position, perspectiveOffset and rotation takes the offset, and the choice needs
    // isOrthographic from TakeLens. In the last case an offset of (0.2, 0.1) turns the view by 1
    // degree of yaw and -0.5 of pitch.
    const engine::Vector2 offset = camera.CreateRotationOffset();
    const engine::Transform& transform = camera.GetTransform();
    if (is2D && isOrthographic) position += engine::Vector3(offset);
    else if (is2D) perspectiveOffset += offset;
    else if (isOrthographic || camera.CursorOffsetForcesTranslation())
        position += transform.GetRight() * offset.x + transform.GetUp() * offset.y;
    else rotation = rotation * engine::Quaternion::FromEuler({offset.y * -5, offset.x * 5, 0});
}

GameCameraData GameCameraData::CreateMix(const GameCameraData& otherData, float otherDataWeight,
                                         bool slerpRotation) const
{
    if (otherDataWeight <= 0) return *this;
    if (otherDataWeight >= 1) return otherData;

    // Fields that are not blended, such as isOrthographic and is2D, switch to the other view as
    // soon as the weight is above 0. At a weight of 0.25, fields of view of 60 and 40 give 55.
    GameCameraData mix = otherData;
    const auto blend = [&](auto GameCameraData::*field)
    { mix.*field = engine::Lerp(this->*field, otherData.*field, otherDataWeight); };
    blend(&GameCameraData::position);
    blend(&GameCameraData::fieldOfView);
    blend(&GameCameraData::orthographicSize);
    blend(&GameCameraData::focalDistance);
    blend(&GameCameraData::sensorSize);
    blend(&GameCameraData::lensShift);
    if (otherData.is2D) blend(&GameCameraData::perspectiveOffset);
    else mix.perspectiveOffset = {};

    mix.rotation = slerpRotation ? engine::Lerp(rotation, otherData.rotation, otherDataWeight)
                                 : engine::Slerp(rotation, otherData.rotation, otherDataWeight);
    return mix;
}

} // namespace Vel
