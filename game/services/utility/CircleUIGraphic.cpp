/*
 * Tests whether a screen point lies within a circle around the object's position, whose diameter
 * is the width of its rectangle. Without either rectangle the answer is no.
 */
#include "game/services/utility/CircleUIGraphic.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(Tinmoor2::Helpers::CircleUIGraphic)

namespace Tinmoor2::Helpers
{

void CircleUIGraphic::OnEnabled()
{
    _rectTransform = GetComponent<engine::RectTransform>();
}

bool CircleUIGraphic::IsCircleUIRaycastValid(engine::Vector2 screenPosition, const engine::Camera* eventCamera) const
{
    if (!_rectTransform || !_canvasTransform) return false;

    engine::Vector3 center = GetTransform().GetPosition();
    if (eventCamera) center = eventCamera->WorldToScreen(center);
    const engine::Vector2 screen(engine::Screen::GetWidth(), engine::Screen::GetHeight());
    // Canvas units become pixels by the ratio of the diagonals: a canvas of 800 by 600 on a screen
    // of 1600 by 1200 gives 2, so a piece 100 wide has a radius of 100 pixels.
    const float scale = screen.Length() / _canvasTransform->GetSize().Length();
    const float radius = _rectTransform->GetSize().x / 2 * scale;
    return (screenPosition - engine::Vector2(center.x, center.y)).Length() <= radius;
}

} // namespace Tinmoor2::Helpers
