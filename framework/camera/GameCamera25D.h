#pragma once
#include "camera/_Camera.h"

namespace Vel
{

class BackgroundImage;

/// A fixed view of a 3D scene, in front of a picture.
class GameCamera25D : public _Camera
{
    REFLECT(GameCamera25D, _Camera, backgroundImage, perspectiveOffset)

public:
    engine::Ref<BackgroundImage> backgroundImage;
    engine::Vector2 perspectiveOffset;

    engine::Vector2 GetPerspectiveOffset() const override { return perspectiveOffset; }
    void MoveCameraInstant() override { SetProjection(); }
    void SetProjection();
    /// Shows its picture in the place of all others.
    void SetActiveBackground();
};

} // namespace Vel
