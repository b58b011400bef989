/*
 * Turns a place into a depth along the map's forward axis, and from that depth reads the area and
 * the scale that belong to it. The lookups walk the areas from the front and rely on their rising
 * depth; the last area also serves for all that lies beyond it. Followers who share an area are
 * numbered by their height on the screen. For this the map registers with the state handler, which
 * also supplies the followers.
 */
#include "characters/SortingMap.h"
#include "characters/FollowSortingMap.h"
#include "engine/graphics/Camera.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include <algorithm>

REGISTER_TYPE(Vel::SortingArea)
REGISTER_TYPE(Vel::SortingMap)

namespace Vel
{

void SortingMap::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void SortingMap::OnStarted()
{
    // If OnEnabled found no state handler, this is the map's second chance to be registered.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void SortingMap::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

// --- Depth ---

float SortingMap::GetDepth(const engine::Vector3& place) const
{
    // The depth is signed: a place in front of the map's begin gives a negative one.
    return Dot(GetTransform().GetForward(), place - GetTransform().GetPosition());
}

engine::Vector3 SortingMap::GetAreaPosition(int i) const
{
    return GetTransform().GetPosition() + GetTransform().GetForward() * sortingAreas[i].z;
}

const SortingArea* SortingMap::FindArea(const engine::Vector3& place) const
{
    if (sortingAreas.empty()) return nullptr;

    const float depth = GetDepth(place);
    // The comparison is strict, so an end belongs to the next area. With ends at 5 and 10, a depth
    // of 5 finds the second area, 12 falls back to the last and -3 finds the first.
    const auto found = std::ranges::find_if(sortingAreas, [&](const SortingArea& area) { return area.z > depth; });
    return found == sortingAreas.end() ? &sortingAreas.back() : &*found;
}

float SortingMap::GetScale(const engine::Vector3& followPosition) const
{
    if (sortingAreas.empty()) return static_cast<float>(originScale);

    const float depth = GetDepth(followPosition);
    const float end = sortingAreas.back().z;
    if (sortingMapScaleType == SortingMapScaleType::AnimationCurve)
    {
        // Both ends are tested before the division, so an end of 0 is never divided by.
        const float part = depth <= 0 ? 0 : depth >= end ? 1 : depth / end;
        return std::max(scalingAnimationCurve.Evaluate(part) * 100, 1.0f);
    }
    float lastDepth = 0;
    auto lastScale = static_cast<float>(originScale);
    if (depth <= 0) return lastScale;

    for (const SortingArea& area : sortingAreas)
    {
        const auto scale = static_cast<float>(area.scale);
        // With an origin of 100 and a first area of 50 percent at 10, a depth of 4 gives 100 + (50
        // - 100) * 0.4 = 80. The areas passed so far end at or before the depth, so the divisor is
        // positive.
        if (area.z > depth) return engine::LerpUnclamped(lastScale, scale, (depth - lastDepth) / (area.z - lastDepth));
        lastDepth = area.z;
        lastScale = scale;
    }
    return lastScale;
}

void SortingMap::SetInBetweenScales()
{
    if (sortingAreas.size() < 2) return;

    // The last area's own scale is the goal and stays as it is. From 100 to 50 percent at 20, an
    // area at 5 changes by -12.5 and gets 87, since the fraction is cut off.
    const SortingArea& last = sortingAreas.back();
    for (std::size_t index = 0; index + 1 < sortingAreas.size(); ++index)
    {
        SortingArea& area = sortingAreas[index];
        const float change = static_cast<float>(last.scale - originScale) * area.z / last.z;
        area.scale = engine::TruncateToInt(change + static_cast<float>(originScale));
    }
}

// --- Those who stand alike ---

void SortingMap::UpdateSimilarFollowers()
{
    const SceneSettings* scene = KickStarter::sceneSettings();
    const StateHandler* state = KickStarter::stateHandler();
    if (!scene || scene->sharedLayerSeparationDistance <= 0) return;

    for (const SortingArea& area : sortingAreas)
    {
        similar.clear();
        for (FollowSortingMap* follower : state->FollowSortingMaps())
        {
            const bool isInArea = mapType == SortingMapType::OrderInLayer ? follower->SortingOrder() == area.order
                                                                          : follower->SortingLayer() == area.layer;
            if (isInArea && follower->GetSortingMap() == this) similar.push_back(follower);
        }
        // A stable sort leaves followers of equal height in the order in which the state handler
        // lists them. The lowest then gets depth 0.
        if (similar.size() > 1) std::ranges::stable_sort(similar, SortByScreenPosition);
        for (std::size_t index = 0; index < similar.size(); ++index)
            similar[index]->SetDepth(static_cast<int>(index));
    }
}

bool SortingMap::SortByScreenPosition(const FollowSortingMap* a, const FollowSortingMap* b)
{
    const engine::Camera* camera = KickStarter::CameraMain();
    const auto height = [&](const FollowSortingMap* follower)
    {
        const engine::Vector3 place = follower->GetTransform().GetPosition();
        return camera ? camera->WorldToScreen(place).y : place.y;
    };
    return height(a) < height(b);
}

} // namespace Vel
