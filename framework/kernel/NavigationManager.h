#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{

class NavigationEngine;
class NavigationMesh;

/// Keeps the scene's way of finding paths, as the scene's settings choose it. Lies on the scene's engine object.
class NavigationManager : public engine::Component
{
    REFLECT(NavigationManager, engine::Component)

public:
    engine::Ref<NavigationEngine> navigationEngine;

    /// At every start of the scene.
    void OnAwake(NavigationMesh* defaultNavMesh);
    /// Takes up another method of the scene's settings.
    void ResetEngine();
    bool Is2D() const;

protected:
    void OnDestroyed() override;

private:
    void SetEngine(NavigationEngine* newEngine);
};

} // namespace Vel
