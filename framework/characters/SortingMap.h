#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Scales and sorts the characters of a scene by where they are.
class SortingMap : public engine::Component
{
    REFLECT(SortingMap, engine::Component)

public:
    /// Once a frame: characters that stand alike are kept apart.
    void UpdateSimilarFollowers() {}
};

} // namespace Vel
