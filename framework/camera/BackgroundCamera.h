#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Camera;
}

namespace Vel
{

/// Draws the background, and nothing else, below what the main camera draws.
class BackgroundCamera : public engine::Component
{
    REFLECT(BackgroundCamera, engine::Component)

public:
    /// The scene's; none when there is none.
    static BackgroundCamera* Instance();

    engine::Camera* Camera();
    /// Covers the same part of the screen as the main camera.
    void UpdateRect();
    void SetCorrectLayer();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override { OnEnabled(); }
    void OnDisabled() override;

private:
    inline static engine::Ref<BackgroundCamera> instance;
    engine::Ref<engine::Camera> ownCamera;
};

} // namespace Vel
