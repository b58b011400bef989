// What lies over the picture
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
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

namespace Vel
{

// --- Fades ---

void MainCamera::FadeIn(float newFadeDuration, bool forceCompleteTransition, CameraFadePauseBehaviour pauseBehaviour,
                        const engine::Curve& newFadeCurve)
{
    // The crossfade picture must go first, or DrawCameraFade would go on drawing it in place of
    // the fade texture.
    DropCrossfade();
    fade.FadeIn(newFadeDuration, forceCompleteTransition, pauseBehaviour, newFadeCurve);
    // If the fade is already over on return, its temporary texture is released here and not at the
    // next update.
    if (fade.Alpha() <= 0) ReleaseFadeTexture();
}

void MainCamera::FadeOut(float newFadeDuration, bool forceCompleteTransition, CameraFadePauseBehaviour pauseBehaviour,
                         const engine::Curve& newFadeCurve)
{
    DropCrossfade();
    fade.FadeOut(newFadeDuration, forceCompleteTransition, pauseBehaviour, newFadeCurve);
}

void MainCamera::FadeOut(float newFadeDuration, engine::Texture* tempTexture, bool forceCompleteTransition,
                         CameraFadePauseBehaviour pauseBehaviour, const engine::Curve& newFadeCurve)
{
    // Null keeps the texture that is set now, whether temporary or default.
    if (tempTexture) SetFadeTexture(tempTexture);
    FadeOut(newFadeDuration, forceCompleteTransition, pauseBehaviour, newFadeCurve);
}

void MainCamera::LoadMainData(const MainData& mainData)
{
    // Must come before the loading: stopping a running crossfade sets the fade to 0, which would
    // wipe out the loaded state.
    StopCrossfade();
    fade.LoadData(mainData);
}

void MainCamera::UpdateCameraFade()
{
    // A forced overlay draws the current fade texture. Going on to EndCameraFade could release
    // that texture while it still covers the picture.
    if (overlayFrames > 0) return;

    if (fade.Advance()) DropCrossfade();
    EndCameraFade();
}

/// Where nothing covers the picture any more, a fade's own texture goes, too.
void MainCamera::EndCameraFade()
{
    if (timelineFadeOverride) return;

    // With Cancel, a pause clears whatever still covers the picture, through a fade-in of no
    // length.
    const bool endsInPause = fade.PauseBehaviour() == CameraFadePauseBehaviour::Cancel;
    if (fade.Alpha() <= 0)
    {
        // An alpha of 0 isn't enough: a fade-out that has just begun also stands at 0 and still
        // needs its texture.
        if (tempFadeTexture && !isFading()) ReleaseFadeTexture();
    }
    else if (endsInPause && KickStarter::stateHandler()->IsPaused()) FadeIn(0);
}

bool MainCamera::isFading() const
{
    return fade.IsRunning();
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
    // Only the captured overlay is destroyed. Other temporary textures were handed in from
    // outside, so just the reference is dropped.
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
    // The forced overlay ignores the fade's alpha and pause behaviour. Without a texture, drawing
    // falls through to the ordinary fade.
    if (overlayFrames > 0 && renderFading && texture) return DrawOverScreen(texture, 1);
    if (fade.Alpha() <= 0) return;

    const bool isHidden = fade.PauseBehaviour() == CameraFadePauseBehaviour::Hide;
    if (isHidden && KickStarter::stateHandler()->IsPaused()) return;

    if (isCrossfading)
    {
        // A crossfade is drawn even when renderFading is off.
        if (crossfadeTexture) DrawOverScreen(crossfadeTexture, fade.Alpha());
        else VelDebug::LogWarning("Cannot crossfade as the crossfade texture was not succesfully generated.", this);
    }
    else if (renderFading)
    {
        if (texture) DrawOverScreen(texture, fade.Alpha());
        else if (static engine::Ref<MainCamera> told; told != this)
        {
            told = this;
            VelDebug::LogWarning("Cannot fade camera as no fade texture has been assigned.", this);
        }
    }
}

void MainCamera::DrawOverScreen(const engine::Texture* texture, float opacity) const
{
    // Colour and depth are shared by the whole GUI, so both are put back for whatever is drawn
    // next. Only the alpha is replaced; the current tint stays.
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
    // Stops a crossfade that still waits for the end of its frame, so that two don't capture and
    // switch cameras one after the other.
    crossfadeRoutine.Stop();
    crossfadeRoutine = StartRoutine(StartCrossfade(newTransitionDuration, linkedCamera, newFadeCurve));
}

// The parameters are held by value because the body resumes after the caller has returned, when
// references to its arguments could dangle.
engine::Routine MainCamera::StartCrossfade(float duration, engine::Ref<_Camera> linkedCamera, engine::Curve curve)
{
    co_await engine::EndOfFrame();

    // The old picture is destroyed before its pointer is overwritten, and the new one is captured
    // before SetGameCamera changes the view, so it shows what the player saw last.
    DropCrossfade();
    crossfadeTexture = &CaptureScreen();
    ResetMoving();
    SetGameCamera(linkedCamera);
    isCrossfading = true;
    fade.FadeIn(duration, true, CameraFadePauseBehaviour::Cancel, curve);
    // A fade that is over at once, as with no duration, leaves no picture behind.
    if (!isFading()) DropCrossfade();
}

void MainCamera::StopCrossfade()
{
    crossfadeRoutine.Stop();
    // Only a crossfade is cut short; an ordinary fade in progress keeps its alpha.
    if (isCrossfading) fade.StopAt(0);
    DropCrossfade();
}

/// The fade itself goes on.
void MainCamera::DropCrossfade()
{
    // If the fade still has some alpha, DrawCameraFade draws the ordinary fade texture from now
    // on.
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
    // Covers the picture at once. The texture is set before this, so the fade has the screenshot
    // to draw.
    FadeOut(0);
}

// The texture passes to the caller, which has to destroy it.
engine::Texture& MainCamera::CaptureScreen()
{
    engine::Texture& texture = engine::Screen::Capture(
        {0, 0, static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height())});
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->linearColorTextures) return texture;

    // The pixels are converted in a copy, which then has to be written back to the texture.
    engine::Picture picture = texture.GetPicture();
    engine::ToLinear(picture);
    texture.SetPicture(std::move(picture));
    return texture;
}

} // namespace Vel
