/*
 * Shows the chosen option in a caption and opens a list of all options over everything else. The
 * list is built anew at each opening, as a child with a canvas of its own, and destroyed on
 * closing, so changes to it do not last. Changes of value pass through SetValueSilently, which
 * keeps the value in range and renews the caption; SetValue also tells the listeners.
 */
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/DropdownItem.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"

REGISTER_TYPE(engine::Dropdown)
REGISTER_TYPE(engine::RichDropdown)

namespace engine
{
namespace
{

/// An option looks like its dropdown, where that has a look of its own.
void Dress(DropdownItem& item, const Dropdown& dropdown)
{
    const auto* model = dropdown.GetComponent<Image>();
    auto* picture = item.GetComponent<Image>();
    auto* text = item.Owner().GetComponentInChildren<Label>();
    if (model && model->sprite && picture)
    {
        picture->sprite = model->sprite;
        picture->border = model->border;
        picture->color = model->color;
        item.colors = dropdown.colors;
        // Clear of the edges
        if (item.mark)
            item.mark->GetRectTransform().SetAnchoredPosition(
                {model->border - picture->GetRectTransform().GetSize().x / 2, 0});
        // The text spans its item, so this leaves one and a half borders free on each side: 15 for
        // a border of 10.
        if (text) text->GetRectTransform().SetSizeDelta({-3 * model->border, 0});
    }
    if (!dropdown.caption || !text) return;

    // The whole style is copied, so the anchor has to be set after it.
    text->style = dropdown.caption->style;
    text->style.anchor = TextAnchor::Left;
    text->color = dropdown.caption->color;
    if (item.mark) item.mark->color = text->color * text->style.color;
}

} // namespace

void Dropdown::OnEnabled()
{
    Selectable::OnEnabled();
    Refresh();
}

void Dropdown::OnDisabled()
{
    Selectable::OnDisabled();
    Close();
}

void Dropdown::SetValue(int newValue)
{
    // Compared after clamping: with three options and the last one chosen, asking for 9 leaves 2
    // and tells nobody.
    const int before = value;
    SetValueSilently(newValue);
    if (value != before) changed(value);
}

void Dropdown::SetValueSilently(int newValue)
{
    // Without options the upper end is held at 0, as clamp needs a range that is not reversed. The
    // value is then 0 and the caption empty.
    value = std::clamp(newValue, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    Refresh();
}

void Dropdown::Refresh()
{
    const bool isKnown = value >= 0 && value < static_cast<int>(options.size());
    if (caption) caption->text = isKnown ? options[value] : std::string();
}

void Dropdown::OnPointerClick(PointerEvent& event)
{
    if (event.button == PointerButton::Left) OnSubmit();
}

void Dropdown::OnSubmit()
{
    if (IsOpen()) Close();
    else Open();
}

// --- The list ---

void Dropdown::Open()
{
    const auto* rect = GetComponent<RectTransform>();
    if (IsOpen() || !CanBeUsed() || options.empty() || !rect) return;

    constexpr float mostRows = 7, gap = 4, beyondTheScreen = 20000;
    const Vector2 size = rect->GetSize();
    const float contentHeight = size.y * static_cast<float>(options.size());
    const float wanted = std::min(contentHeight, size.y * mostRows);

    // In front of everything. What lies below is covered, so that a tap there only closes the list.
    SceneObject& front = Owner().AddChild(std::make_unique<SceneObject>("Dropdown List"));
    list = &front;
    front.AddComponent<RectTransform>();
    // An order above 0 makes the surrounding canvas draw it after the rest, and frees it from the
    // clip areas around the dropdown.
    front.AddComponent<Canvas>().order = 1000;
    // Added before the list, so it lies behind the options but in front of all else.
    Image& cover = Controls::AddPanel(front, {}, {beyondTheScreen, beyondTheScreen});
    cover.color = Color::Clear;
    cover.Owner().AddComponent<Button>().clicked.Add(this, &Dropdown::Close);

    // Below, or above where there is more room, and no higher than that
    const Canvas* canvas = Owner().GetComponentInParents<Canvas>();
    const auto* screen = canvas ? canvas->GetComponent<RectTransform>() : nullptr;
    const auto findRoom = [&](float edge, float direction)
    {
        // The edge is brought into the dropdown's own units, so that it can be compared with row
        // heights even if the two are scaled differently.
        const Vector3 end = GetTransform().ToLocal(screen->GetTransform().ToWorld({0, edge, 0}));
        return end.y * direction - size.y / 2 - gap;
    };
    const float below = screen ? findRoom(screen->GetRect().YMin(), -1) : wanted;
    const float above = screen ? findRoom(screen->GetRect().YMax(), 1) : 0;
    // Ten options of height 40 want seven rows, 280. With 276 below and 100 above, the list opens
    // below, 276 high, with its middle (40 + 276) / 2 + 4 = 162 away. It opens above only if the
    // space below is short of what is wanted and also less than that above.
    const bool isBelow = below >= std::min(wanted, above);
    const float height = std::clamp(isBelow ? below : above, size.y, wanted);
    const float distance = (size.y + height) / 2 + gap;
    ScrollArea& area =
        Controls::AddScrollArea(front, {0, isBelow ? -distance : distance}, {size.x, height}, contentHeight);

    // The panel's colour lets a little through, which would disturb the reading here.
    area.GetComponent<Image>()->color.a = 1;
    Ref<DropdownItem> chosen;
    for (int option = 0; option < static_cast<int>(options.size()); option++)
    {
        // Counted from the content's middle with y up, so the first option is on top: 200 - 20 =
        // 180 for ten rows of 40.
        const float y = contentHeight / 2 - size.y * (static_cast<float>(option) + 0.5f);
        DropdownItem& item = Controls::AddDropdownItem(area.content->Owner(), {0, y}, size, options[option]);
        item.dropdown = this;
        item.option = option;
        item.SetOnSilently(option == value);
        Dress(item, *this);
        if (option == value) chosen = &item;
    }
    // Last: who hears of it may close the list.
    if (chosen) chosen->Select();
}

void Dropdown::Choose(int option)
{
    // The list is gone and the dropdown selected before the listeners hear of the new value.
    Close();
    Select();
    SetValue(option);
}

void Dropdown::Close()
{
    if (!IsOpen()) return;

    // At once, so that nothing of it can be tapped any more
    DestroyNow(list);
}

} // namespace engine
