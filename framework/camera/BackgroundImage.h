#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

namespace engine
{
class Texture;
}

namespace Vel
{

/// The picture behind the scene that belongs to a `GameCamera25D`.
class BackgroundImage : public engine::Component
{
    REFLECT(BackgroundImage, engine::Component, backgroundTexture)

public:
    engine::Ref<engine::Texture> backgroundTexture;

    void TurnOn();
    void TurnOff();
    void SetImage(engine::Texture* texture);
    void SetBackgroundTexture(engine::Texture* texture) { SetImage(texture); }
    /// Without a curve it calms down evenly.
    void Shake(float newShakeIntensity, float duration, const engine::Curve& newShakeCurve = {});

protected:
    void OnEnabled() override;
    void OnStarted() override { OnEnabled(); }
    void OnDisabled() override;

private:
    double startTime = 0;
    float shakeDuration = 0;
    float startShakeIntensity = 0;
    float shakeIntensity = 0;
    engine::Curve shakeCurve;
    engine::RoutineRun shakeRoutine;

    void SetLayer(const std::string& layerName);
    static void SetBackgroundCameraFarClipPlane(float value);
    engine::Routine UpdateShake();
};

} // namespace Vel
