#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/RectTransform.h"

namespace engine
{

/// Lets the player push a large content about below a smaller window, with a finger, the mouse or the wheel. The window
/// is its own object, usually with a `ClipArea` and an image to hold on to.
class ScrollArea : public Component, public PointerDownHandler, public DragHandler, public ScrollHandler
{
    REFLECT(ScrollArea, Component, content, bar, isAcross, isDown, wheelStep)

public:
    Ref<RectTransform> content; ///< a child; its anchors are to be one point
    /// Its anchors show what part of the height is seen. Its parent is hidden while that is all.
    Ref<RectTransform> bar;
    bool isAcross = false; ///< whether it moves to the sides
    bool isDown = true;    ///< whether it moves up and down
    float wheelStep = 40;  ///< units for a notch

    /// As far as the content reaches.
    void Scroll(Vector2 movement);
    /// Brings a child of the content into view.
    void ScrollTo(const RectTransform& child);

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

protected:
    void OnLateFrame() override;

private:
    Vector2 speed; ///< in units a second: a finger that lets go gives the content a swing
    bool isDragged = false;

    /// Of a child, seen from this object's pivot.
    Rect FindPlace(const RectTransform& child) const;
};

} // namespace engine
