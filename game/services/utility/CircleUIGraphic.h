#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"

namespace engine
{
class Camera;
class RectTransform;
} // namespace engine

namespace Tinmoor2::Helpers
{

/// Tells whether a round piece on a canvas was hit, rather than a corner of its rectangle.
class CircleUIGraphic : public engine::Component
{
    REFLECT(CircleUIGraphic, engine::Component, _canvasTransform)

public:
    engine::Ref<engine::RectTransform> _canvasTransform; ///< that of the canvas, which fills the screen

    /// The point is in pixels from the lower left; the camera that of the canvas, none for one over the screen.
    bool IsCircleUIRaycastValid(engine::Vector2 screenPosition, const engine::Camera* eventCamera) const;

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::RectTransform> _rectTransform;
};

} // namespace Tinmoor2::Helpers
