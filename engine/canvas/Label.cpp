/*
 * Draws a text by fetching its finished textures from the cache and placing them strip by strip. A
 * text shown in part uses the same layout and picks rectangles out of it, so nothing moves while
 * more characters appear.
 */
#include "engine/canvas/Label.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/TextCache.h"
#include "engine/graphics/TextLayout.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Label)

namespace engine
{

void Label::Draw(const CanvasPainter& painter) const
{
    if (visibleCharacters <= 0) return;

    TextStyle shown = style;
    shown.anchor = TextLayout::AnchorForLanguage(style.anchor);
    // Texts are laid out with y down.
    const Rect rect = GetRectTransform().GetRect();
    // The rectangle is turned over for the layout, and each strip is turned back below: y from 10
    // to 30 becomes -30 with height 20, whose `-place.YMax()` is 10 again.
    const TextCache::Drawing drawing =
        textCache.Draw(text, shown, {rect.x, -rect.YMax(), rect.width, rect.height}, painter.GetPixelsPerUnit());
    if (!drawing.text) return;

    for (int strip = 0; strip < drawing.text->CountStrips(); ++strip)
    {
        const Rect place = drawing.GetPlace(strip);
        if (!painter.IsOnScreen({place.x, -place.YMax(), place.width, place.height})) continue;

        const auto draw = [&](const Rect& part)
        {
            const Rect shown = {place.x + part.x * place.width, -place.y - part.YMax() * place.height,
                                part.width * place.width, part.height * place.height};
            painter.DrawRect(&drawing.text->GetTexture(strip), shown, part, drawing.tint * color);
        };
        if (visibleCharacters == allCharacters)
        {
            draw({0, 0, 1, 1});
            continue;
        }
        for (const Rect& part : drawing.text->FindCharacters(visibleCharacters, strip))
            draw(part);
    }
}

} // namespace engine
