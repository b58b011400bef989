#pragma once
#include "engine/graphics/SortedComponent.h"
#include "engine/math/Bounds.h"
#include "engine/math/Color.h"

namespace engine
{

class CameraView;

/// Shows its object to the cameras.
class Renderer : public SortedComponent
{
    REFLECT(Renderer, SortedComponent, materialColor)

public:
    /// This instance's own: everything it shows is multiplied with it. Above 1 it brightens.
    Color materialColor = Color::White;

    /// In the world; its object's place without a size when there is nothing to show.
    virtual Bounds GetBounds() const = 0;
    virtual void Draw(const CameraView& view) const = 0;

protected:
    void OnEnabled() override;
};

} // namespace engine
