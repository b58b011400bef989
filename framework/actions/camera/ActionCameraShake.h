/*
 * Holds the settings of a camera shake: its strength, length, curve and kind. Strength and length
 * can each come from a parameter, so AssignValues has to settle them before Run reads them.
 */
#pragma once
#include "camera/CameraShakeEffect.h"
#include "engine/math/Curve.h"
#include "scripting/Action.h"

namespace Vel
{

/// Shakes what the player sees.
class ActionCameraShake : public Action
{
    REFLECT(ActionCameraShake, Action, shakeIntensity, shakeIntensityParameterID, duration, durationParameterID,
            intensityCurve, cameraShakeEffect)
    STEP(Camera, "Shake",
         "Causes the camera to shake, giving an earthquake screen effect. The method of shaking, i.e. moving or "
         "rotating, depends on the type of camera the Main Camera is linked to.")

public:
    int shakeIntensity = 0;
    int shakeIntensityParameterID = -1;
    float duration = 1; ///< seconds
    int durationParameterID = -1;
    // Falls evenly from 1 at the start to 0 at the end, so that the shake dies away by default.
    engine::Curve intensityCurve{{{0, 1, 0, -1}, {1, 0, -1, 0}}};
    CameraShakeEffect cameraShakeEffect = CameraShakeEffect::TranslateAndRotate;

    static std::shared_ptr<ActionCameraShake> CreateNew(int intensity, float duration = 1, bool waitUntilFinish = true);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    // Equals the wait that Run asks for when it starts a shake: with a duration of 3, that is 3 if
    // willWait is set and 0 if not.
    float SkippedTime() const override { return willWait ? duration : 0; }

private:
    void Shake(float intensity, float seconds) const;
};

} // namespace Vel
