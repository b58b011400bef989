/*
 * Shakes a view by adding a random offset and turn to it. Update first takes the last shake off,
 * then lets Advance draw a new one and lower the intensity, and finally notes the unshaken pose
 * and the transform's stamp. Starting or stopping changes only the shake's own values; the view
 * itself changes in Update.
 */
#include "camera/CameraShake.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/scene/Transform.h"
#include "scripting/AdvGame.h"
#include "scripting/MoveMethod.h"

namespace Vel
{

void CameraShake::Start(float newIntensity, float newDuration, CameraShakeEffect newEffect,
                        const engine::Curve& newCurve)
{
    offset = turn = {};
    intensity = startIntensity = newIntensity;
    duration = newDuration;
    effect = newEffect;
    curve = newCurve;
    startTime = engine::clock.GetTime();
}

void CameraShake::Stop()
{
    intensity = 0;
    offset = turn = {};
}

void CameraShake::SetByTimeline(float newIntensity)
{
    curve = {};
    // Advance uses this intensity once and then replaces it with one worked out from Start's
    // values, so it has to be set before each Update.
    intensity = std::max(newIntensity, 0.0f);
    if (intensity > 0) effect = CameraShakeEffect::TranslateAndRotate;
}

void CameraShake::Update(engine::Transform& view, bool isHeld)
{
    Undo(view);
    if (!isHeld) Advance();
    if (offset == engine::Vector3::Zero && turn == engine::Vector3::Zero) return;

    positionBefore = view.GetPosition();
    anglesBefore = view.GetLocalEuler();
    view.SetPosition(positionBefore + offset);
    view.SetLocalEuler(anglesBefore + turn);
    shakenStamp = view.GetStamp();
}

/// Where no game camera gives the place anew in each frame.
void CameraShake::Undo(engine::Transform& view)
{
    // A different stamp means that something else has placed the view since, and putting the old
    // pose back would undo that.
    if (shakenStamp != 0 && shakenStamp == view.GetStamp())
    {
        view.SetPosition(positionBefore);
        view.SetLocalEuler(anglesBefore);
    }
    shakenStamp = 0;
}

void CameraShake::Advance()
{
    offset = turn = {};
    if (intensity <= 0) return;

    const auto randomVector = [](float reach)
    {
        const auto part = [reach] { return engine::random.Range(-reach, reach); };
        const float x = part(), y = part();
        return engine::Vector3(x, y, part());
    };
    if (effect != CameraShakeEffect::Rotate)
    {
        engine::Vector3 point;
        // Points outside the unit ball are drawn again, so no direction is favoured and the offset
        // reaches at most half the intensity.
        do
            point = randomVector(1);
        while (point.LengthSquared() > 1);
        offset = point * (intensity * 0.5f);
    }
    if (effect != CameraShakeEffect::Translate) turn = randomVector(intensity) * 0.2f;

    constexpr float leastIntensity = 0.001f;
    const float progress = AdvGame::Interpolate(startTime, duration, MoveMethod::Linear);
    const float strength = curve.keys.empty() ? 1 - engine::Clamp01(progress) : curve.Evaluate(progress);
    // Kept above 0 until the time is over: a curve that touches 0 midway would otherwise end the
    // shake, as Advance returns early at 0.
    intensity = progress >= 1 ? 0 : std::max(startIntensity * strength, leastIntensity);
}

} // namespace Vel
