#pragma once
#include "camera/CameraShakeEffect.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include <cstdint>

namespace engine
{
class Transform;
}

namespace Vel
{

/// Trembles the view, less and less, and leaves it where it was.
class CameraShake
{
public:
    /// Without a curve it calms down evenly.
    void Start(float newIntensity, float newDuration, CameraShakeEffect newEffect, const engine::Curve& newCurve);
    void Stop();
    /// A sequence says it anew in each frame.
    void SetByTimeline(float newIntensity);

    /// Once a frame, when the view is in its place. While it is held, the last pose stays.
    void Update(engine::Transform& view, bool isHeld);

    float Intensity() const { return intensity; } ///< above 0 while it shakes
    float Duration() const { return duration; }
    CameraShakeEffect Effect() const { return effect; }

private:
    double startTime = 0;
    float duration = 0;
    float startIntensity = 0;
    float intensity = 0;
    CameraShakeEffect effect = CameraShakeEffect::Translate;
    engine::Curve curve;

    // What is added to the view
    engine::Vector3 offset;
    engine::Vector3 turn;

    engine::Vector3 positionBefore;
    engine::Vector3 anglesBefore;
    std::uint64_t shakenStamp = 0; ///< of the transform, as shaking has left it

    void Undo(engine::Transform& view);
    void Advance();
};

} // namespace Vel
