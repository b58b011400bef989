/*
 * Writes the main camera's state into a player's save data and restores it. Cameras are stored as
 * constant IDs and looked up again on loading, so a camera that can't be found comes back as null.
 * LoadData works in a fixed order: it clears the split screen and the shake, attaches the saved
 * camera, settles any transition, and builds the split screen last, since that needs the attached
 * camera.
 */
#include "camera/FirstPersonCamera.h"
#include "camera/GameCamera2D.h"
#include "camera/MainCamera.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "persistence/LoadingGame.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"

namespace Vel
{
namespace
{

int GetCameraID(const _Camera& camera)
{
    // A player's own view is found through the player.
    const SettingsManager* settings = KickStarter::settingsManager();
    // Both conditions must hold: a FirstPersonCamera under another movement method is treated like
    // any other camera.
    const bool isPlayersView =
        settings->movementMethod == MovementMethod::FirstPerson && engine::Cast<FirstPersonCamera>(&camera);
    return Serializer::GetConstantID(&camera.Owner(), !isPlayersView);
}

} // namespace

void MainCamera::SaveData(PlayerData& playerData)
{
    // A script that has just ended may have changed it.
    if (KickStarter::stateHandler()->IsInGameplay()) UpdateLastGameplayCamera();
    // When no camera is remembered, the value already in playerData stays untouched.
    if (lastNavCamera) playerData.lastNavCamera = GetCameraID(*lastNavCamera);
    if (lastNavCamera2) playerData.lastNavCamera2 = GetCameraID(*lastNavCamera2);

    if (!IsShaking()) StopShaking();
    playerData.shakeIntensity = shake.Intensity();
    // Duration and effect are stored as 0 when nothing shakes. LoadData starts a shake only if
    // intensity and duration are both above 0.
    playerData.shakeDuration = IsShaking() ? shake.Duration() : 0;
    playerData.shakeEffect = IsShaking() ? static_cast<int>(shake.Effect()) : 0;

    if (_attachedCamera)
    {
        playerData.gameCamera = GetCameraID(*_attachedCamera);
        const engine::Scene* scene = _attachedCamera->GetScene();
        // This only warns; the ID has been stored by then. Cameras in the persistent scene are
        // exempt.
        if (scene != GetScene() && scene != &engine::scenes.GetPersistent())
            VelDebug::LogWarning("Cannot save the active camera '" + _attachedCamera->Owner().GetName() +
                                     "' as it is not in the active scene.",
                                 _attachedCamera);
    }
    // Takes the attached camera's place where there is one, so a save in the middle of a
    // transition holds the place it leads to, not a point on the way.
    const engine::Transform& place = _attachedCamera ? _attachedCamera->GetTransform() : GetTransform();
    const engine::Vector3 position = place.GetPosition(), angles = place.GetEuler();
    playerData.mainCameraLocX = position.x;
    playerData.mainCameraLocY = position.y;
    playerData.mainCameraLocZ = position.z;
    playerData.mainCameraRotX = angles.x;
    playerData.mainCameraRotY = angles.y;
    playerData.mainCameraRotZ = angles.z;

    split.SaveData(playerData);
}

void MainCamera::LoadData(const PlayerData& playerData, bool snapCamera)
{
    // Noted before SetGameCamera can replace the attached camera, to tell later whether a running
    // transition still leads to the same one.
    const engine::Ref<_Camera> transitioning = IsInTransition() ? _attachedCamera : nullptr;
    if (IsSplitScreen()) RemoveSplitScreen();
    StopShaking();
    // The saved effect is clamped before the cast: 7 becomes 2, and -1 becomes 0.
    if (playerData.shakeIntensity > 0 && playerData.shakeDuration > 0)
        Shake(playerData.shakeIntensity, playerData.shakeDuration,
              static_cast<CameraShakeEffect>(std::clamp(playerData.shakeEffect, 0, 2)));

    const SettingsManager* settings = KickStarter::settingsManager();
    if (auto* camera = ConstantID::GetComponent<_Camera>(playerData.gameCamera))
    {
        // A change of camera always snaps, even if the caller didn't ask for it.
        snapCamera = snapCamera || camera != _attachedCamera;
        auto* view = engine::Cast<GameCamera2D>(camera);
        // The 2D camera gets its saved place before MoveCameraInstant, so that the instant move
        // starts from there.
        if (snapCamera && view)
            view->ReturnTo({playerData.mainCameraLocX, playerData.mainCameraLocY, playerData.mainCameraLocZ});
        if (snapCamera) camera->MoveCameraInstant();
        SetGameCamera(camera, 0, MoveMethod::Linear, {}, false, snapCamera);
    }
    else if (settings->movementMethod == MovementMethod::FirstPerson && settings->IsInFirstPerson()) SetFirstPerson();
    lastNavCamera = ConstantID::GetComponent<_Camera>(playerData.lastNavCamera);
    lastNavCamera2 = ConstantID::GetComponent<_Camera>(playerData.lastNavCamera2);

    const SaveSystem* saves = KickStarter::saveSystem();
    const bool isLoading = saves->loadingGame() != LoadingGame::No;
    // A transition survives only if nothing snaps, no game is being loaded, and it was already
    // heading for the camera that is attached now. If it led to camera A and the data names A
    // again, it runs on; if the data names B, it ends.
    const bool endsTransition = snapCamera || isLoading || !transitioning || transitioning != _attachedCamera;
    if (endsTransition) ResetMoving();
    if (settings->playerSwitching == PlayerSwitching::DoNotAllow)
    {
        GetTransform().SetPosition({playerData.mainCameraLocX, playerData.mainCameraLocY, playerData.mainCameraLocZ});
        GetTransform().SetEuler({playerData.mainCameraRotX, playerData.mainCameraRotY, playerData.mainCameraRotZ});
        ResetProjection();
    }
    // Comes after the saved place is applied, so the attached camera has the last word on the
    // view.
    if (endsTransition) SnapToAttached();
    if (playerData.isSplitScreen) LoadSplitScreen(playerData);
}

void MainCamera::LoadSplitScreen(const PlayerData& playerData)
{
    const engine::Rect box = {playerData.overlayRectX, playerData.overlayRectY, playerData.overlayRectWidth,
                              playerData.overlayRectHeight};
    auto* camera = ConstantID::GetComponent<_Camera>(playerData.splitCameraID);
    // An all-zero rectangle means that no box was saved. A box of 0.1, 0.1, 0.3, 0.3 brings back
    // the overlay; 0, 0, 0, 0 leads to the ordinary split below.
    const bool isOverlay = box != engine::Rect();
    // The saved split camera lies underneath, and the attached camera is shown in the box.
    if (isOverlay) return SetBoxOverlay(camera, _attachedCamera, box, false);

    const auto orientation =
        playerData.splitIsVertical ? CameraSplitOrientation::Vertical : CameraSplitOrientation::Horizontal;
    StartSplitScreen(camera, orientation, playerData.isTopLeftSplit, playerData.splitAmountMain,
                     playerData.splitAmountOther);
}

} // namespace Vel
