#pragma once
#include "engine/graphics/Camera.h"

namespace engine
{

/// On a camera: lets the pointer find objects with a 2D collider, as it finds those on a canvas.
class ColliderRaycaster : public Component
{
    REFLECT(ColliderRaycaster, Component, layers)

public:
    LayerMask layers = allLayers;
};

} // namespace engine
