/*
 * Holds the text for what the player points at, together with its source, and places a menu at
 * that source. The SetData overloads end in the one that takes a hotspot and an item, which
 * overwrites the old source. An emptied label keeps its last hotspot as a backup, and
 * UpdateAutoPosition uses that to leave the menu in place while the label fades.
 */
#include "menus/HotspotLabelData.h"
#include "engine/canvas/Canvas.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"

namespace Vel
{

bool HotspotLabelData::HasData() const
{
    return menuElement || hotspot || Vel::InvInstance::IsValid(invInstance);
}

void HotspotLabelData::SetData(MenuElement* newMenuElement, int newSlot, std::string newLabel)
{
    // The cast picks the hotspot overload; a bare nullptr would fit the item overload just as
    // well.
    SetData(newMenuElement, newSlot, static_cast<Vel::Hotspot*>(nullptr), std::move(newLabel));
}

void HotspotLabelData::SetData(MenuElement* newMenuElement, int newSlot, Vel::Hotspot* newHotspot, std::string newLabel)
{
    // Goes first, because the shared overload clears menuElement.
    SetData(newHotspot, nullptr, std::move(newLabel));
    menuElement = newMenuElement;
    elementSlot = newSlot;
}

void HotspotLabelData::SetData(MenuElement* newMenuElement, int newSlot, Vel::InvInstance* newInvInstance,
                               std::string newLabel)
{
    SetData(nullptr, newInvInstance, std::move(newLabel));
    menuElement = newMenuElement;
    elementSlot = newSlot;
}

void HotspotLabelData::SetData(Vel::Hotspot* newHotspot, std::string newLabel)
{
    SetData(newHotspot, nullptr, std::move(newLabel));
}

void HotspotLabelData::SetData(Vel::Hotspot* newHotspot, Vel::InvInstance* newInvInstance, std::string newLabel)
{
    menuElement = nullptr;
    hotspot = newHotspot;
    backupHotspot = nullptr;
    invInstance = newInvInstance;
    label = std::move(newLabel);
}

void HotspotLabelData::SetData(Vel::InvInstance* newInvInstance, std::string newLabel)
{
    SetData(nullptr, newInvInstance, std::move(newLabel));
}

void HotspotLabelData::SetData(std::string newLabel)
{
    // Taken before the next call, which clears both hotspot and backupHotspot.
    const engine::Ref<Vel::Hotspot> lastHotspot = hotspot;
    SetData(nullptr, nullptr, std::move(newLabel));
    backupHotspot = lastHotspot;
}

void HotspotLabelData::Copy(const HotspotLabelData& other)
{
    // Chosen before the assignment overwrites this object's own backup.
    const engine::Ref<Vel::Hotspot> lastHotspot = other.HasLabel() ? other.backupHotspot : backupHotspot;
    *this = other;
    backupHotspot = lastHotspot;
}

bool HotspotLabelData::SourceMatches(const HotspotLabelData& other) const
{
    return menuElement.Get() == other.menuElement.Get() && elementSlot == other.elementSlot &&
           hotspot.Get() == other.hotspot.Get() && invInstance.Get() == other.invInstance.Get();
}

std::optional<engine::Vector2> HotspotLabelData::GetPosition(const Vel::Hotspot* atHotspot) const
{
    const auto width = static_cast<float>(VelScreen::width()), height = static_cast<float>(VelScreen::height());
    // A menu slot wins over the hotspot as the place.
    if (menuElement && menuElement->ParentMenu())
    {
        const engine::Vector2 centre = menuElement->ParentMenu()->GetSlotCentre(*menuElement, elementSlot);
        return engine::Vector2(centre.x / width, centre.y / height);
    }
    if (!atHotspot) return std::nullopt;

    const engine::Vector2 icon(atHotspot->GetIconScreenPosition());
    // The icon's height counts from the bottom, so it is flipped: 270 of 1080 becomes 1 - 0.25 =
    // 0.75 from the top.
    return engine::Vector2(icon.x / width, 1 - icon.y / height);
}

void HotspotLabelData::UpdateAutoPosition(Menu& menu)
{
    // Refreshed while there is a hotspot, so that the last one is still known after the label
    // empties.
    if (hotspot) backupHotspot = hotspot;
    const auto position = GetPosition(backupHotspot);
    if (!position) return;

    if (!menu.IsEngineUI()) return menu.SetCentre(*position + menu.GetManualOffset());
    const engine::Canvas* canvas = menu.RuntimeCanvas();
    if (!canvas) return VelDebug::LogWarning("Cannot move UI menu " + menu.title + " as no Canvas is assigned!", &menu);

    if (canvas->mode == engine::CanvasMode::World && backupHotspot)
        return menu.SetCentre3D(backupHotspot->GetIconPosition());
    // Back to pixels from the bottom: 0.75 of 1080 gives 270.
    menu.SetCentre({position->x * static_cast<float>(VelScreen::width()),
                    (1 - position->y) * static_cast<float>(VelScreen::height())});
}

} // namespace Vel
