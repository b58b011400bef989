#pragma once
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"

namespace Vel
{

/// A component that tells the framework where the cursor is, in the mouse's place. It ends with the component.
class MousePositionReader : public engine::Component
{
    REFLECT(MousePositionReader, engine::Component)

protected:
    /// In pixels from the lower left.
    virtual engine::Vector2 ReadMousePosition(bool isLocked) = 0;

    void InstallReader();
    void OnDestroyed() override;

private:
    struct Reader
    {
        engine::Ref<MousePositionReader> component;

        engine::Vector2 operator()(bool isLocked) const { return component->ReadMousePosition(isLocked); }
    };
};

} // namespace Vel
