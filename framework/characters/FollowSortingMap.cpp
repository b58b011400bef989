/*
 * Sorts the renderers of an object by the area of a sorting map that it stands in, and reads the
 * scale and speed there. OnCreated collects the parts into sorted; OnLateFrame looks up the area
 * and writes its order or layer to them. A lock stops this, so that values set by LockSortingOrder
 * or LockSortingLayer stay. The map is the scene's or its own, and is looked up again when a scene
 * is initialised. SetDepth moves objects apart that share an area.
 */
#include "characters/FollowSortingMap.h"
#include "characters/Char.h"
#include "characters/SortingMap.h"
#include "engine/core/Text.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::FollowSortingMap)

namespace Vel
{

// --- Its life ---

void FollowSortingMap::OnCreated()
{
    // In a loading scene sorted stays empty, which OnLateFrame takes as nothing to do.
    if (KickStarter::settingsManager()->IsInLoadingScene()) return;

    isOnRoot = GetComponent<Char>();
    FindSorted();
}

void FollowSortingMap::FindSorted()
{
    // A group stands for its renderers, so they aren't collected. Inactive ones count as well,
    // since the search isn't repeated when they wake.
    if (auto* group = Owner().GetComponentInChildren<engine::SortingGroup>(true))
    {
        isGroup = true;
        sorted = {{group}};
        return;
    }
    const auto add = [this](engine::Renderer* renderer) {
        // With offsetOriginal, a renderer of order 2 in an area of order 5 ends at 7; without it,
        // at 5.
        sorted.push_back({renderer, offsetOriginal ? renderer->order : 0});
    };

    if (affectChildren)
    {
        for (engine::Renderer* renderer : Owner().GetComponentsInChildren<engine::Renderer>(true))
            add(renderer);
    }
    else if (auto* renderer = GetComponent<engine::Renderer>()) add(renderer);
    else
    {
        VelDebug::LogWarning("FollowSortingMap on " + GetName() + " must be attached alongside a Renderer component.",
                             this);
    }
}

void FollowSortingMap::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
    Listen(EventManager::OnInitialiseScene, &FollowSortingMap::UpdateSortingMap);
}

void FollowSortingMap::OnStarted()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->IsInLoadingScene()) return;

    // If there was no state handler in OnEnabled, it isn't registered yet, so this tries again.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
    const SceneSettings* scene = KickStarter::sceneSettings();
    const bool hasMap = followSortingMap ? scene && scene->sortingMap : static_cast<bool>(customSortingMap);
    // Merely reported, as SetSortingMap can still supply a map later.
    if (!hasMap) VelDebug::Log(GetName() + " cannot find Sorting Map to follow!", this);
}

void FollowSortingMap::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

// --- Its map ---

void FollowSortingMap::UpdateSortingMap()
{
    const SceneSettings* scene = KickStarter::sceneSettings();
    SortingMap* map = followSortingMap && scene ? scene->sortingMap : nullptr;
    if (!map) map = customSortingMap;
    // Finding none keeps the last map rather than dropping it.
    if (map) sortingMap = map;
}

SortingMap* FollowSortingMap::GetSortingMap() const
{
    // Its own map counts at once, even before UpdateSortingMap has taken it over.
    return !followSortingMap && customSortingMap ? customSortingMap : sortingMap;
}

void FollowSortingMap::SetSortingMap(SortingMap* map)
{
    const SceneSettings* scene = KickStarter::sceneSettings();
    // Being given the scene's own map means following the scene, so UpdateSortingMap goes on
    // asking the scene for it.
    followSortingMap = !map || (scene && scene->sortingMap == map);
    if (!map) customSortingMap = nullptr;
    else if (!followSortingMap) customSortingMap = map;
    UpdateSortingMap();
}

float FollowSortingMap::GetLocalScale() const
{
    const SortingMap* map = GetSortingMap();
    // The map speaks in percent: 50 gives 0.5. The 0 makes Char::UpdateScale leave the scale
    // alone.
    return map && map->affectScale ? map->GetScale(GetTransform().GetPosition()) / 100 : 0;
}

float FollowSortingMap::GetLocalSpeed() const
{
    const SortingMap* map = GetSortingMap();
    // A map with no say in speed gives 1, which changes nothing when multiplied.
    return map && map->affectSpeed ? map->GetScale(GetTransform().GetPosition()) / 100 : 1;
}

// --- What covers it ---

void FollowSortingMap::OnLateFrame()
{
    const SortingMap* map = GetSortingMap();
    if (lockSorting || !map || !map->affectSorting || sorted.empty()) return;

    // When no area is found, the last order or layer stays in force and is written again below.
    if (const SortingArea* area = map->FindArea(GetTransform().GetPosition()))
    {
        if (map->mapType == SortingMapType::OrderInLayer) sortingOrder = area->order;
        else sortingLayer = area->layer;
    }
    for (const Sorted& each : sorted)
    {
        if (each.component) Apply(each, *map);
    }
}

void FollowSortingMap::Apply(const Sorted& each, const SortingMap& map) const
{
    if (map.mapType == SortingMapType::OrderInLayer)
    {
        each.component->order = sortingOrder + each.offset;
        return;
    }
    if (each.component->GetSortingLayer() != sortingLayer) each.component->SetSortingLayer(sortingLayer);
    // The layer decides what covers what, so the order just ranks the renderers among each other.
    // A group keeps its own order.
    if (!isGroup) each.component->order = each.offset;
}

void FollowSortingMap::LockSortingOrder(int order)
{
    lockSorting = true;
    for (const Sorted& each : sorted)
    {
        // All parts get the same order here, without their offsets.
        if (each.component) each.component->order = order;
    }
}

void FollowSortingMap::LockSortingLayer(const std::string& layer)
{
    lockSorting = true;
    for (const Sorted& each : sorted)
    {
        if (each.component) each.component->SetSortingLayer(layer);
    }
}

std::string FollowSortingMap::SaveSorting() const
{
    std::vector<std::string> parts;
    for (const Sorted& each : sorted)
    {
        const engine::SortedComponent* part = each.component;
        // A vanished part leaves an empty entry, so that those after it keep their places:
        // LoadSorting goes by index.
        parts.push_back(
            part ? engine::ToText(part->order) + ":" + AdvGame::PrepareStringForSaving(part->GetSortingLayer()) : "");
    }
    return engine::Join(parts, "|");
}

void FollowSortingMap::LoadSorting(const std::string& data)
{
    const std::vector<std::string> parts = engine::Split(data, "|");
    // A save with more or fewer parts than there are now is applied as far as both reach.
    for (std::size_t index = 0; index < std::min(parts.size(), sorted.size()); ++index)
    {
        engine::SortedComponent* part = sorted[index].component;
        const std::vector<std::string> fields = engine::Split(parts[index], ":");
        const std::optional<int> order = fields.size() == 2 ? engine::ParseInt(fields[0]) : std::nullopt;
        // An empty or malformed entry leaves its part as it is.
        if (!part || !order) continue;

        part->order = *order;
        part->SetSortingLayer(AdvGame::PrepareStringForLoading(fields[1]));
    }
}

void FollowSortingMap::SetDepth(int depth)
{
    if (depth == sharedDepth) return;

    // Recorded even on a character's root, so that the warning isn't repeated for the same depth.
    sharedDepth = depth;
    if (isOnRoot)
    {
        if (depth == 0) return;
        VelDebug::LogWarning("The 'Follow Sorting Map' component attached to the character '" + GetName() +
                                 " is on the character's root - depth-shifting is disabled.",
                             this);
        return;
    }
    // The object may have moved since: only its shift changes.
    engine::Transform& place = GetTransform();
    // The old shift comes off first: at a separation of 0.01, going from depth 2 to 3 makes 0.03
    // in all, not 0.05.
    const engine::Vector3 unshifted = place.GetLocalPosition() - depthShift;
    place.SetLocalPosition(unshifted);
    if (const SceneSettings* scene = KickStarter::sceneSettings())
    {
        const engine::Vector3 axis = SceneSettings::IsTopDown() ? engine::Vector3::Up : engine::Vector3::Forward;
        place.SetPosition(place.GetPosition() +
                          axis * scene->sharedLayerSeparationDistance * static_cast<float>(depth));
    }
    // The shift is made in the world but kept against the parent, so it is measured after the
    // move. Without scene settings it comes out as zero.
    depthShift = place.GetLocalPosition() - unshifted;
}

} // namespace Vel
