#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Arrows on the screen that run scripts.
class ArrowPrompt : public engine::Component
{
    REFLECT(ArrowPrompt, engine::Component)

public:
    void DrawArrows() {}
};

} // namespace Vel
