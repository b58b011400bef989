#include "game/services/utility/CircleUIGraphic.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(Tinmoor2::Helpers::CircleUIGraphic)

namespace Tinmoor2::Helpers
{

void CircleUIGraphic::OnEnabled()
{
    _rectTransform = GetComponent<engine::RectTransform>();
}

bool CircleUIGraphic::IsCircleUIRaycastValid(const engine::Vector2& screenPosition,
                                             const engine::Camera* eventCamera) const
{
    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector2 centre(eventCamera ? eventCamera->WorldToScreen(position) : position);
    const engine::Vector2 screen(static_cast<float>(engine::painter.GetWidth()),
                                 static_cast<float>(engine::painter.GetHeight()));
    const float scale = screen.Length() / _canvasTransform->GetSize().Length();
    return (screenPosition - centre).Length() <= _rectTransform->GetSize().x / 2 * scale;
}

} // namespace Tinmoor2::Helpers
