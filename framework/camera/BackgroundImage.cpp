/*
 * Shows a still picture or a film on the canvas shared by all background images, and can shake
 * that canvas. TurnOn puts up the still texture at once; for a film, a routine then prepares the
 * player and swaps in its texture when frames are ready. TurnOff undoes this, but takes away only
 * its own texture. PrepareVideo has to run first, as it does on creation, because PlayVideo gives
 * up without a player.
 */
#include "camera/BackgroundImage.h"
#include "camera/BackgroundCamera.h"
#include "camera/BackgroundImageUI.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"
#include "scripting/MoveMethod.h"

REGISTER_TYPE(Vel::BackgroundImage)

namespace Vel
{

void BackgroundImage::OnEnabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);
}

void BackgroundImage::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(this);
}

void BackgroundImage::SetImage(engine::Texture* texture)
{
    // Only stored here; the canvas shows it from the next TurnOn.
    backgroundTexture = texture;
}

void BackgroundImage::TurnOn()
{
    SetLayer(KickStarter::settingsManager()->backgroundImageLayer);
    // Leaves room for the canvas, which BackgroundImageUI places at a distance of 0.015: the near
    // plane ends up at 0.01 or less, the far plane at 0.02.
    SetBackgroundCameraFarClipPlane(0.02f);
    BackgroundImageUI::Instance().SetTexture(backgroundTexture);
    if (!IsVideo()) return;

    if (const StateHandler* stateHandler = KickStarter::stateHandler())
    {
        // The canvas is shared, so the films of all registered images are stopped, this one's
        // included, before a new one starts.
        for (BackgroundImage* image : stateHandler->BackgroundImages())
            image->CancelVideoPlayback();
    }
    videoRoutine.Stop();
    videoRoutine = StartRoutine(PlayVideo());
}

void BackgroundImage::TurnOff()
{
    SetLayer(KickStarter::settingsManager()->deactivatedLayer);
    if (IsVideo() && videoPlayer && videoPlayer->IsPrepared())
    {
        // The texture is fetched before the player is stopped. Naming it leaves alone a picture
        // that another image has put up since.
        BackgroundImageUI::Instance().ClearTexture(videoPlayer->GetTexture());
        CancelVideoPlayback();
        return;
    }
    CancelVideoPlayback();
    if (backgroundTexture) BackgroundImageUI::Instance().ClearTexture(backgroundTexture);
}

// --- Films ---

void BackgroundImage::PrepareVideo()
{
    if (!IsVideo()) return;

    if (!videoPlayer) videoPlayer = GetComponent<engine::VideoPlayer>();
    if (!videoPlayer)
    {
        videoPlayer = &Owner().AddComponent<engine::VideoPlayer>();
        // Only a player added here is made to loop; one that was already there keeps its own
        // setting.
        videoPlayer->loop = true;
    }
    videoPlayer->playOnStart = false;
    videoPlayer->target = engine::VideoTarget::Texture;
    videoPlayer->SetClip(backgroundVideo);
}

engine::Routine BackgroundImage::PlayVideo()
{
    co_await engine::EndOfFrame();
    // The player is tested again after each wait, as it may have gone in the meantime.
    if (!videoPlayer) co_return;

    videoPlayer->Prepare();
    while (videoPlayer && !videoPlayer->IsPrepared())
        co_await engine::EndOfFrame();
    if (!videoPlayer) co_return;

    videoPlayer->Play();
    co_await engine::EndOfFrame();
    if (videoPlayer) BackgroundImageUI::Instance().SetTexture(videoPlayer->GetTexture());
}

void BackgroundImage::CancelVideoPlayback()
{
    // The routine goes first; otherwise one still waiting could start the player again after the
    // stop.
    videoRoutine.Stop();
    if (videoPlayer) videoPlayer->Stop();
}

// --- Shaking and layers ---

void BackgroundImage::SetLayer(const std::string& layerName)
{
    const int layer = engine::layers.Find(layerName);
    if (layer >= 0) Owner().layer = layer;
    else VelDebug::LogWarning("No '" + layerName + "' layer exists - please define one in the Tags Manager.");
}

void BackgroundImage::SetBackgroundCameraFarClipPlane(float value)
{
    BackgroundCamera* background = BackgroundCamera::Instance();
    engine::Camera* camera = background ? background->Camera() : nullptr;
    if (!camera) return VelDebug::LogWarning("Cannot find BackgroundCamera");

    camera->far = value;
    camera->near = std::min(camera->near, value / 2);
}

void BackgroundImage::Shake(float newShakeIntensity, float duration, const engine::Curve& newShakeCurve)
{
    shakeDuration = duration;
    shakeIntensity = startShakeIntensity = newShakeIntensity;
    shakeCurve = newShakeCurve;
    startTime = engine::clock.GetTime();
    // Ends an earlier shake, so that two routines never write to the canvas in turn.
    shakeRoutine.Stop();
    shakeRoutine = StartRoutine(UpdateShake());
}

engine::Routine BackgroundImage::UpdateShake()
{
    constexpr float leastIntensity = 0.001f;
    while (shakeIntensity > 0)
    {
        BackgroundImageUI::Instance().SetShakeIntensity(engine::random.Range(0.0f, shakeIntensity) * 0.2f);

        const float progress = AdvGame::Interpolate(startTime, shakeDuration, MoveMethod::Linear);
        const float strength = shakeCurve.keys.empty() ? 1 - engine::Clamp01(progress) : shakeCurve.Evaluate(progress);
        // The minimum keeps the loop going when a curve touches 0 before the end; only a progress
        // of 1 ends it. Without a curve, an intensity of 10 has fallen to 5 at half time.
        shakeIntensity = progress >= 1 ? 0 : std::max(startShakeIntensity * strength, leastIntensity);
        co_await engine::EndOfFrame();
    }
    shakeIntensity = 0;
    BackgroundImageUI::Instance().SetShakeIntensity(0);
}

} // namespace Vel
