#pragma once
#include "engine/gui/GuiStyle.h"
#include "engine/ui/Graphic.h"
#include <string>

namespace engine
{

/// Shows a text on a canvas.
class Label : public Graphic
{
    REFLECT(Label, Graphic, text, style)

public:
    std::string text;
    GuiStyle style; ///< with sizes in units of the canvas

protected:
    void Draw(const Rect& place, float scale) override;
};

} // namespace engine
