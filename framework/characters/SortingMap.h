#pragma once
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include <string>
#include <vector>

namespace Vel
{

class FollowSortingMap;

/// What an area of a sorting map chooses.
enum class SortingMapType
{
    SortingLayer,
    OrderInLayer
};
ENUM_NAMES(SortingMapType, SortingLayer, OrderInLayer)

enum class SortingMapScaleType
{
    Linear,        ///< from area to area
    AnimationCurve ///< over the whole depth
};
ENUM_NAMES(SortingMapScaleType, Linear, AnimationCurve)

/// A band of a sorting map. It ends at its depth, and the one before it there where it begins.
struct SortingArea
{
    REFLECT_VALUE(SortingArea, z, order, layer, color, scale)

    float z = 0; ///< depth along the map's forward axis
    int order = 0;
    std::string layer = {};
    engine::Color color = engine::Color::White; ///< for those who edit the map
    int scale = 100;                            ///< in percent, at its end
};

/// Says what covers somebody, how large he looks and how fast he walks, by how far into the picture he is. The map
/// begins at its object and leads along that object's forward axis.
class SortingMap : public engine::Component
{
    REFLECT(SortingMap, engine::Component, affectSorting, mapType, sortingAreas, affectScale, affectSpeed, originScale,
            sortingMapScaleType, scalingAnimationCurve)

public:
    bool affectSorting = true;
    SortingMapType mapType = SortingMapType::OrderInLayer;
    std::vector<SortingArea> sortingAreas; ///< by rising depth
    bool affectScale = false;
    bool affectSpeed = true;
    int originScale = 100; ///< in percent, where the map begins
    SortingMapScaleType sortingMapScaleType = SortingMapScaleType::Linear;
    engine::Curve scalingAnimationCurve; ///< 1 for 100 percent, from the begin of the map at 0 to its end at 1

    engine::Vector3 GetAreaPosition(int i) const;
    /// The one that the place lies in, and the last one for all that is behind it; none when there are no areas.
    const SortingArea* FindArea(const engine::Vector3& place) const;
    /// In percent.
    float GetScale(const engine::Vector3& followPosition) const;
    /// An even way from the first scale to the last.
    void SetInBetweenScales();

    /// Once a frame: those who stand in the same area are kept apart, so that the lower on the screen covers the
    /// others.
    void UpdateSimilarFollowers();
    static bool SortByScreenPosition(const FollowSortingMap* a, const FollowSortingMap* b);

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    std::vector<FollowSortingMap*> similar; ///< kept for its memory

    float GetDepth(const engine::Vector3& place) const;
};

} // namespace Vel
