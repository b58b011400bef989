/*
 * Draws the text with a scaled copy of the style, so the stored size stays in canvas units.
 */
#include "engine/ui/Label.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Label)

namespace engine
{

void Label::Draw(const Rect& place, float scale)
{
    GuiStyle scaled = style;
    scaled.size *= scale;
    gui.Label(place, text, &scaled);
}

} // namespace engine
