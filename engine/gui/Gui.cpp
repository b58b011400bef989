/*
 * Lets the components run their GUI code anew for each queued event and once more to paint. Run
 * resets the drawing state, finds the control under the pointer among those painted last, and
 * calls the components, whose controls are numbered in the order of their calls. A click spans
 * several runs, so it relies on components making the same calls each time. Quads gathered in the
 * painting run go to the painter sorted by depth.
 */
#include "engine/gui/Gui.h"
#include "engine/graphics/TextCache.h"
#include "engine/scene/Lifecycle.h"
#include <algorithm>
#include <utility>

namespace engine
{

Gui gui;

GuiPoint Gui::FromScreen(Vector2 position)
{
    return {position.x, static_cast<float>(painter.GetHeight()) - position.y};
}

void Gui::AddEvent(GuiEvent newEvent)
{
    // Of several movements in a frame only the last one matters.
    const bool isMove = newEvent.kind == GuiEventKind::PointerMoved;
    if (isMove && !events.empty() && events.back().kind == GuiEventKind::PointerMoved) events.pop_back();
    events.push_back(std::move(newEvent));
}

void Gui::RunPass()
{
    // The queue is emptied before the first run, so an event added by a component during the pass
    // waits for the next one.
    for (GuiEvent& next : std::exchange(events, {}))
        Run(std::move(next));
    // A default event has the kind Paint.
    Run({});
    Paint();
}

void Gui::Run(GuiEvent newEvent)
{
    event = std::move(newEvent);
    const bool isPaint = event.kind == GuiEventKind::Paint;
    const bool isOfPointer = !isPaint && event.kind != GuiEventKind::KeyDown;
    // Keys and painting bring no place of their own and get the last known one.
    if (isOfPointer) pointer = event.pointer;
    event.pointer = pointer;

    if (IsFirstButton(GuiEventKind::PointerDown)) isPointerHeld = true;
    // The pointer's place is stored by now, so the painting run still shows what it hovers over.
    if (event.kind == GuiEventKind::PointerMoved && !isPointerHeld) return;

    color = Color::White;
    depth = 0;
    transform = Matrix4::Identity;
    // This run's controls don't exist yet, so the last painted ones stand in for them.
    target = FindTarget();
    controls.clear();
    if (isPaint) quads.clear();
    const Rect picture = {0, 0, static_cast<float>(painter.GetWidth()), static_cast<float>(painter.GetHeight())};
    layouts = {{picture}};

    lifecycle.RunGui();

    if (isPaint) std::swap(controls, paintedControls);
    if (!IsFirstButton(GuiEventKind::PointerUp)) return;
    // Only after the run, since Button still needs the pressed control to recognise the click.
    isPointerHeld = false;
    pressed = noControl;
    drag.reset();
}

void Gui::Paint()
{
    // Greater depth is painted first and so ends up behind; a stable sort keeps the order of calls
    // among equals.
    std::ranges::stable_sort(quads, std::greater(), &Quad::depth);

    constexpr std::array indices = {0, 1, 2, 0, 2, 3};
    for (const Quad& quad : quads)
        painter.DrawTriangles(quad.texture, quad.corners, indices, quad.magnification);
}

// --- Controls ---

int Gui::FindTarget() const
{
    int nearest = noControl;
    for (int i = 0; i < static_cast<int>(paintedControls.size()); i++)
    {
        const Control& control = paintedControls[i];
        // With equal depth the later control wins, as it was painted on top: of depths 0, 0 and 5
        // under the pointer, the second is taken.
        const bool isBehind = nearest != noControl && control.depth > paintedControls[nearest].depth;
        if (!isBehind && control.IsAt(pointer)) nearest = i;
    }
    return nearest;
}

bool Gui::Control::IsAt(GuiPoint point) const
{
    return place.Contains(Vector2(toPlace.MultiplyPoint({point.x, point.y, 0})));
}

int Gui::AddControl(const Rect& place)
{
    controls.push_back({depth, place, transform.Inverse()});
    return static_cast<int>(controls.size()) - 1;
}

void Gui::Label(const Rect& place, std::string_view text, const GuiStyle* style)
{
    DrawControl(place, text, style ? *style : GetSkin().label);
}

void Gui::Box(const Rect& place, std::string_view text, const GuiStyle* style)
{
    DrawControl(place, text, style ? *style : GetSkin().box);
}

bool Gui::Button(const Rect& place, std::string_view text, const GuiStyle* style)
{
    // Added in each run, whatever the event, or the numbers of later controls would shift between
    // press and release.
    const int control = AddControl(place);
    // The picture may have changed since the player aimed.
    const bool isTarget = control == target && controls[control].IsAt(pointer);
    if (isTarget && IsFirstButton(GuiEventKind::PointerDown)) pressed = control;

    const bool isPressed = isTarget && control == pressed;
    const float brightness = isPressed ? 0.7f : isTarget ? 1 : 0.85f;
    DrawControl(place, text, style ? *style : GetSkin().button, {brightness, brightness, brightness});
    return isPressed && IsFirstButton(GuiEventKind::PointerUp);
}

GuiSkin& Gui::GetSkin()
{
    if (skin) return *skin;
    if (!defaultSkin) defaultSkin = &GuiSkin::CreateDefault();
    return *defaultSkin;
}

} // namespace engine
