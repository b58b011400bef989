/*
 * Moves a content behind a window by dragging, by the wheel and by the speed left over from a
 * drag. All of these go through `Scroll`, which drops the axes that are switched off and corrects
 * the movement so that the content covers the window. `OnLateFrame` applies and slows the speed,
 * then sets the bar's anchors from what is seen.
 */
#include "engine/canvas/ScrollArea.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::ScrollArea)

namespace engine
{
namespace
{

/// How far something must move along one axis to cover the window, or to lie at its start when it is smaller.
float FindWayIn(float start, float end, float windowStart, float windowEnd, bool startsAtEnd)
{
    // Content that fits is put at the left, or at the top for the vertical axis, whose y runs up.
    if (end - start <= windowEnd - windowStart) return startsAtEnd ? windowEnd - end : windowStart - start;
    // In a window from 0 to 100, content from -150 to 90 leaves a gap at the end and gets 10.
    return start > windowStart ? windowStart - start : end < windowEnd ? windowEnd - end : 0;
}

} // namespace

Rect ScrollArea::FindPlace(const RectTransform& child) const
{
    const std::array<Vector3, 4> corners = child.GetWorldCorners();
    const Vector2 low(GetTransform().ToLocal(corners[0])), high(GetTransform().ToLocal(corners[2]));
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void ScrollArea::Scroll(Vector2 movement)
{
    const auto* window = GetComponent<RectTransform>();
    if (!content || !window) return;

    if (!isAcross) movement.x = 0;
    if (!isDown) movement.y = 0;
    const Rect view = window->GetRect();
    Rect place = FindPlace(*content);
    place.x += movement.x;
    place.y += movement.y;
    if (isAcross) movement.x += FindWayIn(place.XMin(), place.XMax(), view.XMin(), view.XMax(), false);
    if (isDown) movement.y += FindWayIn(place.YMin(), place.YMax(), view.YMin(), view.YMax(), true);
    if (!(movement == Vector2::Zero)) content->SetAnchoredPosition(content->GetAnchoredPosition() + movement);
}

void ScrollArea::ScrollTo(const RectTransform& child)
{
    const auto* window = GetComponent<RectTransform>();
    if (!window) return;

    const Rect view = window->GetRect(), place = FindPlace(child);
    Vector2 movement;
    if (place.XMax() > view.XMax()) movement.x = view.XMax() - place.XMax();
    // Checked after the right edge, so a child wider than the window shows its left side. Below,
    // the top wins in the same way.
    if (place.XMin() + movement.x < view.XMin()) movement.x = view.XMin() - place.XMin();
    if (place.YMin() < view.YMin()) movement.y = view.YMin() - place.YMin();
    if (place.YMax() + movement.y > view.YMax()) movement.y = view.YMax() - place.YMax();
    speed = {};
    Scroll(movement);
}

void ScrollArea::OnPointerDown(PointerEvent& /*event*/)
{
    speed = {};
}

void ScrollArea::OnDrag(PointerEvent& event)
{
    const auto* window = GetComponent<RectTransform>();
    if (!window) return;

    const std::optional<Vector2> now = window->ScreenToLocal(event.position, event.pressCamera);
    const std::optional<Vector2> before = window->ScreenToLocal(event.position - event.movement, event.pressCamera);
    if (!now || !before) return;

    Scroll(*now - *before);
    isDragged = true;
    // The lower bound keeps a frame time of zero out of the division.
    const float passed = std::max(clock.GetRealFrameTime(), 0.001f);
    speed = Lerp(speed, (*now - *before) / passed, 0.5f);
}

void ScrollArea::OnDragEnd(PointerEvent& /*event*/)
{
    isDragged = false;
}

void ScrollArea::OnScroll(PointerEvent& event)
{
    // Turning the wheel up moves the content down, which brings what lies above into view.
    speed = {};
    Scroll(Vector2(-event.scroll.x, -event.scroll.y) * wheelStep);
}

void ScrollArea::OnLateFrame()
{
    // It swings on once nobody holds it, and follows a content that changes its size.
    const float passed = clock.GetRealFrameTime();
    // Even a zero movement is worth the call, since it pulls the content back to the edges.
    Scroll(isDragged ? Vector2() : speed * passed);
    // The power makes the slowing independent of the frame rate: a free content keeps 5 percent of
    // its speed after a second. While held it fades far faster, so a finger that rests before
    // letting go throws nothing.
    speed *= std::pow(isDragged ? 1e-6f : 0.05f, passed);
    if (speed.LengthSquared() < 25) speed = {};

    const auto* window = GetComponent<RectTransform>();
    if (!bar || !content || !window) return;

    const Rect view = window->GetRect(), place = FindPlace(*content);
    const bool isAllSeen = place.height <= view.height + 0.5f;
    if (SceneObject* track = bar->Owner().GetParent()) track->SetActive(!isAllSeen);
    if (isAllSeen) return;

    // A window of 100 at the top of a content of 400 has 300 below it, so the bar reaches from
    // 0.75 to 1.
    const float low = Clamp01((view.YMin() - place.YMin()) / place.height);
    const float high = Clamp01(low + view.height / place.height);
    if (bar->GetAnchorMin().y != low || bar->GetAnchorMax().y != high) bar->SetAnchors({0, low}, {1, high});
}

} // namespace engine
