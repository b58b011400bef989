/*
 * Builds controls out of plain objects, images and labels, and adds the component that runs them
 * last. Small helpers make a child with a rectangle, a rounded plate or a text, and the public
 * methods put these together. The parts are handed to the component before its first state is set,
 * so that it finds them in place. Sizes are worked out from the size asked for, with fixed margins
 * taken off.
 */
#include "engine/canvas/Controls.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/ClipArea.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/DropdownItem.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Toggle.h"
#include "engine/scene/SceneObject.h"

namespace engine
{
namespace
{

constexpr Color panelColor = {0.09f, 0.11f, 0.15f, 0.93f};
constexpr Color buttonColor = {0.28f, 0.36f, 0.47f};
constexpr Color fieldColor = {0.16f, 0.2f, 0.26f};
constexpr Color accentColor = {0.42f, 0.68f, 0.92f};
constexpr Color textColor = {0.92f, 0.94f, 0.97f};
constexpr Color hintColor = {0.6f, 0.65f, 0.72f};

constexpr float textSize = 20;
constexpr float margin = 12; ///< between text and edge

constexpr float cornerRadius = 8;

// The rectangle is added and placed before the component, which can thus rely on it. If the
// rectangle itself is asked for, it is returned, as a second one must not be added.
template <class T>
T& AddChild(SceneObject& parent, std::string name, Vector2 place, Vector2 size)
{
    SceneObject& object = parent.AddChild(std::make_unique<SceneObject>(std::move(name)));
    auto& rect = object.AddComponent<RectTransform>();
    rect.SetSize(size);
    rect.SetAnchoredPosition(place);
    if constexpr (std::is_same_v<T, RectTransform>) return rect;
    else return object.AddComponent<T>();
}

Image& AddPlate(SceneObject& parent, std::string name, Vector2 place, Vector2 size, const Color& color)
{
    Image& image = AddChild<Image>(parent, std::move(name), place, size);
    image.border = cornerRadius;
    image.color = color;
    return image;
}

Label& AddText(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text, TextAnchor anchor)
{
    Label& label = AddChild<Label>(parent, "Text", place, size);
    label.text = text;
    label.style.size = textSize;
    label.style.anchor = anchor;
    label.color = textColor;
    // The pointer passes through the words and finds the plate or row behind them.
    label.isRaycastTarget = false;
    return label;
}

/// As large as the parent but for the margins.
void Fill(RectTransform& rect, Vector2 margins = {})
{
    rect.SetAnchors({0, 0}, {1, 1});
    // With the anchors on the parent's corners, the size is a difference from the parent's: a
    // margin of 12 gives -24, 12 on either side.
    rect.SetSizeDelta(margins * -2);
    rect.SetAnchoredPosition({});
}

} // namespace

Image& Controls::AddPanel(SceneObject& parent, Vector2 place, Vector2 size)
{
    return AddPlate(parent, "Panel", place, size, panelColor);
}

Label& Controls::AddLabel(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text)
{
    Label& label = AddText(parent, place, size, text, TextAnchor::Center);
    label.style.wraps = true;
    return label;
}

Button& Controls::AddButton(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text)
{
    // The button sits on the same object as its plate, and the text is a child that follows its
    // size.
    SceneObject& object = AddPlate(parent, "Button", place, size, buttonColor).Owner();
    Fill(AddText(object, {}, {}, text, TextAnchor::Center).GetRectTransform());
    return object.AddComponent<Button>();
}

Toggle& Controls::AddToggle(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text)
{
    // The whole row can be tapped.
    Image& row = AddChild<Image>(parent, "Toggle", place, size);
    // Invisible, yet still there for the pointer, unlike the text.
    row.color = Color::Clear;

    // In a row of 200 by 44 the box has a side of 28 and its middle at -86, so it starts at the
    // left edge, -100. The text is 200 - 28 - 12 = 160 wide with its middle at 20, and so starts
    // 12 after the box.
    const float side = std::min(size.y, 28.0f);
    Image& box = AddPlate(row.Owner(), "Box", {(side - size.x) / 2, 0}, {side, side}, buttonColor);
    Image& mark = AddPlate(box.Owner(), "Mark", {}, {side - 10, side - 10}, accentColor);
    const float textWidth = size.x - side - margin;
    AddText(row.Owner(), {(size.x - textWidth) / 2, 0}, {textWidth, size.y}, text, TextAnchor::Left);

    auto& toggle = row.Owner().AddComponent<Toggle>();
    toggle.targetGraphic = &box;
    toggle.mark = &mark;
    // Comes after the assignments above, so that the toggle already has its mark.
    toggle.SetOnSilently(false);
    return toggle;
}

Slider& Controls::AddSlider(SceneObject& parent, Vector2 place, Vector2 size)
{
    // The whole height can be touched.
    Image& area = AddChild<Image>(parent, "Slider", place, size);
    area.color = Color::Clear;

    const float side = std::min(size.y, 26.0f);
    AddPlate(area.Owner(), "Track", {}, {size.x, 8}, fieldColor);
    // Shorter than the area by one handle, so that a handle with its middle on either end of the
    // path stays within. At a width of 200 and a side of 26 the path is 174 wide, and 87 + 13 =
    // 100 is just the edge.
    auto& path = AddChild<RectTransform>(area.Owner(), "Path", {}, {size.x - side, 8});
    // The extra half handle of width and the shift by a quarter belong together: once the anchors
    // span a stretch of the path, the fill starts half a handle before it and ends exactly with
    // it.
    Image& fill = AddPlate(path.Owner(), "Fill", {-side / 4, 0}, {side / 2, 0}, accentColor);
    Image& handle = AddPlate(path.Owner(), "Handle", {}, {side, side - 8}, textColor);

    auto& slider = area.Owner().AddComponent<Slider>();
    slider.targetGraphic = &handle;
    slider.fill = &fill.GetRectTransform();
    slider.handle = &handle.GetRectTransform();
    slider.SetValueSilently(0);
    return slider;
}

Dropdown& Controls::AddDropdown(SceneObject& parent, Vector2 place, Vector2 size, std::vector<std::string> options)
{
    SceneObject& object = AddPlate(parent, "Dropdown", place, size, buttonColor).Owner();
    Label& caption = AddText(object, {}, {}, {}, TextAnchor::Left);
    Fill(caption.GetRectTransform(), {margin, 0});
    Fill(AddText(object, {}, {}, "\u25BE", TextAnchor::Right).GetRectTransform(), {margin, 0});

    auto& dropdown = object.AddComponent<Dropdown>();
    dropdown.caption = &caption;
    dropdown.options = std::move(options);
    // Writes the chosen option into the caption, and so needs both to be set.
    dropdown.Refresh();
    return dropdown;
}

DropdownItem& Controls::AddDropdownItem(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text)
{
    // Rows whose middles are one full height apart keep a gap of 4 between them, as each plate is
    // 4 smaller.
    SceneObject& object = AddPlate(parent, "Item", place, {size.x - 4, size.y - 4}, fieldColor).Owner();
    // The plate's left edge is at 2 - size.x / 2, so the mark covers 4 to 8 from that edge, and
    // the text starts clear of it at 16.
    Image& mark = AddPlate(object, "Mark", {8 - size.x / 2, 0}, {4, size.y - 20}, accentColor);
    Fill(AddText(object, {}, {}, text, TextAnchor::Left).GetRectTransform(), {margin + 4, 0});

    auto& item = object.AddComponent<DropdownItem>();
    item.mark = &mark;
    return item;
}

InputField& Controls::AddInputField(SceneObject& parent, Vector2 place, Vector2 size, const std::string& hint)
{
    SceneObject& object = AddPlate(parent, "InputField", place, size, fieldColor).Owner();
    auto& window = AddChild<RectTransform>(object, "Window", {}, {});
    Fill(window, {margin, 4});
    // On a window within the plate, so that long text is cut off at the margins and not at the
    // plate's edge.
    window.Owner().AddComponent<ClipArea>();
    Label& hintLabel = AddText(window.Owner(), {}, {}, hint, TextAnchor::Left);
    hintLabel.color = hintColor;
    Fill(hintLabel.GetRectTransform());
    Label& label = AddText(window.Owner(), {}, {}, {}, TextAnchor::Left);
    Fill(label.GetRectTransform(), {1, 0});
    // A child of the label, so it moves along with the text and is clipped with it.
    Image& caret = AddChild<Image>(label.Owner(), "Caret", {}, {2, textSize * 1.3f});
    caret.color = accentColor;
    caret.GetRectTransform().SetAnchors({0, 0.5f}, {0, 0.5f});

    auto& field = object.AddComponent<InputField>();
    field.label = &label;
    field.hint = &hintLabel;
    field.caret = &caret.GetRectTransform();
    field.SetTextSilently({});
    return field;
}

ScrollArea& Controls::AddScrollArea(SceneObject& parent, Vector2 place, Vector2 size, float contentHeight)
{
    constexpr float barWidth = 6;
    SceneObject& object = AddPlate(parent, "ScrollArea", place, size, panelColor).Owner();
    object.AddComponent<ClipArea>();
    auto& content = AddChild<RectTransform>(object, "Content", {}, {size.x, contentHeight});
    // Hung by the middle of its top edge: it starts at the top of the area, and a change of height
    // moves only its lower end.
    content.SetPivot({0.5f, 1});
    content.SetAnchors({0.5f, 1}, {0.5f, 1});
    content.SetAnchoredPosition({});

    // The negative height is meant for the anchors set next, which span the area's height: the
    // track is then 12 shorter than the area, with 6 free at each end.
    Image& track = AddPlate(object, "Scrollbar", {-barWidth, 0}, {barWidth, -2 * barWidth}, fieldColor);
    track.GetRectTransform().SetAnchors({1, 0}, {1, 1});
    track.GetRectTransform().SetAnchoredPosition({-barWidth, 0});
    Image& bar = AddPlate(track.Owner(), "Bar", {}, {}, buttonColor);
    Fill(bar.GetRectTransform());

    auto& area = object.AddComponent<ScrollArea>();
    area.content = &content;
    area.bar = &bar.GetRectTransform();
    return area;
}

} // namespace engine
