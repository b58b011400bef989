#include "persistence/remember/RememberParticleSystem.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ParticleSystemData)
REGISTER_TYPE(Vel::RememberParticleSystem)

namespace Vel
{

bool RememberParticleSystem::Fill(ParticleSystemData& data)
{
    const auto* particles = GetComponent<engine::ParticleSystem>();
    if (!particles) return true;

    // What has just been lit begins with the next frame.
    const bool isBeginning = particles->playOnStart && particles->IsActiveAndEnabled() && !particles->HasStarted();
    data.isPaused = particles->IsPaused();
    data.isPlaying = particles->IsPlaying() || isBeginning;
    data.currentTime = particles->GetTime();
    return true;
}

void RememberParticleSystem::Apply(const ParticleSystemData& data)
{
    auto* particles = GetComponent<engine::ParticleSystem>();
    if (!particles) return;

    if (data.isPlaying || data.isPaused) particles->Play();
    else particles->Stop();
    particles->SetTime(data.currentTime);
    if (data.isPaused) particles->Pause();
    else if (!data.isPlaying) particles->Clear();

    // One that is yet to start goes by the record. One that waits to be enabled still begins then.
    if (particles->IsActiveAndEnabled()) particles->playOnStart = false;
}

} // namespace Vel
