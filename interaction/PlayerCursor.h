#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// The cursor: its place, its picture and the selected verb.
class PlayerCursor : public engine::Component
{
    REFLECT(PlayerCursor, engine::Component)

public:
    void OnInitialiseScene() {}
    // Called by the frame driver
    void UpdateCursor() {}
    void DrawCursor() {}
};

} // namespace Vel
