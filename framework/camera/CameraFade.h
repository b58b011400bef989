#pragma once
#include "camera/CameraFadePauseBehaviour.h"
#include "camera/FadeType.h"
#include "engine/math/Curve.h"

namespace Vel
{

struct MainData;

/// How much of the picture is covered, and how that changes. What has been covered stays so until it is uncovered.
///
/// Unless it is to be complete, a fade begins with what the last one has left, and takes only its part of the time.
class CameraFade
{
public:
    void FadeIn(float newDuration, bool isComplete, CameraFadePauseBehaviour behaviour, const engine::Curve& newCurve);
    void FadeOut(float newDuration, bool isComplete, CameraFadePauseBehaviour behaviour, const engine::Curve& newCurve);
    void StopAt(float finalAlpha);
    /// Once a frame. Returns whether the fade has come to its end in this one.
    bool Advance();

    float Alpha() const { return alpha; }
    bool IsRunning() const;
    CameraFadePauseBehaviour PauseBehaviour() const { return pauseBehaviour; }

    // A game that was saved in the middle of a fade goes on there.
    void SaveData(MainData& mainData) const;
    void LoadData(const MainData& mainData);

private:
    FadeType type = FadeType::fadeIn;
    float alpha = 0;
    float duration = 0;
    float timer = 0; ///< what is left of it
    engine::Curve curve;
    CameraFadePauseBehaviour pauseBehaviour = CameraFadePauseBehaviour::Cancel;
};

} // namespace Vel
