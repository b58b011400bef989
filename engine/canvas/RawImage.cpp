#include "engine/canvas/RawImage.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::RawImage)

namespace engine
{

void RawImage::SetNativeSize()
{
    if (!texture) return;
    GetRectTransform().SetSize({static_cast<float>(texture->GetWidth()), static_cast<float>(texture->GetHeight())});
}

void RawImage::Draw(const CanvasPainter& painter) const
{
    painter.DrawRect(texture, GetRectTransform().GetRect(), {0, 0, 1, 1}, color);
}

} // namespace engine
