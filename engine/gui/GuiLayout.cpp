/*
 * Finds places for controls that are given none, by means of a stack of layouts whose last entry
 * is the current one. A control is measured, takes its place, and thereby moves the point where
 * the next begins. Groups and windows run their content in a layout of their own first, learn its
 * size from that, and then put their background behind the quads it added.
 */
#include "engine/gui/Gui.h"
#include <algorithm>
#include <utility>

namespace engine
{

/// Where the next control begins, with all the room that is left.
Rect Gui::GetFreePlace()
{
    const Layout& layout = layouts.back();
    const Rect& area = layout.area;
    // No spacing before the first control. In a column with 20 used and a spacing of 2, the next
    // one begins 22 below the top.
    const float spacing = layout.isEmpty ? 0 : GetSkin().spacing;
    const float x = layout.isRow ? layout.used.x + spacing : 0;
    const float y = layout.isRow ? 0 : layout.used.y + spacing;
    return {area.x + x, area.y + y, area.width - x, area.height - y};
}

Rect Gui::TakePlace(Vector2 size)
{
    Rect place = GetFreePlace();
    place.height = size.y;
    Layout& layout = layouts.back();
    // In a column a control keeps the full width that is left; in a row it gets only what it
    // needs.
    if (layout.isRow) place.width = size.x;

    const Vector2 end(place.XMax() - layout.area.x, place.YMax() - layout.area.y);
    // The farthest end counts, so a row becomes as high as its tallest control.
    layout.used = {std::max(layout.used.x, end.x), std::max(layout.used.y, end.y)};
    layout.isEmpty = false;
    return place;
}

void Gui::Label(std::string_view text, const GuiStyle* style)
{
    const GuiStyle& look = style ? *style : GetSkin().label;
    Label(TakePlace(MeasureControl(text, look)), text, &look);
}

bool Gui::Button(std::string_view text, const GuiStyle* style)
{
    const GuiStyle& look = style ? *style : GetSkin().button;
    return Button(TakePlace(MeasureControl(text, look)), text, &look);
}

void Gui::Space(float pixels)
{
    // The layout doesn't count as begun by this, so a gap at its start gets no spacing on top.
    Layout& layout = layouts.back();
    (layout.isRow ? layout.used.x : layout.used.y) += pixels;
}

void Gui::Area(const Rect& place, const Content& content)
{
    RunContent(place, false, content);
}

void Gui::Column(const Content& content, const GuiStyle* style)
{
    DrawGroup(false, content, style);
}

void Gui::Row(const Content& content, const GuiStyle* style)
{
    DrawGroup(true, content, style);
}

Rect Gui::Window(int id, Rect place, std::string_view title, const Content& content)
{
    const GuiSkin& look = GetSkin();
    const GuiStyle& style = look.window;
    // Before the content, so that buttons inside have higher numbers and win the pointer at equal
    // depth.
    const int control = AddControl(place);
    // A window within another must not make the outer one draggable, so the outer answer is set
    // aside and put back below.
    const bool isOuterDraggable = std::exchange(isWindowDraggable, false);

    const float top = look.titleHeight + style.padding.y;
    const Rect inside = {place.x + style.padding.x, place.y + top, place.width - 2 * style.padding.x,
                         place.height - top};
    const std::size_t firstQuad = quads.size();
    // Never lower than what was passed in. With a title of 26 and a padding of 8, content of 100
    // needs 34 + 100 + 8 = 142.
    place.height = std::max(place.height, top + RunContent(inside, false, content).y + style.padding.y);
    // Reached by number, since controls added by the content may have moved the list.
    controls[control].place = place;
    DrawBehind(firstQuad,
               [&]
               {
                   DrawBackground(place, style);
                   DrawText({place.x, place.y, place.width, look.titleHeight}, title, style);
               });

    const bool isDraggable = std::exchange(isWindowDraggable, isOuterDraggable);
    const Vector2 aim(pointer.x, pointer.y);
    if (isDraggable && control == target && IsFirstButton(GuiEventKind::PointerDown))
        drag = {id, aim - place.Position()};
    // The target isn't asked here, so the window keeps following a pointer that has run ahead of
    // it.
    if (drag && drag->window == id && event.kind == GuiEventKind::PointerMoved)
    {
        place.x = aim.x - drag->grip.x;
        place.y = aim.y - drag->grip.y;
    }
    return place;
}

void Gui::DrawGroup(bool isRow, const Content& content, const GuiStyle* style)
{
    const Vector2 padding = style ? style->padding : Vector2::Zero;
    const Rect free = GetFreePlace();
    const Rect inside = {free.x + padding.x, free.y + padding.y, free.width - 2 * padding.x,
                         free.height - 2 * padding.y};

    const std::size_t firstQuad = quads.size();
    const Vector2 used = RunContent(inside, isRow, content);
    // The content had its own layout, so this still begins at the free place found above. A column
    // takes all the width that is left, even inside a row.
    const Rect place = TakePlace({isRow ? used.x + 2 * padding.x : free.width, used.y + 2 * padding.y});
    if (style) DrawBehind(firstQuad, [&] { DrawBackground(place, *style); });
}

/// Returns how much room the content took.
Vector2 Gui::RunContent(const Rect& area, bool isRow, const Content& content)
{
    const auto before = std::tuple(color, depth, transform);
    layouts.push_back({area, isRow});
    content();
    const Vector2 used = layouts.back().used;
    layouts.pop_back();
    std::tie(color, depth, transform) = before;
    return used;
}

/// For what can be drawn only after its content, since that tells its size.
void Gui::DrawBehind(std::size_t firstQuad, const Content& draw)
{
    const std::size_t end = quads.size();
    draw();
    // Moves the new quads before those of the content: content a, b followed by background c
    // becomes c, a, b.
    std::rotate(quads.begin() + firstQuad, quads.begin() + end, quads.end());
}

/// In a column the lines break at its edge.
Vector2 Gui::MeasureControl(std::string_view text, const GuiStyle& style)
{
    // 0 sets no limit, as a row grows sideways with its controls.
    return style.Measure(text, layouts.back().isRow ? 0 : layouts.back().area.width);
}

} // namespace engine
