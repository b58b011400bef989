#pragma once
#include "engine/math/Vector2.h"

namespace engine
{
class Renderer;
struct Vector3;
} // namespace engine

namespace Vel
{

class _Camera;

/// Keeps the view of an orthographic game camera within a background.
class BackgroundConstraint
{
public:
    /// Works out where the camera may be on each axis that is limited; the others are none. When the view is larger
    /// than the background, the camera stays in its middle, or zooms in.
    void Update(_Camera& camera, const engine::Renderer& background, bool zoomsIn, engine::Vector2* horizontal,
                engine::Vector2* vertical);

    /// What runs across the screen, and what runs up: z in a scene that is seen from above.
    static engine::Vector2 GetAxes(const engine::Vector3& place);

private:
    // So that the camera zooms out again when the screen's shape allows it
    float sizeBeforeZoom = 0;
    float zoomedSize = 0;
};

} // namespace Vel
