/*
 * Plays, stops, pauses or bursts a particle system. Each call gets it from ParticleSystem(), which
 * searches the object while none is set and keeps what it finds. If there is none, the call ends
 * after the warning.
 */
#include "effects/ParticleSwitch.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::ParticleSwitch)

namespace Vel
{

engine::ParticleSystem* ParticleSwitch::ParticleSystem()
{
    if (!_particleSystem) _particleSystem = GetComponent<engine::ParticleSystem>();
    // A failed search isn't remembered, so the warning comes with each call until a system is
    // found.
    if (!_particleSystem) VelDebug::LogWarning("No Particle System attached to Particle Switch!", this);
    return _particleSystem;
}

void ParticleSwitch::Switch(bool turnOn)
{
    engine::ParticleSystem* particles = ParticleSystem();
    if (!particles) return;

    // It waits for this switch, not for the scene's start.
    particles->playOnStart = false;
    if (turnOn) particles->Play();
    else particles->Stop();
}

void ParticleSwitch::Pause()
{
    if (engine::ParticleSystem* particles = ParticleSystem()) particles->Pause();
}

void ParticleSwitch::Interact()
{
    if (engine::ParticleSystem* particles = ParticleSystem()) particles->Emit(particles->maxParticles);
}

} // namespace Vel
