#pragma once
#include "engine/canvas/Image.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Event.h"

namespace engine
{

/// A value between two limits that the player can push. The tween of a value works on it:
///     TweenValue(slider, &Slider::GetValue, &Slider::SetValue, 1.0f, 0.5f);
class Slider : public Selectable, public DragHandler
{
    REFLECT(Slider, Selectable, minimum, maximum, isWhole, value, fillFrom, fill, handle)

public:
    // Children of what they move along. Their anchors are set.
    Ref<RectTransform> fill;   ///< reaches from the lowest value to the present one
    Ref<RectTransform> handle; ///< lies at the present value
    Event<void(float value)> changed;

    /// Whether it stops at whole numbers only.
    void SetIsWhole(bool newState) { isWhole = newState; }
    float GetMaximum() const { return maximum; }
    /// The value is silently brought between them.
    void SetLimits(float newMinimum, float newMaximum);

    float GetValue() const { return value; }
    void SetValue(float newValue);
    void SetValueSilently(float newValue);

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    /// Pushes the value along its own axis, by a tenth or by one.
    void OnMove(Vector2 direction) override;

protected:
    void OnEnabled() override;

private:
    float minimum = 0;
    float maximum = 1;
    bool isWhole = false;
    float value = 0;
    FillFrom fillFrom = FillFrom::Left;

    bool IsAcross() const { return fillFrom == FillFrom::Left || fillFrom == FillFrom::Right; }
    bool IsReversed() const { return fillFrom == FillFrom::Right || fillFrom == FillFrom::Top; }
    void Follow(const PointerEvent& event);
    void Show();
};

} // namespace engine
