/*
 * Starts and ends the main camera's life in a scene and steers the engine camera beneath it.
 * Camera() finds that component and keeps it; the methods that switch, tag or query it go through
 * Camera(), and skip their work or answer false when there is none. The scene callbacks set
 * overlayFrames, which DrawCameraFade reads to cover the picture while a scene is set up. The
 * direction methods rest on ViewTransform(), which picks the transform that counts as the view.
 */
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/audio/AudioListener.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/Tags.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::MainCamera)

namespace Vel
{

// --- Its life ---

void MainCamera::OnInitGameEngine(bool /*hideWhileLoading*/)
{
    if (Owner().tag != Tags::mainCamera)
        VelDebug::LogWarning("The MainCamera's object lacks the 'MainCamera' tag, so it is not found as the main "
                             "camera, and nothing can be clicked.",
                             this);
    RecalculateRects();

    // What the player saw last goes on covering the screen.
    const SettingsManager* settings = KickStarter::settingsManager();
    SceneChanger* sceneChanger = KickStarter::sceneChanger();
    // Without a loading screen, the picture that TakeOverlayScreenshot handed to the SceneChanger
    // becomes this camera's temporary fade texture.
    if (!settings->useLoadingScreen) SetFadeTexture(sceneChanger->GetAndResetTransitionTexture());
}

void MainCamera::OnEnabled()
{
    Listen(EventManager::OnAfterChangeScene, &MainCamera::OnAfterChangeScene);
    Listen(EventManager::OnEnterGameState, &MainCamera::OnEnterGameState);
}

void MainCamera::OnStarted()
{
    RecalculateRects();
}

void MainCamera::OnInitialiseScene()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    constexpr int untilSceneHasChanged = 2000;
    // A count meant to last until OnAfterChangeScene replaces it. While it is above 0, the overlay
    // is drawn at full opacity and UpdateCameraFade leaves the fade where it is.
    if (settings->blackOutWhenInitialising) overlayFrames = untilSceneHasChanged;
}

void MainCamera::OnAfterChangeScene(LoadingGame /*loadingGame*/)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Overwrites the large count from OnInitialiseScene in either case, so that the cover ends
    // soon after the change.
    overlayFrames = settings->blackOutWhenInitialising ? 2 : 0;
}

void MainCamera::OnDestroyed()
{
    // The crossfade picture is this camera's own. The overlay texture is static and may still have
    // to cover the next scene, so it stays.
    engine::Destroy(crossfadeTexture);
}

// --- The engine's camera ---

engine::Camera* MainCamera::Camera() const
{
    // The search is repeated as long as nothing is found, so the error comes with each call until
    // a Camera exists.
    if (!ownCamera) ownCamera = Owner().GetComponentInChildren<engine::Camera>(true);
    if (!ownCamera) VelDebug::LogError("The MainCamera script requires a Camera component.", this);
    return ownCamera;
}

engine::AudioListener* MainCamera::AudioListener()
{
    if (!audioListener) audioListener = GetComponent<engine::AudioListener>();
    const engine::Camera* camera = Camera();
    // A listener on this object wins; the one beside the engine's camera is the fallback.
    if (!audioListener && camera) audioListener = camera->GetComponent<engine::AudioListener>();
    if (!audioListener) VelDebug::LogWarning("No AudioListener found on the MainCamera!", this);
    return audioListener;
}

void MainCamera::SetCameraState(bool state)
{
    if (engine::Camera* camera = Camera()) camera->SetEnabled(state);
    SetAudioState(state);
}

bool MainCamera::IsEnabled() const
{
    const engine::Camera* camera = Camera();
    return camera && camera->IsEnabled();
}

void MainCamera::SetAudioState(bool state)
{
    if (engine::AudioListener* listener = AudioListener()) listener->SetEnabled(state);
}

void MainCamera::SetCameraTag(const std::string& tag)
{
    if (engine::Camera* camera = Camera()) camera->Owner().tag = tag;
}

bool MainCamera::IsOrthographic() const
{
    const engine::Camera* camera = Camera();
    return camera && camera->isOrthographic;
}

void MainCamera::ResetProjection()
{
    engine::Camera* camera = Camera();
    if (!camera) return;

    perspectiveOffset = {};
    camera->ResetProjection();
}

void MainCamera::PrepareForBackground()
{
    engine::Camera* camera = Camera();
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!camera) return;

    camera->clearMode = engine::ClearMode::Depth;
    camera->visibleLayers &= ~engine::layers.GetMask(settings->backgroundImageLayer);
}

void MainCamera::RemoveBackground()
{
    engine::Camera* camera = Camera();
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!camera) return;

    camera->clearMode = engine::ClearMode::Skybox;
    camera->visibleLayers &= ~engine::layers.GetMask(settings->backgroundImageLayer);
}

engine::Transform& MainCamera::ViewTransform() const
{
    // Falls back to this object's own transform when the Camera component is wanted but missing,
    // so a reference can be returned in any case.
    const engine::Camera* camera = forwardDirection == MainCameraForwardDirection::CameraComponent ? Camera() : nullptr;
    return camera ? camera->GetTransform() : GetTransform();
}

engine::Vector3 MainCamera::ForwardVector() const
{
    // The height is dropped without normalising, so the vector gets shorter the more steeply the
    // camera looks up or down, and is zero when it looks straight down.
    const engine::Vector3 forward = ViewTransform().GetForward();
    return {forward.x, 0, forward.z};
}

engine::Vector3 MainCamera::RightVector() const
{
    return ViewTransform().GetRight();
}

engine::Vector3 MainCamera::PositionRelativeToCamera(const engine::Vector3& position) const
{
    // With forward (0, 0, 1) and right (1, 0, 0), the position (2, 5, 3) gives (3, 0, 2): y is
    // ignored.
    return ForwardVector() * position.x + RightVector() * position.z;
}

void MainCamera::DrawStatus()
{
    if (!IsEnabled()) engine::gui.Label("MainCamera: Disabled");
    else if (timelineOverride) engine::gui.Label("Current camera: Set by Timeline");
    else if (_attachedCamera) engine::gui.Button("Current camera: " + _attachedCamera->GetName());
}

} // namespace Vel
