/*
 * Measures a text together with the padding of its style.
 */
#include "engine/gui/GuiStyle.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/TextCache.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::GuiStyle)

namespace engine
{

Vector2 GuiStyle::Measure(std::string_view text, float width) const
{
    // At least 1 when the padding fills the width, because 0 stands for no width given.
    const float textWidth = width > 0 ? std::max(width - 2 * padding.x, 1.0f) : 0;
    return textCache.Measure(text, *this, textWidth) + padding * 2;
}

} // namespace engine
