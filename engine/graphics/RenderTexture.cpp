/*
 * Sets the size of a texture that is drawn into, each time handing over no pixels of its own, and
 * has the painter read back what was drawn.
 */
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Painter.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(engine::RenderTexture)

namespace engine
{

void RenderTexture::SetSize(int newWidth, int newHeight)
{
    constexpr int maxSide = 8192; // of what graphics cards can draw into
    width = std::clamp(newWidth, 1, maxSide);
    height = std::clamp(newHeight, 1, maxSide);
    SetPixels(width, height, {});
    isDrawnInto = true;
}

Picture RenderTexture::Read() const
{
    return painter.ReadTexture(*this);
}

} // namespace engine
