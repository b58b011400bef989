#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/Reflect.h"

namespace engine
{

class Font;

/// Which part of its place a text keeps to.
enum class TextAnchor
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight
};
ENUM_NAMES(TextAnchor, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

/// The share of the free room that lies before the text: 0, 0.5 or 1 on each axis, y from the top.
constexpr Vector2 ShareOf(TextAnchor anchor)
{
    return {static_cast<float>(static_cast<int>(anchor) % 3) / 2, static_cast<float>(static_cast<int>(anchor) / 3) / 2};
}

struct TextStyle
{
    REFLECT_VALUE(TextStyle, font, size, color, isBold, isItalic, anchor, wraps, outline, outlineColor, shadow,
                  shadowColor)

    Ref<Font> font;  ///< the system's plain one when there is none
    float size = 16; ///< of the letters, in pixels
    Color color = Color::White;
    bool isBold = false;
    bool isItalic = false;
    TextAnchor anchor = TextAnchor::TopLeft;
    bool wraps = false;
    float outline = 0; ///< width in pixels
    Color outlineColor = Color::Black;
    Vector2 shadow; ///< how far it lies to the right and below, in pixels; none at zero
    Color shadowColor = {0, 0, 0, 0.6f};
};

} // namespace engine
