#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Is scaled and sorted by the sorting map of the scene.
class FollowSortingMap : public engine::Component
{
    REFLECT(FollowSortingMap, engine::Component)

public:
    /// Takes the scene's current map.
    void UpdateSortingMap() {}
};

} // namespace Vel
