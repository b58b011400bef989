/*
 * Keeps a list of quality levels and, in `present`, a copy of the chosen one. Open and SetLevels
 * fill the list and go through SetLevel; the single setters change just the copy, so the list
 * keeps its values for the next choice.
 */
#include "engine/graphics/Quality.h"
#include "engine/graphics/Painter.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include <algorithm>

REGISTER_TYPE(engine::QualityLevel)
REGISTER_TYPE(engine::QualityLevels)

namespace engine
{

Quality quality;

void Quality::Open()
{
    const auto* asset = resources.Load<QualityLevels>("Quality");
    SetLevels(asset ? asset->levels : std::vector<QualityLevel>());
}

void Quality::SetLevels(std::vector<QualityLevel> newLevels)
{
    levels = std::move(newLevels);
    // SetLevel clamps to the last index and then reads that level, so one must exist.
    if (levels.empty()) levels.emplace_back();
    SetLevel(static_cast<int>(levels.size()) - 1);
}

void Quality::SetLevel(int index, bool alsoExpensive)
{
    level = std::clamp(index, 0, static_cast<int>(levels.size()) - 1);
    // Saved before the copy below overwrites it.
    const int samples = present.antiAliasing;
    present = levels[static_cast<std::size_t>(level)];
    if (!alsoExpensive) present.antiAliasing = samples;
    painter.FollowQuality();
}

void Quality::SetAntiAliasing(int samples)
{
    present.antiAliasing = std::clamp(samples, 1, 8);
    painter.FollowQuality();
}

void Quality::SetTextureLimit(int halvings)
{
    present.textureLimit = std::max(halvings, 0);
}

void Quality::SetVerticalSync(int count)
{
    present.verticalSync = std::max(count, 0);
    painter.FollowQuality();
}

} // namespace engine
