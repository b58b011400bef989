/*
 * Keeps a list of the hotspots inside a detector's trigger and picks the selected one. Trigger and
 * scene events change the list, and after a change AnnounceChange lets event handlers replace it.
 * GetSelected then answers with the nearest hotspot or the one at the `selected` index, depending
 * on the settings, and drops entries whose layer no longer fits. _Update moves that index by the
 * player's input. The hotspot layers are looked up once in OnStarted, which has to come before the
 * layer checks.
 */
#include "interaction/hotspots/DetectHotspots.h"
#include "characters/Player.h"
#include "engine/bodies/Collider3D.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include "engine/shapes/Collider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Highlight.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include <algorithm>

REGISTER_TYPE(Vel::DetectHotspots)

namespace Vel
{

void DetectHotspots::OnEnabled()
{
    Listen(EventManager::OnInitialiseScene, &DetectHotspots::OnInitialiseScene);
    Listen(EventManager::OnUnregisterHotspot, &DetectHotspots::ForceRemoveHotspot);
}

void DetectHotspots::OnStarted()
{
    const SettingsManager* settings = KickStarter::settingsManager();

    const std::string& ownLayer = engine::layers.GetName(Owner().layer);
    if (ownLayer == settings->hotspotLayer && gatherMode == HotspotGatherMode::TriggerDetection)
    {
        VelDebug::LogWarning(
            "The HotspotDetector's layer, " + ownLayer +
                ", is the same used by Hotspots, and will "
                "prevent Hotspots from being properly detected. It should be moved to the Ignore Raycast "
                "layer.",
            this);
    }
    hotspotLayer = engine::layers.Find(settings->hotspotLayer);
    distantHotspotLayer = engine::layers.Find(settings->distantHotspotLayer);
}

void DetectHotspots::OnInitialiseScene()
{
    hotspots.clear();
    AnnounceChange();
    selected = 0;
}

// --- The hotspots inside ---

void DetectHotspots::AnnounceChange()
{
    // The handlers' answer becomes the new list, so iterators, and indices checked earlier, can't
    // be relied on after this call.
    hotspots = EventManager::Call_OnModifyHotspotDetectorCollection(this, hotspots);
}

bool DetectHotspots::IsLayerCorrect(int layer, bool distantToo) const
{
    return layer == hotspotLayer || (distantToo && layer == distantHotspotLayer);
}

bool DetectHotspots::IsHotspotInTrigger(const Hotspot* hotspot) const
{
    return hotspot && std::ranges::find(hotspots, hotspot, &engine::Ref<Hotspot>::Get) != hotspots.end();
}

void DetectHotspots::AddHotspot(Hotspot* hotspot)
{
    if (!hotspot || IsHotspotInTrigger(hotspot)) return;

    hotspots.emplace_back(hotspot);
    AnnounceChange();
}

void DetectHotspots::RemoveHotspot(Hotspot* hotspot)
{
    // Announces only when something was really removed, which spares the handlers calls for
    // hotspots that weren't listed.
    if (hotspot && std::erase(hotspots, hotspot) > 0) AnnounceChange();
}

void DetectHotspots::ForceRemoveHotspot(Hotspot* hotspot)
{
    if (!hotspot) return;

    // Cleared before the removal is announced, so that handlers don't find a nearest hotspot that
    // is on its way out. The highlight goes off even if the hotspot wasn't in the list.
    if (nearestHotspot == hotspot) nearestHotspot = nullptr;
    RemoveHotspot(hotspot);
    if (hotspot->highlight) hotspot->highlight->HighlightOff();
}

void DetectHotspots::OnTriggerStayed(engine::Collider& other)
{
    if (gatherMode != HotspotGatherMode::TriggerDetection) return;

    auto* hotspot = other.GetComponent<Hotspot>();
    // Distant hotspots are gathered too, though CanBeUsed refuses them; while they stay on that
    // layer they can be listed but not selected.
    if (!hotspot || !hotspot->PlayerIsWithinBoundary() || !IsLayerCorrect(other.Owner().layer, true)) return;

    const engine::Vector3 here = GetTransform().GetPosition();
    const auto distanceTo = [&](const Hotspot& target)
    { return (target.GetTransform().GetPosition() - here).LengthSquared(); };
    // Both distances are measured afresh, since the detector may have moved since the last event.
    // Another hotspot takes over when its own event finds it nearer or equally near.
    if (!nearestHotspot || distanceTo(*hotspot) <= distanceTo(*nearestHotspot)) nearestHotspot = hotspot;

    AddHotspot(hotspot);
}

void DetectHotspots::OnTriggerLeft(engine::Collider& other)
{
    const bool isSolid = engine::Cast<engine::Collider3D>(&other);
    if (isSolid && gatherMode == HotspotGatherMode::CustomScript) return;

    if (IsActivePlayer()) ForceRemoveHotspot(other.GetComponent<Hotspot>());
}

void DetectHotspots::HighlightAll()
{
    for (const auto& hotspot : hotspots)
    {
        if (hotspot && hotspot->highlight) hotspot->highlight->HighlightOn();
    }
}

// --- The selected one ---

bool DetectHotspots::CanBeUsed(const Hotspot* hotspot) const
{
    return hotspot && IsLayerCorrect(hotspot->Owner().layer);
}

Hotspot* DetectHotspots::GetSelected()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (hotspots.empty()) return nullptr;

    switch (settings->hotspotsInVicinity)
    {
    case HotspotsInVicinity::NearestOnly:
        // The nearest is checked apart from the list, because it is a separate reference that
        // erasing entries doesn't clear.
        if (!CanBeUsed(nearestHotspot)) nearestHotspot = nullptr;
        if (std::erase_if(hotspots, [&](const auto& hotspot) { return !CanBeUsed(hotspot); }) > 0) AnnounceChange();
        return nearestHotspot;

    case HotspotsInVicinity::CycleMultiple:
    {
        // The list may have shrunk since the index was set: with `selected` at 3 and two hotspots
        // left, it becomes 1. The list isn't empty here, so the upper bound is at least 0.
        selected = std::clamp(selected, 0, static_cast<int>(hotspots.size()) - 1);
        Hotspot* hotspot = hotspots[selected];
        if (CanBeUsed(hotspot)) return hotspot;

        if (hotspot == nearestHotspot) nearestHotspot = nullptr;
        // The unusable entry goes and this call selects nothing; the next one clamps the index
        // again and looks at what has moved into its place.
        hotspots.erase(hotspots.begin() + selected);
        AnnounceChange();
        return nullptr;
    }
    // No single hotspot is selected when all are shown.
    case HotspotsInVicinity::ShowAll: break;
    }
    return nullptr;
}

void DetectHotspots::_Update()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isOff =
        nearestHotspot && nearestHotspot->Owner().layer == engine::layers.Find(settings->deactivatedLayer);
    // Dropped before the gameplay check, so a deactivated hotspot doesn't remain the nearest
    // during a cutscene either.
    if (isOff) nearestHotspot = nullptr;

    const StateHandler* state = KickStarter::stateHandler();
    PlayerInput* input = KickStarter::playerInput();
    if (!state->IsInGameplay() || !input || !IsActivePlayer()) return;

    if (input->InputGetButtonDown("CycleHotspotsLeft")) return CycleHotspots(false);
    if (input->InputGetButtonDown("CycleHotspotsRight")) return CycleHotspots(true);

    // Small deflections are ignored: 0.05 does nothing, while -0.5 goes left.
    const float axis = input->InputGetAxis("CycleHotspots");
    if (std::abs(axis) >= 0.1f) CycleHotspots(axis > 0);
}

void DetectHotspots::CycleHotspots(bool goRight)
{
    // Counting an empty list as 1 brings the index back to 0 in both directions. With three
    // hotspots, going right from 2 gives 3 and wraps to 0, and going left from 0 gives -1 and
    // wraps to 2.
    const int count = std::max(static_cast<int>(hotspots.size()), 1);
    selected += goRight ? 1 : -1;
    if (selected >= count) selected = 0;
    else if (selected < 0) selected = count - 1;
}

bool DetectHotspots::IsActivePlayer() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Without player switching there is no other detector to tell apart. With it, only the
    // detector that the current player refers to counts, so those of the other characters don't
    // react to input.
    if (settings->playerSwitching != PlayerSwitching::Allow) return true;

    const Player* player = KickStarter::player();
    return player && player->hotspotDetector == this;
}

} // namespace Vel
