#pragma once
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{

/// Is scaled and sorted by the sorting map of the scene.
class FollowSortingMap : public engine::Component
{
    REFLECT(FollowSortingMap, engine::Component)

public:
    bool lockSorting = false; ///< a script has chosen what covers it

    /// Takes the scene's current map.
    void UpdateSortingMap() {}
    void LockSortingOrder(int order);
    void LockSortingLayer(const std::string& layer);
    /// 0 when the map leaves the scale to the character.
    float GetLocalScale() const { return 0; }
    float GetLocalSpeed() const { return 1; }
};

} // namespace Vel
