#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Layers.h"
#include "templates/MousePositionReader.h"

namespace engine
{
class Collider;
}

namespace Vel
{

/// Its object is the cursor, and lies on what it points at. An example of a cursor of one's own.
class WorldSpaceCursorExample : public MousePositionReader
{
    REFLECT(WorldSpaceCursorExample, MousePositionReader, collisionLayer, minDistance, maxDistance, useVelCursor)

public:
    engine::LayerMask collisionLayer = 0; ///< what it can lie on
    float minDistance = 1;                ///< from the camera
    float maxDistance = 30;
    bool useVelCursor = false; ///< it follows the framework's cursor, rather than to be it

    /// Moves the object there, and returns where that is on the screen.
    engine::Vector2 CustomMousePosition(bool cursorIsLocked);

protected:
    void OnStarted() override;
    void OnFrame() override;
    engine::Vector2 ReadMousePosition(bool isLocked) override { return CustomMousePosition(isLocked); }

private:
    engine::Ref<engine::Collider> ownCollider;
};

} // namespace Vel
