#pragma once
#include "engine/graphics/Renderer.h"

namespace engine
{

class Sprite;

/// Many small sprites that fly up from its object, or wherever gravity takes them, and vanish: sparks, snow, smoke.
class ParticleSystem : public Renderer
{
    REFLECT(ParticleSystem, Renderer, sprite, maxParticles, rate, lifetime, speed, spread, gravity, width, startSize,
            endSize, startColor, endColor, playOnStart)

public:
    Ref<Sprite> sprite;
    int maxParticles = 100;
    float rate = 10;    ///< new ones in a second
    float lifetime = 2; ///< seconds of each
    float speed = 1;    ///< units in a second, at the start
    float spread = 30;  ///< degrees to either side of upwards
    float gravity = 0;  ///< units in a second, gained in each second; negative ones rise
    float width = 0;    ///< of the line along which they begin
    float startSize = 1;
    float endSize = 1;
    Color startColor = Color::White;
    Color endColor = {1, 1, 1, 0};
    bool playOnStart = true;

    void Play();
    /// No new ones; those that are there live on.
    void Stop();
    void Clear() { particles.clear(); }
    void Pause();
    bool IsPlaying() const { return state == State::Playing; }
    bool IsPaused() const { return state == State::Paused; }
    /// At once, as far as there is room.
    void Emit(int count);

    /// Seconds since it began to play.
    float GetTime() const { return time; }
    /// Shows it as it is then.
    void SetTime(float seconds);
    int GetParticleCount() const { return static_cast<int>(particles.size()); }

    Bounds GetBounds() const override;
    void Draw(const CameraView& view) const override;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    enum class State
    {
        Stopped,
        Paused,
        Playing
    };

    struct Particle
    {
        Vector3 position; ///< in the world
        Vector3 velocity;
        float age = 0;
    };

    State state = State::Stopped;
    float time = 0;
    float due = 0; ///< parts of the next one
    std::vector<Particle> particles;

    void Simulate(float seconds);
};

} // namespace engine
