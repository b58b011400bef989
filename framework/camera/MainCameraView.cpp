// From which game camera the player sees the scene
#include "camera/FirstPersonCamera.h"
#include "camera/GameCamera25D.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Transform.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "menus/PlayerMenus.h"
#include "scripting/AdvGame.h"

namespace Vel
{

// --- Switching ---

void MainCamera::SetGameCamera(_Camera* newCamera, float transitionTime, MoveMethod newMoveMethod,
                               const engine::Curve& animationCurve, bool doRetainPreviousSpeed, bool snapCamera)
{
    // Callers may pass null to leave the attached camera as it is.
    if (!newCamera) return;

    crossfadeRoutine.Stop(); // one that has yet to begin would switch back
    _Camera* previous = _attachedCamera;
    // Goes out before the attached camera changes, so listeners can still find the previous one
    // there.
    EventManager::Call_OnSwitchCamera(previous, newCamera, transitionTime);

    // Pictures that lie behind the scene can't be blended.
    auto* newCamera25D = engine::Cast<GameCamera25D>(newCamera);
    if (engine::Cast<GameCamera25D>(previous))
    {
        transitionTime = 0;
        // A new GameCamera25D brings its own background further down, so the old one is cleared
        // just when the new camera has none.
        if (!newCamera25D) RemoveBackground();
    }
    // To the camera that it is on its way to, without a snap: it goes on.
    const bool keepsTransition = newCamera == previous && transitionTime <= 0 && !snapCamera && IsInTransition();
    // Has to return before SetStart, which would replace the view that the running transition
    // started from.
    if (keepsTransition) return;

    // Starts from the view last worked out, not from the previous camera's own place. A switch in
    // the middle of a transition thus goes on from where the picture is. Before there is such a
    // view, the main camera's own state serves.
    transition.SetStart(previous, currentFrameCameraData ? *currentFrameCameraData : GameCameraData(*this),
                        doRetainPreviousSpeed);
    engine::Camera* camera = Camera();
    // Clears the projection that a 2D perspective camera may have left. ApplyCameraData resets it
    // for 2D views alone, so a 3D camera would otherwise inherit it.
    if (camera) camera->ResetProjection();

    _attachedCamera = newCamera;
    if (const StateHandler* stateHandler = KickStarter::stateHandler())
    {
        // Outside gameplay the new camera isn't recorded yet. The state is looked at again a frame
        // later, when it may have changed.
        if (stateHandler->IsInGameplay()) UpdateLastGameplayCamera();
        else StartRoutine(CheckGameStateNextFrame());
    }

    if (const engine::Camera* newLens = newCamera->Camera(); camera && newLens)
    {
        // The clipping planes aren't part of what ApplyCameraData sets, so they are taken over at
        // once, even if the view itself moves gradually.
        camera->far = newLens->far;
        camera->near = newLens->near;
    }
    if (newCamera25D) newCamera25D->SetActiveBackground();
    if (camera) camera->depthSorting = newCamera->TransparencySortMode();

    // With a duration there is no snap: UpdateView advances the transition frame by frame from
    // here on.
    if (transitionTime > 0)
    {
        StopCrossfade();
        transition.Begin(transitionTime, newMoveMethod, animationCurve, newCamera != previous);
        return;
    }
    // Has to come before the snap, which copies the camera's place as it is at that moment.
    if (snapCamera) newCamera->MoveCameraInstant();
    SnapToAttached();
}

// Reads the state after the wait, not at the time of the switch, and treats it as newly entered.
// That can record the attached camera for gameplay or switch to first person.
engine::Routine MainCamera::CheckGameStateNextFrame()
{
    co_await engine::NextFrame();
    OnEnterGameState(KickStarter::stateHandler()->gameState());
}

void MainCamera::SmoothChange(float newTransitionDuration, MoveMethod method, const engine::Curve& newTimeCurve)
{
    StopCrossfade();
    // The last argument is false, as in SetGameCamera when the camera given is the one already
    // attached.
    transition.Begin(newTransitionDuration, method, newTimeCurve, false);
}

void MainCamera::SnapToAttached()
{
    if (!_attachedCamera || !_attachedCamera->Camera()) return;

    ResetMoving();

    const _Camera* previous = transition.StartCamera();
    // Compares rotations alone, so a cut to a camera that looks the same way from another place
    // doesn't lock the input.
    const bool hasTurned =
        previous && !(previous->GetTransform().GetRotation() == _attachedCamera->GetTransform().GetRotation());
    currentFrameCameraData = GameCameraData(*_attachedCamera);
    // Applied here rather than left to the next _LateUpdate, so the cut doesn't wait for it.
    ApplyCameraData(*currentFrameCameraData);

    PlayerInput* input = KickStarter::playerInput();
    if (hasTurned && input) input->BeginCameraLockSnap();
}

// --- Each frame ---

void MainCamera::_LateUpdate()
{
    SettingsManager* settings = KickStarter::settingsManager();
    if (settings->IsInLoadingScene()) return;

    if (overlayFrames > 0) overlayFrames--;

    const engine::Rect safeArea = VelScreen::safeArea();
    const float aspectRatio = settings->AspectRatio();
    if (safeArea != lastSafeRect || aspectRatio != lastAspectRatio)
    {
        // A width of 0 means that no safe area has been stored yet. The first frame just records
        // the values, and later changes make the menus recalculate.
        const bool isFirstFrame = lastSafeRect.width <= 0;
        lastSafeRect = safeArea;
        lastAspectRatio = aspectRatio;
        if (!isFirstFrame) KickStarter::playerMenus()->RecalculateAll();
    }
    // Comes before the view is updated, so that a split whose camera has gone ends first.
    if (split.HasLostCamera()) RemoveSplitScreen();
    UpdateCameraFade();
    UpdateView();

    const StateHandler* stateHandler = KickStarter::stateHandler();
    // An intensity below 0 marks a shake that has run out. StopShaking also sends the event with
    // zeros, which a plain stop of shake here would leave out.
    if (shake.Intensity() < 0) StopShaking();
    // Comes after UpdateView, which sets the transform anew and would wipe out a shake applied
    // earlier in the frame.
    shake.Update(GetTransform(), stateHandler->gameState() == GameState::Paused);
}

void MainCamera::UpdateView()
{
    if (!_attachedCamera || !_attachedCamera->Camera()) return;

    // These cameras are followed directly, without a transition. Reading the data back from the
    // main camera keeps a current view for the next switch to start from.
    if (const auto* camera25D = engine::Cast<GameCamera25D>(_attachedCamera.Get()))
    {
        const engine::Transform& view = _attachedCamera->CameraTransform();
        GetTransform().SetPosition(view.GetPosition());
        GetTransform().SetRotation(view.GetRotation());
        perspectiveOffset = camera25D->GetPerspectiveOffset();
        currentFrameCameraData = GameCameraData(*this);
        return;
    }
    // If the transition has no view to give, the last one stays in use.
    if (!transition.IsRunning()) currentFrameCameraData = GameCameraData(*_attachedCamera);
    else if (const auto view = transition.Advance(*_attachedCamera)) currentFrameCameraData = view;

    // During an override the timeline applies its own view. The data above is still kept up to
    // date, because a clip without a first camera blends from it.
    if (!timelineOverride && currentFrameCameraData) ApplyCameraData(*currentFrameCameraData);
}

void MainCamera::ApplyCameraData(const GameCameraData& cameraData)
{
    engine::Camera* camera = Camera();
    if (!camera) return;

    if (cameraData.is2D)
    {
        perspectiveOffset = cameraData.perspectiveOffset;
        // Clears the previous frame's projection before the new values go in; it is set again
        // below if the view needs it.
        camera->ResetProjection();
    }
    GetTransform().SetPosition(cameraData.position);
    GetTransform().SetRotation(cameraData.rotation);

    camera->isOrthographic = cameraData.isOrthographic;
    camera->fieldOfView = cameraData.fieldOfView;
    camera->size = cameraData.orthographicSize;
    focalDistance = cameraData.focalDistance;
    // The vanishing point is worked out from the camera itself, so position, rotation and field of
    // view have to be set by now. Orthographic views keep the ordinary projection.
    if (cameraData.is2D && !cameraData.isOrthographic)
        camera->SetProjection(AdvGame::SetVanishingPoint(*camera, perspectiveOffset));

    camera->isPhysical = cameraData.usePhysicalProperties;
    camera->sensorSize = cameraData.sensorSize;
    camera->lensShift = cameraData.lensShift;
}

void MainCamera::ApplyCameraData(const GameCameraData& cameraData1, const GameCameraData& cameraData2,
                                 float camera2Weight, MoveMethod method, const engine::Curve& curve)
{
    // The weight goes through the move method first, so what gets mixed is the eased value, not
    // the one passed in.
    const float weight = AdvGame::Interpolate(camera2Weight, method, curve);
    ApplyCameraData(cameraData1.CreateMix(cameraData2, weight, method == MoveMethod::Curved));
}

void MainCamera::ApplyCameraData(_Camera* camera1, _Camera* camera2, float camera2Weight, MoveMethod method,
                                 const engine::Curve& curve)
{
    // A camera without a partner is applied in full, whatever the weight. With neither, nothing
    // changes.
    if (camera1 && camera2)
        ApplyCameraData(GameCameraData(*camera1), GameCameraData(*camera2), camera2Weight, method, curve);
    else if (_Camera* camera = camera1 ? camera1 : camera2) ApplyCameraData(GameCameraData(*camera));
}

// --- Shaking ---

void MainCamera::Shake(float newShakeIntensity, float duration, CameraShakeEffect newShakeEffect,
                       const engine::Curve& newShakeCurve)
{
    shake.Start(newShakeIntensity, duration, newShakeEffect, newShakeCurve);
    EventManager::Call_OnShakeCamera(newShakeIntensity, duration);
}

void MainCamera::StopShaking()
{
    shake.Stop();
    EventManager::Call_OnShakeCamera(0, 0);
}

// --- Sequences ---

void MainCamera::SetTimelineOverride(_Camera* camera1, _Camera* camera2, float camera2Weight, float newShakeIntensity)
{
    // The mix with a lone second camera needs a view to start from, and there is none before the
    // first update.
    if (!currentFrameCameraData) currentFrameCameraData = GameCameraData(*this);
    // True just on the first frame of an override. Both cameras are then brought to their places
    // at once, so the clip doesn't open on one still moving.
    if (!std::exchange(timelineOverride, true))
    {
        if (camera1) camera1->MoveCameraInstant();
        if (camera2) camera2->MoveCameraInstant();
    }

    // Scales the clip's value, so an intensity of 1 arrives as 0.2. This has to precede the
    // release below, which sets the shake back to 0.
    shake.SetByTimeline(newShakeIntensity * 0.2f);
    if (!camera1 && !camera2) ReleaseTimelineOverride();
    else if (!camera1) ApplyCameraData(*currentFrameCameraData, GameCameraData(*camera2), camera2Weight);
    else ApplyCameraData(camera1, camera2, camera2Weight);
}

void MainCamera::ReleaseTimelineOverride()
{
    // With the flag cleared, the next UpdateView applies the gameplay view again.
    timelineOverride = false;
    shake.SetByTimeline(0);
}

// --- Cameras of gameplay ---

void MainCamera::UpdateLastGameplayCamera()
{
    // Keeps the last two different cameras. After A and then B, lastNavCamera is B and
    // lastNavCamera2 is A; recording B again changes neither.
    if (_attachedCamera && _attachedCamera != lastNavCamera) lastNavCamera2 = lastNavCamera;
    lastNavCamera = _attachedCamera;
}

_Camera* MainCamera::GetLastGameplayCamera() const
{
    if (!lastNavCamera)
    {
        VelDebug::LogWarning("Could not get the last gameplay camera - was it previously set?", this);
        return nullptr;
    }
    // Gives the camera to go back to. With A and then B recorded, it is A while B is attached, and
    // B while some other camera is.
    return lastNavCamera2 && _attachedCamera == lastNavCamera ? lastNavCamera2 : lastNavCamera;
}

void MainCamera::OnEnterGameState(GameState gameState)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    const bool isNormal = gameState == GameState::Normal, isConversation = gameState == GameState::DialogOptions;
    // A conversation counts as gameplay here just when the settings allow it. First person below
    // depends on a separate setting, so one can hold without the other.
    if (isNormal || (isConversation && settings->allowGameplayDuringConversations)) UpdateLastGameplayCamera();

    const bool seesAsPlayer = isNormal || (isConversation && settings->useFPCamDuringConversations);
    if (seesAsPlayer && settings->movementMethod == MovementMethod::FirstPerson) SetFirstPerson();
}

void MainCamera::SetFirstPerson()
{
    Player* player = KickStarter::player();
    if (!player)
    {
        VelDebug::LogWarning("Cannot set first-person camera because no Player can be found!");
        return;
    }
    if (_Camera* camera = player->FirstPersonCameraComponent()) SetGameCamera(camera);
    else
        VelDebug::LogWarning("Cannot set first-person camera because it cannot be found on the Player " +
                                 player->Owner().GetName(),
                             player);
    // SetGameCamera records the camera at once during gameplay only, so it is recorded here for
    // the other states. A second call with the same camera does no harm.
    UpdateLastGameplayCamera();
}

} // namespace Vel
