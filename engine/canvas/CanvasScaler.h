#pragma once
#include "engine/math/Vector2.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"

namespace engine
{

enum class CanvasScaling
{
    ConstantPixelSize,
    ScaleWithScreenSize
};
ENUM_NAMES(CanvasScaling, ConstantPixelSize, ScaleWithScreenSize)

/// What decides the scale where the screen has another shape than the reference.
enum class ScreenMatch
{
    WidthOrHeight,
    Expand, ///< all of the reference fits on the screen
    Shrink  ///< all of the screen is covered by it
};
ENUM_NAMES(ScreenMatch, WidthOrHeight, Expand, Shrink)

/// Lets a canvas grow with the screen.
class CanvasScaler : public Component
{
    REFLECT(CanvasScaler, Component, scaling, referenceResolution, screenMatch, matchHeight)

public:
    CanvasScaling scaling = CanvasScaling::ConstantPixelSize;
    Vector2 referenceResolution = {800, 600};
    ScreenMatch screenMatch = ScreenMatch::WidthOrHeight;
    float matchHeight = 0; ///< from 0 for the width to 1 for the height

    /// Pixels in one unit of the canvas.
    float GetScale() const;
};

} // namespace engine
