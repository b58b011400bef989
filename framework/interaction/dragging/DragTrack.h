#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// What a draggable can be moved along.
class DragTrack : public engine::Component
{
    REFLECT(DragTrack, engine::Component)
};

} // namespace Vel
