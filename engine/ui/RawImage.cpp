/*
 * Gives the texture the whole place of the control. Without a texture, asking for the native size
 * leaves the size alone.
 */
#include "engine/ui/RawImage.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::RawImage)

namespace engine
{

void RawImage::SetNativeSize()
{
    if (texture) size = {static_cast<float>(texture->GetWidth()), static_cast<float>(texture->GetHeight())};
}

void RawImage::Draw(const Rect& place, float /*scale*/)
{
    gui.DrawTexture(place, texture);
}

} // namespace engine
