#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Camera.h"
#include <vector>

namespace engine
{

/// On a camera: lets the pointer find objects with a 2D collider, as it finds those on a canvas.
class ColliderRaycaster : public Component
{
    REFLECT(ColliderRaycaster, Component, layers)

public:
    LayerMask layers = allLayers;

    /// Those that are enabled.
    static std::vector<ColliderRaycaster*> GetAll();

protected:
    void OnEnabled() override;

private:
    inline static std::vector<Ref<ColliderRaycaster>> known;
};

} // namespace engine
