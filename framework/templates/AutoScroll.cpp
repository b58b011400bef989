/*
 * Scrolls a dropdown's open list so that the selected entry stays in view. OnSubmit looks up the
 * content and the bar, gathers the toggles and hands them to ApplyEvents, which makes each call
 * SnapTo when it is selected. OnSubmit then calls SnapTo itself for the dropdown's current value.
 * SnapTo compares the entry with oldRect, the one before, to tell which way to move the content.
 */
#include "templates/AutoScroll.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Toggle.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Templates::GraphicOptions::AutoScroll)

namespace Vel::Templates::GraphicOptions
{

void AutoScroll::OnSubmit()
{
    dropdown = GetComponent<engine::Dropdown>();
    inventoryContentPanel = FindChild(Owner(), "Content");
    inventoryScrollRectTransform = FindChild(Owner(), "Scrollbar");
    if (!dropdown || !inventoryContentPanel || !inventoryScrollRectTransform) return;

    // Emptied on each opening, so that an index in the array matches the dropdown's value in the
    // list that is open now.
    toggleArray.clear();
    for (engine::Toggle* toggle : inventoryContentPanel->Owner().GetComponentsInChildren<engine::Toggle>())
        toggleArray.emplace_back(toggle);
    ApplyEvents();

    const int value = dropdown->GetValue();
    if (value < std::ssize(toggleArray)) SnapTo(toggleArray[value]->GetComponent<engine::RectTransform>());
}

engine::RectTransform* AutoScroll::FindChild(const engine::SceneObject& parent, std::string_view objectName)
{
    for (engine::RectTransform* rect : parent.GetComponentsInChildren<engine::RectTransform>())
    {
        if (rect->GetName() == objectName) return rect;
    }
    return nullptr;
}

void AutoScroll::ApplyEvents()
{
    for (const auto& toggle : toggleArray)
    {
        auto* trigger = toggle->GetComponent<engine::EventTrigger>();
        // A trigger that the entry already has is used again, along with whatever it already does.
        if (!trigger) trigger = &toggle->Owner().AddComponent<engine::EventTrigger>();
        const engine::Ref<engine::RectTransform> entry = toggle->GetComponent<engine::RectTransform>();
        trigger->Add(engine::TriggerMoment::Select, {this, [this, entry] { SnapTo(entry); }});
    }
}

void AutoScroll::SnapTo(engine::RectTransform* target)
{
    // The target is a RectTransform and the array holds toggles, so the two are matched by the
    // object they share. A null target matches nothing and SnapTo ends there.
    const auto isOf = [](const engine::RectTransform* rect)
    { return [rect](const auto& toggle) { return toggle && rect && &toggle->Owner() == &rect->Owner(); }; };
    const auto place = std::ranges::find_if(toggleArray, isOf(target));
    if (place == toggleArray.end() || !inventoryContentPanel || !inventoryScrollRectTransform) return;

    if (!IsInView(*target))
    {
        const float height = target->GetSize().y;
        const engine::Vector2 position = inventoryContentPanel->GetAnchoredPosition();
        const float before = oldRect ? oldRect->GetTransform().GetPosition().y : 0;
        const float now = target->GetTransform().GetPosition().y;
        // With no earlier entry, the content jumps by index: entry 3 with height 20 gives y = 60.
        // After that it moves by one height for each call: from an entry at y = 100 to one at y =
        // 80, the content goes up by 20.
        if (!oldRect)
            inventoryContentPanel->SetAnchoredPosition({0, height * static_cast<float>(place - toggleArray.begin())});
        else if (before < now) inventoryContentPanel->SetAnchoredPosition(position - engine::Vector2(0, height));
        else if (before > now) inventoryContentPanel->SetAnchoredPosition(position + engine::Vector2(0, height));
    }
    // Noted even if nothing had to move, since the next call needs the last selected entry to find
    // the direction.
    oldRect = target;
}

/// The bar may be narrow and lie beside the entries: only the height counts.
bool AutoScroll::IsInView(const engine::RectTransform& entry) const
{
    const auto corners = inventoryScrollRectTransform->GetWorldCorners();
    const float y = entry.GetTransform().GetPosition().y;
    // Corner 0 gives the lowest height and corner 2 the highest, both included. The entry counts
    // by its position alone, not by its whole extent.
    return y >= corners[0].y && y <= corners[2].y;
}

} // namespace Vel::Templates::GraphicOptions
