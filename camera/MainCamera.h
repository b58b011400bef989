#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{

class _Camera;

/// The one camera that draws the scene, as the game camera that it is attached to sees it.
class MainCamera : public engine::Component
{
    REFLECT(MainCamera, engine::Component)

public:
    _Camera* attachedCamera() const { return _attachedCamera; }

    /// Covers the whole picture for so many frames.
    void ForceOverlayForFrames(int frames) { overlayFrames = frames; }

    /// Its lines in the status window.
    void DrawStatus() {}

private:
    engine::Ref<_Camera> _attachedCamera;
    int overlayFrames = 0;
};

} // namespace Vel
