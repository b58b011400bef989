/*
 * Works out how many pixels a canvas unit takes from the screen's size and a reference size, with
 * 1 wherever scaling does not apply.
 */
#include "engine/canvas/CanvasScaler.h"
#include "engine/graphics/Screen.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::CanvasScaler)

namespace engine
{

float CanvasScaler::GetScale() const
{
    const bool hasReference = referenceResolution.x > 0 && referenceResolution.y > 0;
    if (!IsEnabled() || scaling == CanvasScaling::ConstantPixelSize || !hasReference) return 1;

    const float width = static_cast<float>(Screen::GetWidth()) / referenceResolution.x;
    const float height = static_cast<float>(Screen::GetHeight()) / referenceResolution.y;
    // For 1600 by 900 pixels and a reference of 800 by 600, the ratios are 2 and 1.5: Expand takes
    // 1.5, Shrink 2, and a matchHeight of 0.5 gives 1.75.
    switch (screenMatch)
    {
    case ScreenMatch::WidthOrHeight: return LerpUnclamped(width, height, matchHeight);
    case ScreenMatch::Expand: return std::min(width, height);
    case ScreenMatch::Shrink: return std::max(width, height);
    }
    return 1;
}

} // namespace engine
