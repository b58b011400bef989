#pragma once
#include "engine/gui/GuiStyle.h"
#include "engine/resources/Asset.h"

namespace engine
{

/// The styles of all controls that are drawn without a style of their own.
class GuiSkin : public Asset
{
    REFLECT(GuiSkin, Asset, label, box, button, window, titleHeight, spacing)

public:
    GuiStyle label;
    GuiStyle box;
    GuiStyle button;
    GuiStyle window;       ///< its text is the title
    float titleHeight = 0; ///< of windows, above their content
    float spacing = 0;     ///< between the controls of a layout

    /// Dark and quiet, for tools and for games that have no skin.
    static GuiSkin& CreateDefault();
};

} // namespace engine
