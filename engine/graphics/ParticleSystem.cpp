/*
 * Spawns, moves, ages and draws a cloud of particles that live in world space. OnFrame hands the
 * frame time to Simulate, which first moves the old ones and removes the expired, then, while
 * playing, saves up fractions of new ones in `due` and passes whole ones to Emit. A stopped system
 * still simulates, so its particles die out, whereas a paused one stands still. SetTime builds a
 * moment anew by running the same simulation in short steps.
 */
#include "engine/graphics/ParticleSystem.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::ParticleSystem)

namespace engine
{

void ParticleSystem::OnStarted()
{
    if (playOnStart) Play();
}

void ParticleSystem::Play()
{
    // After a pause both go on from where they were.
    if (state == State::Stopped) time = due = 0;
    state = State::Playing;
}

void ParticleSystem::Stop()
{
    state = State::Stopped;
}

void ParticleSystem::Pause()
{
    if (state == State::Playing) state = State::Paused;
}

void ParticleSystem::SetTime(float seconds)
{
    particles.clear();
    due = 0;
    // Simulate emits nothing unless the state is Playing, so that state is borrowed for the replay
    // and put back at the end.
    const State previousState = std::exchange(state, State::Playing);
    // What is older than a lifetime has left nothing behind.
    const float shown = std::max(0.0f, std::min(lifetime, seconds));
    // A lifetime of 2 at time 10 replays 2 seconds in 60 steps; 100 seconds would need 3000, so
    // they get 1000 steps of 0.1 instead.
    constexpr float usualStep = 1.0f / 30, mostSteps = 1000;
    const int steps = static_cast<int>(std::ceil(std::min(shown / usualStep, mostSteps)));
    for (int i = 0; i < steps; i++)
        Simulate(shown / static_cast<float>(steps));
    time = seconds;
    state = previousState;
}

void ParticleSystem::Emit(int count)
{
    const Transform& transform = GetTransform();
    const float scale = transform.GetWorldScale().x;
    for (int i = 0; i < count && GetParticleCount() < maxParticles; i++)
    {
        const float angle = random.Range(-spread, spread), side = random.Range(-width, width) / 2;
        const Quaternion turn = transform.GetRotation() * Quaternion::AngleAxis(angle, Vector3::Forward);
        // The direction is only turned, not scaled, so the speed takes the scale here.
        particles.push_back({transform.ToWorld({side, 0, 0}), turn * Vector3::Up * (speed * scale)});
    }
}

void ParticleSystem::OnFrame()
{
    if (state != State::Paused) Simulate(clock.GetFrameTime());
}

void ParticleSystem::Simulate(float seconds)
{
    for (Particle& particle : particles)
    {
        particle.age += seconds;
        particle.velocity.y -= gravity * seconds;
        particle.position += particle.velocity * seconds;
    }
    // Expired ones go before new ones come, which makes room under maxParticles.
    std::erase_if(particles, [this](const Particle& particle) { return particle.age >= lifetime; });
    if (state != State::Playing) return;

    time += seconds;
    // At a rate of 10 and 60 frames a second, each frame adds a sixth, so about every sixth frame
    // emits one. The cap bounds what one long frame can ask for.
    due = std::min(due + rate * seconds, static_cast<float>(std::max(maxParticles, 0)));
    const int count = TruncateToInt(due);
    due -= static_cast<float>(count);
    Emit(count);
}

Bounds ParticleSystem::GetBounds() const
{
    Bounds bounds{GetTransform().GetPosition(), {}};
    for (const Particle& particle : particles)
        bounds.Encapsulate(particle.position);
    return bounds;
}

void ParticleSystem::Draw(const CameraView& view) const
{
    if (!sprite || !sprite->texture) return;

    const Rect place = sprite->GetPlace();
    const float scale = GetTransform().GetWorldScale().x;
    const Quaternion facing = view.HasDepth() ? view.GetCamera().GetTransform().GetRotation() : Quaternion::Identity;
    const Vector3 right = facing * Vector3::Right, up = facing * Vector3::Up;
    for (const Particle& particle : particles)
    {
        const float part = particle.age / lifetime, size = Lerp(startSize, endSize, part) * scale;
        const auto corner = [&](float x, float y) { return particle.position + (right * x + up * y) * size; };
        view.DrawQuad(*sprite->texture,
                      {corner(place.XMin(), place.YMin()), corner(place.XMax(), place.YMin()),
                       corner(place.XMax(), place.YMax()), corner(place.XMin(), place.YMax())},
                      sprite->GetTexturePart(), Lerp(startColor, endColor, part) * GetMaterial().color);
    }
}

} // namespace engine
