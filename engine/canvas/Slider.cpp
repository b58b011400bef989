/*
 * Keeps a value between two limits and lets the pointer and move events push it. Each change goes
 * through SetValueSilently, which rounds, clamps and then has Show set the anchors of fill and
 * handle. SetValue does the same and fires `changed` as well, so the player's input goes that way.
 */
#include "engine/canvas/Slider.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <cmath>

REGISTER_TYPE(engine::Slider)

namespace engine
{

void Slider::OnEnabled()
{
    Selectable::OnEnabled();
    SetValueSilently(value);
}

void Slider::SetLimits(float newMinimum, float newMaximum)
{
    minimum = newMinimum;
    maximum = newMaximum;
    SetValueSilently(value);
}

void Slider::SetValue(float newValue)
{
    const float before = value;
    SetValueSilently(newValue);
    // Compared after rounding and clamping: at 10 of 10, setting 12 fires nothing.
    if (value != before) changed(value);
}

void Slider::SetValueSilently(float newValue)
{
    if (isWhole) newValue = std::round(newValue);
    // std::clamp needs limits in order. With a minimum of 5 and a maximum of 3 the value becomes
    // 5.
    value = std::clamp(newValue, minimum, std::max(minimum, maximum));
    Show();
}

void Slider::Show()
{
    // Equal limits would divide by zero. For 3 between 0 and 10 the share is 0.3; filled from the
    // right, the handle is at 0.7 and the fill reaches from 0.7 to 1.
    const float share = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    const float place = IsReversed() ? 1 - share : share;
    const float fillStart = IsReversed() ? place : 0, fillEnd = IsReversed() ? 1 : place;
    if (fill)
        fill->SetAnchors(IsAcross() ? Vector2(fillStart, 0) : Vector2(0, fillStart),
                         IsAcross() ? Vector2(fillEnd, 1) : Vector2(1, fillEnd));
    if (handle)
        handle->SetAnchors(IsAcross() ? Vector2(place, 0) : Vector2(0, place),
                           IsAcross() ? Vector2(place, 1) : Vector2(1, place));
}

// --- The player ---

void Slider::OnPointerDown(PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    Follow(event);
}

void Slider::OnDrag(PointerEvent& event)
{
    Follow(event);
}

void Slider::Follow(const PointerEvent& event)
{
    if (event.button != PointerButton::Left || !CanBeUsed()) return;

    // What the handle moves along is a little shorter than the slider, so that it stays within.
    const RectTransform* moved = handle ? handle : fill;
    const SceneObject* parent = moved ? moved->Owner().GetParent() : &Owner();
    const auto* area = parent ? parent->GetComponent<RectTransform>() : nullptr;
    const std::optional<Vector2> point = area ? area->ScreenToLocal(event.position, event.pressCamera) : std::nullopt;
    if (!point) return;

    const Rect rect = area->GetRect();
    const float length = IsAcross() ? rect.width : rect.height;
    if (length <= 0) return;

    // With a width of 200, `rect.x` at -100 and the point at 50, this is 0.75. A drag beyond the
    // ends is clamped in SetValue.
    const float place = (IsAcross() ? point->x - rect.x : point->y - rect.y) / length;
    SetValue(Lerp(minimum, maximum, IsReversed() ? 1 - place : place));
}

void Slider::OnMove(Vector2 direction)
{
    const float push = (IsAcross() ? direction.x : direction.y) * (IsReversed() ? -1.0f : 1.0f);
    // A move across the slider's axis selects a neighbour instead; one along it keeps the
    // selection, even at a limit.
    if (push == 0) return Selectable::OnMove(direction);
    if (CanBeUsed()) SetValue(value + push * (isWhole ? 1 : (maximum - minimum) / 10));
}

} // namespace engine
