#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class ParticleSystem;
}

namespace Vel
{

/// Turns a particle system on and off.
class ParticleSwitch : public engine::Component
{
    REFLECT(ParticleSwitch, engine::Component, enableOnStart, _particleSystem)
    REFLECT_OPERATIONS(TurnOn, TurnOff, Pause, Interact)

public:
    bool enableOnStart = false;
    engine::Ref<engine::ParticleSystem> _particleSystem; ///< the one on this object when none is set

    void TurnOn() { Switch(true); }
    void TurnOff() { Switch(false); }
    void Switch(bool turnOn);
    void Pause();
    /// As many particles as there can be, at once.
    void Interact();

    /// None, after a warning, when there is none.
    engine::ParticleSystem* ParticleSystem();

protected:
    void OnCreated() override { Switch(enableOnStart); }
};

} // namespace Vel
