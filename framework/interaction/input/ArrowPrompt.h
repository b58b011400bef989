#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Arrows on the screen that run scripts.
class ArrowPrompt : public engine::Component
{
    REFLECT(ArrowPrompt, engine::Component)

public:
    bool disableHotspots = true; ///< while it is on

    void TurnOn() {}
    void TurnOff();
    void DrawArrows() {}
};

} // namespace Vel
