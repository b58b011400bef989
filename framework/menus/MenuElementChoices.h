#pragma once
#include "engine/reflect/EnumNames.h"

/// What designers choose for the elements of a menu.
namespace Vel
{

enum class Vel_PositionType2
{
    Aligned, ///< after the element before it
    AbsolutePixels,
    RelativeToMenuSize
};
ENUM_NAMES(Vel_PositionType2, Aligned, AbsolutePixels, RelativeToMenuSize)

/// How an element's slots lie.
enum class ElementOrientation
{
    Horizontal,
    Vertical,
    Grid
};
ENUM_NAMES(ElementOrientation, Horizontal, Vertical, Grid)

// --- On a canvas. How something is hidden differs with what it is: a slot, a picture or text, a control. ---

enum class UIHideStyle
{
    DisableObject,
    ClearContent
};
ENUM_NAMES(UIHideStyle, DisableObject, ClearContent)

enum class UIComponentHideStyle
{
    DisableObject,
    DisableComponent
};
ENUM_NAMES(UIComponentHideStyle, DisableObject, DisableComponent)

enum class UISelectableHideStyle
{
    DisableObject,
    DisableInteractability
};
ENUM_NAMES(UISelectableHideStyle, DisableObject, DisableInteractability)

/// What counts as a click on a button.
enum class UIPointerState
{
    PointerClick,
    PointerDown,
    PointerEnter
};
ENUM_NAMES(UIPointerState, PointerClick, PointerDown, PointerEnter)

/// Which picture of a button shows what a slot holds.
enum class LinkUIGraphic
{
    ImageComponent, ///< the first one below it
    ButtonTargetGraphic
};
ENUM_NAMES(LinkUIGraphic, ImageComponent, ButtonTargetGraphic)

} // namespace Vel
