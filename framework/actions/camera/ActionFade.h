/*
 * Holds the settings of a screen fade and the little logic that skipping needs. The time and the
 * texture can come from parameters, which AssignValues resolves before Run uses them. Skip makes
 * the same fade in 0 seconds, so the screen ends up covered or uncovered as it would have been.
 */
#pragma once
#include "camera/CameraFadePauseBehaviour.h"
#include "camera/FadeType.h"
#include "engine/math/Curve.h"
#include "scripting/Action.h"

namespace engine
{
class Texture;
}

namespace Vel
{

/// Covers the screen, or uncovers it.
class ActionFade : public Action
{
    REFLECT(ActionFade, Action, fadeType, isInstant, fadeSpeed, fadeSpeedParameterID, setTexture, tempTexture,
            tempTextureParameterID, forceCompleteTransition, cameraFadePauseBehaviour, fadeCurve)
    STEP(Camera, "Fade",
         "Fades the camera in or out. The fade speed can be adjusted, as can the overlay texture – this is black by "
         "default.")

public:
    FadeType fadeType = FadeType::fadeIn;
    // Overrules fadeSpeed: the fade takes 0 seconds and Run does not wait.
    bool isInstant = false;
    float fadeSpeed = 0.5f; ///< seconds
    int fadeSpeedParameterID = -1;
    bool setTexture = false;
    // Counts only for a fade out with setTexture on; without that flag a null texture is passed.
    engine::Ref<engine::Texture> tempTexture; ///< for this fade alone
    int tempTextureParameterID = -1;
    bool forceCompleteTransition = true; ///< rather than from what the last fade has left
    CameraFadePauseBehaviour cameraFadePauseBehaviour = CameraFadePauseBehaviour::Cancel;
    engine::Curve fadeCurve = engine::Curve::Linear();

    static std::shared_ptr<ActionFade> CreateNew(FadeType fadeType, float transitionTime = 1,
                                                 bool waitUntilFinish = true);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override { Fade(0); }
    // With a fadeSpeed of 2 this is 2 for a step that waits, but 0 for one that is instant or does
    // not wait.
    float SkippedTime() const override { return willWait && !isInstant ? fadeSpeed : 0; }

private:
    void Fade(float seconds) const;
};

} // namespace Vel
