/*
 * Covers and uncovers the picture over time, with alpha running from 0 for clear to 1 for covered.
 * Starting a fade sets its type, duration, curve and remaining time; Advance then counts that time
 * down frame by frame and derives alpha from it. StopAt ends a fade at a fixed value, and loading
 * rebuilds one from the saved numbers.
 */
#include "camera/CameraFade.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "kernel/KickStarter.h"
#include "persistence/MainData.h"
#include "scripting/ActionListManager.h"

namespace Vel
{

void CameraFade::FadeIn(float newDuration, bool isComplete, CameraFadePauseBehaviour behaviour,
                        const engine::Curve& newCurve)
{
    if (newDuration <= 0 || (!isComplete && alpha <= 0)) return StopAt(0);

    if (isComplete) alpha = 1;
    type = FadeType::fadeIn;
    duration = newDuration;
    // A fade from what is left takes only its share: with alpha 0.4 and 2 seconds, 0.8 remain, so
    // Advance begins at progress 0.6 and alpha goes on from 0.4.
    timer = alpha * newDuration;
    pauseBehaviour = behaviour;
    curve = isComplete && !newCurve.keys.empty() ? newCurve : engine::Curve::Linear();
}

void CameraFade::FadeOut(float newDuration, bool isComplete, CameraFadePauseBehaviour behaviour,
                         const engine::Curve& newCurve)
{
    if (newDuration <= 0 || (!isComplete && alpha >= 1)) return StopAt(1);

    constexpr float leastAlpha = 0.01f; // so that its texture counts as in use
    if (isComplete || alpha <= 0) alpha = leastAlpha;
    type = FadeType::fadeOut;
    duration = newDuration;
    timer = isComplete ? newDuration : (1 - alpha) * newDuration;
    pauseBehaviour = behaviour;
    curve = isComplete && !newCurve.keys.empty() ? newCurve : engine::Curve::EaseInOut();
}

void CameraFade::StopAt(float finalAlpha)
{
    alpha = finalAlpha;
    duration = timer = 0;
}

bool CameraFade::Advance()
{
    if (timer <= 0) return false;

    const bool goesOnWhilePaused = pauseBehaviour == CameraFadePauseBehaviour::Continue;
    timer -= goesOnWhilePaused ? engine::clock.GetRealFrameTime() : engine::clock.GetFrameTime();
    if (timer <= 0)
    {
        StopAt(type == FadeType::fadeIn ? 0 : 1);
        return true;
    }
    float progress = 1 - timer / duration;
    // The last key's time stands for the end, so a curve with keys from 0 to 2 is read at 1 when
    // half the time is gone.
    if (!curve.keys.empty()) progress = curve.Evaluate(progress * curve.keys.back().time);
    alpha = engine::Clamp01(type == FadeType::fadeIn ? 1 - progress : progress);
    return false;
}

bool CameraFade::IsRunning() const
{
    return timer > 0 && (type == FadeType::fadeOut ? alpha < 1 : alpha > 0);
}

// --- Saving ---

void CameraFade::SaveData(MainData& mainData) const
{
    // Scripts that run aren't saved, and so nobody would uncover the picture any more.
    const ActionListManager* lists = KickStarter::actionListManager();
    // A fade-in that still runs clears the picture by itself, so it is saved even while scripts
    // run.
    const bool isClearing = type == FadeType::fadeIn && timer > 0;
    const bool isForScript = !isClearing && lists && lists->AreAnyListsRunning();
    mainData.fadeType = static_cast<int>(type);
    mainData.fadeDuration = duration;
    mainData.fadeTimer = isForScript ? 0 : timer;
    mainData.fadeAlpha = isForScript ? 0 : alpha;
}

void CameraFade::LoadData(const MainData& mainData)
{
    StopAt(engine::Clamp01(mainData.fadeAlpha));
    if (mainData.fadeTimer <= 0 || mainData.fadeDuration < mainData.fadeTimer) return;

    // Starting anew as complete sets alpha to 1 or 0.01 and the timer to its full length, so both
    // are put back afterwards.
    const float savedAlpha = alpha;
    const bool isFadeIn = mainData.fadeType == static_cast<int>(FadeType::fadeIn);
    if (isFadeIn) FadeIn(mainData.fadeDuration, true, CameraFadePauseBehaviour::Cancel, {});
    else FadeOut(mainData.fadeDuration, true, CameraFadePauseBehaviour::Cancel, {});
    timer = mainData.fadeTimer;
    alpha = savedAlpha;
}

} // namespace Vel
