#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Brightens what the player can use.
class Highlight : public engine::Component
{
    REFLECT(Highlight, engine::Component)

public:
    void _Update() {}
};

} // namespace Vel
