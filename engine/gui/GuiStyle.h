#pragma once
#include "engine/graphics/TextStyle.h"

namespace engine
{

class Texture;

/// How a label, a button or a window looks.
struct GuiStyle : TextStyle
{
    REFLECT_VALUE(GuiStyle, font, size, color, isBold, isItalic, anchor, wraps, outline, outlineColor, shadow,
                  shadowColor, background, border, padding)

    Ref<Texture> background;
    float border = 0; ///< width of the background's edges, which keep their size when the rest is stretched
    Vector2 padding;  ///< between the edges and the text, to the sides and above and below

    /// How much room the text needs with its padding. With a width above 0 and a style that wraps, its lines break
    /// there.
    Vector2 Measure(std::string_view text, float width = 0) const;
};

} // namespace engine
