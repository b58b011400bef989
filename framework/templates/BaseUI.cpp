/*
 * Ties an on-screen control to one finger and fades the control when it isn't needed.
 * GetBeginningTouchIndex reports a finger that lands inside the boundary. No method here changes
 * fingerID, so the owner has to store that result, and set -1 again once IsStillTouching fails.
 */
#include "templates/BaseUI.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Templates::MobileJoystick::BaseUI)

namespace Vel::Templates::MobileJoystick
{

const engine::Touch* BaseUI::FindTouch() const
{
    const auto& touches = engine::input.GetTouches();
    const auto touch = std::ranges::find(touches, fingerID, &engine::Touch::finger);
    // IsUsed keeps an unused control, whose ID is -1, from ever matching a touch.
    return IsUsed() && touch != touches.end() ? &*touch : nullptr;
}

bool BaseUI::IsStillTouching() const
{
    const engine::Touch* touch = FindTouch();
    return touch && touch->phase != engine::TouchPhase::Ended && touch->phase != engine::TouchPhase::Canceled;
}

void BaseUI::UpdateVisibility(bool isInGameplay) const
{
    if (!canvasGroup) return;

    const bool isShown = visible == Visible::Always || (visible == Visible::DuringGameplay && isInGameplay) ||
                         (visible == Visible::OnlyWhenUsed && IsUsed());
    // Only the opacity changes here; the group isn't switched off.
    canvasGroup->alpha = isShown ? 1 : hiddenAlpha;
}

int BaseUI::GetBeginningTouchIndex(const engine::Canvas& canvas) const
{
    const auto& touches = engine::input.GetTouches();
    for (std::size_t index = 0; index < std::min<std::size_t>(touches.size(), 2); ++index)
    {
        const engine::Touch& touch = touches[index];
        // Returns the finger's ID, not its place in the list: if touches[1] has finger 5, the
        // result is 5. This is the value that FindTouch searches for.
        if (touch.phase == engine::TouchPhase::Began && PointIsInBoundary(canvas, touch.position)) return touch.finger;
    }
    return -1;
}

bool BaseUI::PointIsInBoundary(const engine::Canvas& canvas, engine::Vector2 point) const
{
    // An overlay canvas is tested without a camera; any other needs its own to place the screen
    // point.
    return boundary && boundary->ContainsScreenPoint(point, canvas.IsOverlay() ? nullptr : canvas.GetCamera());
}

} // namespace Vel::Templates::MobileJoystick
