#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Camera;
class RectTransform;
struct Vector2;
} // namespace engine

namespace Tinmoor2::Helpers
{

/// Tells whether a tap is within the circle that fits into the width of a piece.
class CircleUIGraphic : public engine::Component
{
    REFLECT(CircleUIGraphic, engine::Component, _canvasTransform)

public:
    /// The camera is that of the canvas, none for one over the screen.
    bool IsCircleUIRaycastValid(const engine::Vector2& screenPosition, const engine::Camera* eventCamera) const;

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::RectTransform> _canvasTransform;
    engine::Ref<engine::RectTransform> _rectTransform;
};

} // namespace Tinmoor2::Helpers
