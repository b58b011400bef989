// What lies over the picture
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/scene/Lifecycle.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "persistence/MainData.h"
#include "scripting/ActionListManager.h"

namespace Vel
{

// --- Fades ---

void MainCamera::FadeIn(float newFadeDuration, bool forceCompleteTransition, CameraFadePauseBehaviour pauseBehaviour,
                        const engine::Curve& newFadeCurve)
{
    DropCrossfade();
    BeginFadeIn(newFadeDuration, forceCompleteTransition, pauseBehaviour, newFadeCurve);
}

void MainCamera::BeginFadeIn(float duration, bool isComplete, CameraFadePauseBehaviour pauseBehaviour,
                             const engine::Curve& curve)
{
    if (duration <= 0 || (!isComplete && alpha <= 0))
    {
        StopFadeAt(0);
        ReleaseFadeTexture();
        return;
    }
    if (isComplete) alpha = 1;
    fadeType = FadeType::fadeIn;
    fadeDuration = duration;
    fadeTimer = alpha * duration;
    cameraFadePauseBehaviour = pauseBehaviour;
    fadeCurve = isComplete && !curve.keys.empty() ? curve : engine::Curve::Linear();
}

void MainCamera::FadeOut(float newFadeDuration, bool forceCompleteTransition, CameraFadePauseBehaviour pauseBehaviour,
                         const engine::Curve& newFadeCurve)
{
    DropCrossfade();
    BeginFadeOut(newFadeDuration, forceCompleteTransition, pauseBehaviour, newFadeCurve);
}

void MainCamera::FadeOut(float newFadeDuration, engine::Texture* tempTexture, bool forceCompleteTransition,
                         CameraFadePauseBehaviour pauseBehaviour, const engine::Curve& newFadeCurve)
{
    if (tempTexture) SetFadeTexture(tempTexture);
    FadeOut(newFadeDuration, forceCompleteTransition, pauseBehaviour, newFadeCurve);
}

void MainCamera::BeginFadeOut(float duration, bool isComplete, CameraFadePauseBehaviour pauseBehaviour,
                              const engine::Curve& curve)
{
    if (duration <= 0 || (!isComplete && alpha >= 1)) return StopFadeAt(1);

    constexpr float leastAlpha = 0.01f; // so that its texture counts as in use
    if (isComplete || alpha <= 0) alpha = leastAlpha;
    fadeType = FadeType::fadeOut;
    fadeDuration = duration;
    fadeTimer = isComplete ? duration : (1 - alpha) * duration;
    cameraFadePauseBehaviour = pauseBehaviour;
    fadeCurve = isComplete && !curve.keys.empty() ? curve : engine::Curve::EaseInOut();
}

void MainCamera::StopFadeAt(float finalAlpha)
{
    alpha = finalAlpha;
    fadeDuration = fadeTimer = 0;
}

void MainCamera::SaveMainData(MainData& mainData) const
{
    // Scripts that run aren't saved, and so nobody would uncover the picture any more.
    const ActionListManager* lists = KickStarter::actionListManager();
    const bool isClearing = fadeType == FadeType::fadeIn && fadeTimer > 0;
    const bool isForScript = !isClearing && lists && lists->AreAnyListsRunning();
    mainData.fadeType = static_cast<int>(fadeType);
    mainData.fadeDuration = fadeDuration;
    mainData.fadeTimer = isForScript ? 0 : fadeTimer;
    mainData.fadeAlpha = isForScript ? 0 : alpha;
}

void MainCamera::LoadMainData(const MainData& mainData)
{
    StopCrossfade();
    StopFadeAt(engine::Clamp01(mainData.fadeAlpha));
    if (mainData.fadeTimer <= 0 || mainData.fadeDuration < mainData.fadeTimer) return;

    const float savedAlpha = alpha;
    if (mainData.fadeType == static_cast<int>(FadeType::fadeIn)) FadeIn(mainData.fadeDuration);
    else FadeOut(mainData.fadeDuration);
    fadeTimer = mainData.fadeTimer;
    alpha = savedAlpha;
}

void MainCamera::UpdateCameraFade()
{
    if (fadeTimer <= 0 || overlayFrames > 0) return;

    const bool goesOnWhilePaused = cameraFadePauseBehaviour == CameraFadePauseBehaviour::Continue;
    fadeTimer -= goesOnWhilePaused ? engine::clock.GetRealFrameTime() : engine::clock.GetFrameTime();
    if (fadeTimer <= 0)
    {
        StopFadeAt(fadeType == FadeType::fadeIn ? 0 : 1);
        DropCrossfade();
        return;
    }
    float progress = 1 - fadeTimer / fadeDuration;
    if (!fadeCurve.keys.empty()) progress = fadeCurve.Evaluate(progress * fadeCurve.keys.back().time);
    alpha = engine::Clamp01(fadeType == FadeType::fadeIn ? 1 - progress : progress);
}

/// Where nothing covers the picture any more, a fade's own texture goes, too.
void MainCamera::EndCameraFade()
{
    if (timelineFadeOverride || overlayFrames > 0) return;

    const bool endsInPause = cameraFadePauseBehaviour == CameraFadePauseBehaviour::Cancel;
    if (alpha <= 0)
    {
        if (tempFadeTexture && !isFading()) ReleaseFadeTexture();
    }
    else if (endsInPause && KickStarter::stateHandler()->IsPaused()) FadeIn(0);
}

bool MainCamera::isFading() const
{
    return fadeTimer > 0 && (fadeType == FadeType::fadeOut ? alpha < 1 : alpha > 0);
}

engine::Texture* MainCamera::GetFadeTexture() const
{
    return timelineFadeOverride ? timelineFadeTexture.Get() : ActualFadeTexture();
}

void MainCamera::SetFadeTexture(engine::Texture* texture)
{
    tempFadeTexture = texture;
}

void MainCamera::SetDefaultFadeTexture(engine::Texture* texture)
{
    if (texture) fadeTexture = texture;
}

void MainCamera::ReleaseFadeTexture()
{
    if (tempFadeTexture && tempFadeTexture == overlayTexture) engine::Destroy(overlayTexture);
    tempFadeTexture = nullptr;
}

void MainCamera::SetTimelineFadeOverride(engine::Texture* texture, float weight)
{
    timelineFadeOverride = texture != nullptr;
    timelineFadeTexture = texture;
    timelineFadeWeight = weight;
}

// --- Drawing ---

void MainCamera::DrawCameraFade()
{
    if (timelineFadeOverride)
    {
        if (renderFading) DrawOverScreen(timelineFadeTexture, timelineFadeWeight);
        return;
    }
    const engine::Texture* texture = ActualFadeTexture();
    if (overlayFrames > 0 && renderFading && texture) return DrawOverScreen(texture, 1);
    if (alpha <= 0) return;

    const bool isHidden = cameraFadePauseBehaviour == CameraFadePauseBehaviour::Hide;
    if (isHidden && KickStarter::stateHandler()->IsPaused()) return;

    if (isCrossfading)
    {
        if (crossfadeTexture) DrawOverScreen(crossfadeTexture, alpha);
        else VelDebug::LogWarning("Cannot crossfade as the crossfade texture was not succesfully generated.", this);
    }
    else if (renderFading)
    {
        if (texture) DrawOverScreen(texture, alpha);
        else VelDebug::LogWarning("Cannot fade camera as no fade texture has been assigned.", this);
    }
}

void MainCamera::DrawOverScreen(const engine::Texture* texture, float opacity) const
{
    const engine::Color previousColor = engine::gui.color;
    const int previousDepth = std::exchange(engine::gui.depth, drawDepth);
    engine::gui.color.a = opacity;
    engine::gui.DrawTexture({0, 0, static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height())},
                            texture);
    engine::gui.color = previousColor;
    engine::gui.depth = previousDepth;
}

// --- The last picture ---

void MainCamera::Crossfade(float newTransitionDuration, _Camera* linkedCamera, const engine::Curve& newFadeCurve)
{
    crossfadeRoutine.Stop();
    crossfadeRoutine = StartRoutine(StartCrossfade(newTransitionDuration, linkedCamera, newFadeCurve));
}

engine::Routine MainCamera::StartCrossfade(float duration, engine::Ref<_Camera> linkedCamera, engine::Curve curve)
{
    co_await engine::EndOfFrame();

    DropCrossfade();
    crossfadeTexture = &CaptureScreen();
    ResetMoving();
    SetGameCamera(linkedCamera);
    isCrossfading = true;
    BeginFadeOut(0, true, CameraFadePauseBehaviour::Cancel, {});
    BeginFadeIn(duration, true, CameraFadePauseBehaviour::Cancel, curve);
    if (fadeTimer <= 0) DropCrossfade();
}

void MainCamera::StopCrossfade()
{
    crossfadeRoutine.Stop();
    if (isCrossfading) StopFadeAt(0);
    DropCrossfade();
}

/// The fade itself goes on.
void MainCamera::DropCrossfade()
{
    isCrossfading = false;
    engine::Destroy(crossfadeTexture);
    crossfadeTexture = nullptr;
}

void MainCamera::TakeOverlayScreenshot()
{
    engine::Destroy(overlayTexture);
    overlayTexture = &CaptureScreen();
    overlayTexture->name = "OverlayTexture";
    SetFadeTexture(overlayTexture);
    KickStarter::sceneChanger()->SetTransitionTexture(overlayTexture);
    FadeOut(0);
}

engine::Texture& MainCamera::CaptureScreen()
{
    engine::Texture& texture = engine::Screen::Capture(
        {0, 0, static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height())});
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->linearColorTextures) return texture;

    engine::Picture picture = texture.GetPicture();
    engine::ToLinear(picture);
    texture.SetPicture(std::move(picture));
    return texture;
}

} // namespace Vel
