#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class Renderer;
}

namespace Vel
{

class _Camera;

/// Shows its object only to some game cameras.
class LimitVisibility : public engine::Component
{
    REFLECT(LimitVisibility, engine::Component, limitToCamera, limitToCameras, affectChildren, negateEffect,
            isLockedOff)

public:
    engine::Ref<_Camera> limitToCamera; ///< of older data; joins the list
    std::vector<engine::Ref<_Camera>> limitToCameras;
    bool affectChildren = false; ///< those that are active
    bool negateEffect = false;   ///< shows it to all others

    /// Hidden from every camera.
    bool IsLockedOff() const { return isLockedOff; }
    /// Once unlocked, it waits for the next switch of cameras.
    void SetIsLockedOff(bool value);
    void SetVisibility(bool state);
    /// Goes by the camera that is there, rather than wait.
    void LookAgain();
    void Upgrade();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    bool isLockedOff = false;
    std::vector<engine::Ref<engine::Renderer>> renderers;
    engine::RoutineRun delayedChange;

    bool IsListed(const _Camera* camera) const;
    void OnSwitchCamera(_Camera* fromCamera, _Camera* toCamera, float transitionTime);
    engine::Routine SetVisibilityLater(bool state, float delay);
};

} // namespace Vel
