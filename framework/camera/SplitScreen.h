#pragma once
#include "camera/CameraSplitOrientation.h"
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"

namespace Vel
{

class _Camera;
struct PlayerData;

/// How the main camera shares the picture with a second one: side by side, or in a box over it.
class SplitScreen
{
public:
    CameraSplitOrientation orientation = CameraSplitOrientation::Horizontal;
    bool isTopLeft = false;   ///< the main camera's part
    float amountMain = 0.49f; // of the picture
    float amountOther = 0.49f;
    engine::Rect box;      ///< the main camera's, as a part of the picture
    float depthBefore = 0; ///< of the main camera, before it had a box

    bool IsOn() const { return isOn; }
    bool IsBox() const { return orientation == CameraSplitOrientation::Overlay; }
    /// None ends it. The camera that it replaces draws no more.
    void SetCamera(_Camera* newCamera);
    _Camera* Camera() const { return camera; }
    /// It was destroyed.
    bool HasLostCamera() const { return isOn && !camera; }

    /// Within the picture.
    engine::Rect GetRect(bool isMainCamera, const engine::Rect& picture) const;
    /// Between the two, from the upper left of an area of this size.
    engine::Rect GetGap(engine::Vector2 size) const;

    void SaveData(PlayerData& playerData) const;

private:
    bool isOn = false;
    engine::Ref<_Camera> camera; ///< the other one, or the one below the box
};

} // namespace Vel
