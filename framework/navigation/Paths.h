#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "navigation/Vel_PathType.h"
#include <vector>

namespace Vel
{

/// Points that a character walks along.
class Paths : public engine::Component
{
    REFLECT(Paths, engine::Component, nodes, pathType, affectY, nodePause)

public:
    std::vector<engine::Vector3> nodes;
    Vel_PathType pathType = Vel_PathType::ForwardOnly;
    bool affectY = false; ///< also follow the height of the points
    float nodePause = 0;  ///< seconds at each of them
};

} // namespace Vel
