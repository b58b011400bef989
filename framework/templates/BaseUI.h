#pragma once
#include "engine/core/Ref.h"
#include "engine/input/Touch.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace engine
{
class Canvas;
class CanvasGroup;
class RectTransform;
} // namespace engine

namespace Vel::Templates::MobileJoystick
{

/// A control on the screen that one finger uses.
struct BaseUI
{
    enum class Visible
    {
        Always,
        DuringGameplay,
        OnlyWhenUsed
    };

    REFLECT_VALUE(BaseUI, boundary, canvasGroup, visible, hiddenAlpha)

    engine::Ref<engine::RectTransform> boundary; ///< where the finger has to come down
    engine::Ref<engine::CanvasGroup> canvasGroup;
    Visible visible = Visible::Always;
    float hiddenAlpha = 0.3f; ///< otherwise
    int fingerID = -1;        ///< -1 while nobody uses it

    bool IsUsed() const { return fingerID >= 0; }
    /// None when it isn't there, or is none of this control.
    const engine::Touch* FindTouch() const;
    bool IsStillTouching() const;
    void UpdateVisibility(bool isInGameplay) const;
    /// The finger that has just come down inside, of the first two on the screen; -1 for none.
    int GetBeginningTouchIndex(const engine::Canvas& canvas) const;
    bool PointIsInBoundary(const engine::Canvas& canvas, engine::Vector2 point) const;
};
ENUM_NAMES(BaseUI::Visible, Always, DuringGameplay, OnlyWhenUsed)

} // namespace Vel::Templates::MobileJoystick
