#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/graphics/TextStyle.h"
#include <limits>
#include <string>

namespace engine
{

/// Shows a text on a canvas, within its rectangle as the style's anchor says. Tags in it change its look.
class Label : public Graphic
{
    REFLECT(Label, Graphic, text, style, visibleCharacters)

public:
    static constexpr int allCharacters = std::numeric_limits<int>::max();

    std::string text;
    TextStyle style; ///< with sizes in units of the canvas
    /// Of the text without its tags. The text stays where it is while they grow more, and costs no new layout.
    int visibleCharacters = allCharacters;

    void Draw(const CanvasPainter& painter) const override;
};

} // namespace engine
