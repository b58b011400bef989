#pragma once
#include "engine/math/Quaternion.h"

namespace Vel
{

class MainCamera;
class _Camera;

/// One view of the scene: from where, in which direction and through which lens.
struct GameCameraData
{
    engine::Vector3 position;
    engine::Quaternion rotation;
    bool isOrthographic = false;
    float fieldOfView = 0;
    float orthographicSize = 0;
    float focalDistance = 0;
    bool is2D = false;
    engine::Vector2 perspectiveOffset; ///< of the vanishing point, in 2D
    bool usePhysicalProperties = false;
    engine::Vector2 sensorSize;
    engine::Vector2 lensShift;

    GameCameraData() = default;
    /// What the player sees now.
    explicit GameCameraData(const MainCamera& mainCamera);
    /// What the game camera would show, which moves its influence by the cursor on.
    explicit GameCameraData(_Camera& camera);

    /// Between this view (0) and the other (1). Turns at an even speed, unless told to blend rotations straight.
    GameCameraData CreateMix(const GameCameraData& otherData, float otherDataWeight, bool slerpRotation) const;
};

} // namespace Vel
