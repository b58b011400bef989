#pragma once
#include "camera/CameraFade.h"
#include "camera/CameraShake.h"
#include "camera/CameraTransition.h"
#include "camera/PlayableScreen.h"
#include "camera/SplitScreen.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <optional>

namespace engine
{
class AudioListener;
class Camera;
class Texture;
} // namespace engine

namespace Vel
{

class _Camera;
enum class GameState;
enum class LoadingGame;
struct MainData;
struct PlayerData;

/// Which transform says where the main camera looks.
enum class MainCameraForwardDirection
{
    MainCameraComponent,
    CameraComponent
};
ENUM_NAMES(MainCameraForwardDirection, MainCameraComponent, CameraComponent)

/// The one camera that draws the scene, as the game camera that it is attached to sees it. What else it does for the
/// picture lies in its parts.
class MainCamera : public engine::Component
{
    REFLECT(MainCamera, engine::Component, fadeTexture, renderFading, renderBorders, drawDepth, forwardDirection)

public:
    engine::Ref<engine::Texture> fadeTexture; ///< what covers the picture, and the screen beside it
    bool renderFading = true;
    bool renderBorders = true;
    int drawDepth = -1000; ///< of fades, in the GUI pass
    MainCameraForwardDirection forwardDirection = MainCameraForwardDirection::MainCameraComponent;

    // Called when a scene begins
    void OnInitGameEngine(bool hideWhileLoading);
    virtual void OnInitialiseScene();
    // Called by the frame driver
    void _LateUpdate();
    void DrawCameraFade();
    void DrawBorders();
    /// Its lines in the status window.
    void DrawStatus();

    // --- The view ---

    _Camera* attachedCamera() const { return _attachedCamera; }
    /// At once, or in so many seconds. Keeping the previous speed, the camera that is left behind moves on meanwhile.
    void SetGameCamera(_Camera* newCamera, float transitionTime = 0, MoveMethod newMoveMethod = MoveMethod::Linear,
                       const engine::Curve& animationCurve = {}, bool doRetainPreviousSpeed = false,
                       bool snapCamera = true);
    /// From what is seen now to the attached camera.
    void SmoothChange(float newTransitionDuration, MoveMethod method, const engine::Curve& newTimeCurve = {});
    void SnapToAttached();
    void ResetMoving() { transition.Stop(); }
    bool IsInTransition() const { return transition.IsRunning(); }
    _Camera* GetTransitionFromCamera() const { return transition.FromCamera(); }

    const std::optional<GameCameraData>& CurrentFrameCameraData() const { return currentFrameCameraData; }
    void ApplyCameraData(const GameCameraData& cameraData);
    void ApplyCameraData(const GameCameraData& cameraData1, const GameCameraData& cameraData2, float camera2Weight,
                         MoveMethod method = MoveMethod::Linear, const engine::Curve& curve = {});
    /// With one camera missing, the other's view alone.
    void ApplyCameraData(_Camera* camera1, _Camera* camera2, float camera2Weight,
                         MoveMethod method = MoveMethod::Linear, const engine::Curve& curve = {});

    /// Without a curve it calms down evenly.
    void Shake(float newShakeIntensity, float duration, CameraShakeEffect newShakeEffect,
               const engine::Curve& newShakeCurve = {});
    void StopShaking();
    bool IsShaking() const { return shake.Intensity() > 0; }

    /// A sequence shows the view between two cameras, anew in each frame. None is what the game itself would show.
    void SetTimelineOverride(_Camera* camera1, _Camera* camera2, float camera2Weight, float newShakeIntensity);
    void ReleaseTimelineOverride();

    /// The cameras during gameplay, to which the game returns after others have shown something.
    void UpdateLastGameplayCamera();
    _Camera* GetLastGameplayCamera() const;
    void SetFirstPerson();
    void OnEnterGameState(GameState gameState);

    void SaveData(PlayerData& playerData);
    void LoadData(const PlayerData& playerData, bool snapCamera = false);

    // --- The engine's camera ---

    /// None, after an error, when there is none on this object or a child.
    engine::Camera* Camera() const;
    void Enable() { SetCameraState(true); }
    void Disable() { SetCameraState(false); }
    bool IsEnabled() const;
    /// Whether the game is heard from here.
    void SetAudioState(bool state);
    void SetCameraTag(const std::string& tag);
    bool IsOrthographic() const;
    float GetFocalDistance() const { return focalDistance; }
    engine::Vector2 GetPerspectiveOffset() const { return perspectiveOffset; }
    void ResetProjection();
    static bool AllowProjectionShifting(const engine::Camera* /*camera*/) { return false; }
    /// What the background camera draws stays below.
    virtual void PrepareForBackground();
    virtual void RemoveBackground();

    // As the camera stands on the ground
    engine::Vector3 ForwardVector() const;
    engine::Vector3 RightVector() const;
    /// x forwards, z to the right.
    engine::Vector3 PositionRelativeToCamera(const engine::Vector3& position) const;

    // --- Fades. A fade to the texture stays until one from it. Unless forced to be complete, a fade begins with what
    // the last one has left, and takes only its part of the time. ---

    /// From the texture to the scene.
    virtual void FadeIn(float newFadeDuration, bool forceCompleteTransition = true,
                        CameraFadePauseBehaviour pauseBehaviour = CameraFadePauseBehaviour::Cancel,
                        const engine::Curve& newFadeCurve = {});
    virtual void FadeOut(float newFadeDuration, bool forceCompleteTransition = true,
                         CameraFadePauseBehaviour pauseBehaviour = CameraFadePauseBehaviour::Cancel,
                         const engine::Curve& newFadeCurve = {});
    /// With a texture for this fade alone.
    void FadeOut(float newFadeDuration, engine::Texture* tempTexture, bool forceCompleteTransition = true,
                 CameraFadePauseBehaviour pauseBehaviour = CameraFadePauseBehaviour::Cancel,
                 const engine::Curve& newFadeCurve = {});
    virtual bool isFading() const;
    // A game that was saved in the middle of a fade goes on there.
    void SaveMainData(MainData& mainData) const { fade.SaveData(mainData); }
    void LoadMainData(const MainData& mainData);
    float GetFadeAlpha() const { return timelineFadeOverride ? timelineFadeWeight : fade.Alpha(); }
    engine::Texture* GetFadeTexture() const;

    void SetFadeTexture(engine::Texture* texture);
    void SetDefaultFadeTexture(engine::Texture* texture);
    void ReleaseFadeTexture();

    /// What the player sees now fades out over the view of the other camera.
    void Crossfade(float newTransitionDuration, _Camera* linkedCamera, const engine::Curve& newFadeCurve = {});
    void StopCrossfade();

    /// Without a texture it ends.
    void SetTimelineFadeOverride(engine::Texture* texture, float weight);
    void ReleaseTimelineFadeOverride() { timelineFadeOverride = false; }

    /// Covers the whole picture for so many frames.
    void ForceOverlayForFrames(int frames) { overlayFrames = frames; }
    bool IsShowingForcedOverlay() const { return overlayFrames > 0; }
    /// What the player sees now stays until the next scene is there.
    void TakeOverlayScreenshot();

    // --- The part of the screen that the game uses. Places are in pixels. ---

    /// After the screen or the wanted shape has changed.
    void RecalculateRects();
    void SetCameraRect();
    /// In pixels or as parts of the screen. From the lower left, or the upper left when inverted.
    engine::Rect GetPlayableScreenArea(bool relativeToScreenSize, bool invertY) const
    {
        return screen.GetArea(relativeToScreenSize, invertY);
    }
    float PlayableScreenDiagonalLength() const;
    /// Where the player may point: a cursor doesn't leave the picture, or the menu that holds it.
    engine::Vector2 LimitToAspect(engine::Vector2 position) const { return screen.LimitPoint(position); }
    /// Keeps a menu, from the upper left, off the borders.
    engine::Rect LimitMenuToAspect(engine::Rect rect) const { return screen.LimitMenu(rect); }
    /// The upper left corner of the picture.
    engine::Vector2 GetMainGameViewOffset() const;
    /// As a part of the safe area.
    engine::Vector2 ConvertToMenuSpace(engine::Vector2 point) const { return PlayableScreen::ToMenuSpace(point); }
    engine::Vector2 ConvertRelativeScreenSpaceToUI(engine::Vector2 point) const;
    engine::Vector2 CorrectScreenPositionForEngineUI(engine::Vector2 screenPosition) const
    {
        return screen.ToCanvas(screenPosition);
    }
    engine::Vector2 GetWindowViewportDifference() const { return screen.GetMargin(); }
    /// Whether a place on the screen, from the lower left, is in this camera's part of a split screen.
    bool IsPointInCamera(const engine::Vector2& point) const;

    // --- Split screen ---

    /// The amounts are the parts of the picture that each camera gets; the main one may lie at the top or left.
    void SetSplitScreen(_Camera* camera1, _Camera* camera2, CameraSplitOrientation newSplitOrientation, bool isTopLeft,
                        float newSplitAmountMain = 0.49f, float newSplitAmountOther = 0.49f);
    void SwapSplitScreenMainCamera();
    /// One camera in a box over the other; the box is a part of the picture.
    void SetBoxOverlay(_Camera* underlayCamera, _Camera* overlayCamera, engine::Rect newOverlayRect,
                       bool useRectCentre = true);
    void RemoveSplitScreen();
    bool IsSplitScreen() const { return split.IsOn(); }
    /// In parts of the screen, from the lower left.
    engine::Rect GetSplitScreenRect(bool isMainCamera) const;

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDestroyed() override;
    virtual void OnAfterChangeScene(LoadingGame loadingGame);

private:
    mutable engine::Ref<engine::Camera> ownCamera;
    engine::Ref<engine::AudioListener> audioListener;

    // The view
    engine::Ref<_Camera> _attachedCamera;
    engine::Ref<_Camera> lastNavCamera; ///< the last one during gameplay, and the one before it
    engine::Ref<_Camera> lastNavCamera2;
    std::optional<GameCameraData> currentFrameCameraData;
    engine::Vector2 perspectiveOffset;
    float focalDistance = 10;
    bool timelineOverride = false;
    CameraTransition transition;
    CameraShake shake;

    // What covers the picture
    CameraFade fade;
    engine::Ref<engine::Texture> tempFadeTexture; ///< for the current fade alone
    bool isCrossfading = false;
    engine::Ref<engine::Texture> crossfadeTexture;
    engine::RoutineRun crossfadeRoutine;
    bool timelineFadeOverride = false;
    engine::Ref<engine::Texture> timelineFadeTexture;
    float timelineFadeWeight = 0;
    int overlayFrames = 0;
    /// The last picture of the scene before, which this or the next scene's camera shows.
    inline static engine::Ref<engine::Texture> overlayTexture;

    // The screen
    engine::Rect lastSafeRect;
    float lastAspectRatio = 0;
    PlayableScreen screen;
    SplitScreen split;
    engine::Ref<engine::Camera> borderCam; ///< makes the borders black

    engine::AudioListener* AudioListener();
    void SetCameraState(bool state);
    engine::Transform& ViewTransform() const;

    void UpdateView();
    engine::Routine CheckGameStateNextFrame();
    void LoadSplitScreen(const PlayerData& playerData);

    engine::Texture* ActualFadeTexture() const { return tempFadeTexture ? tempFadeTexture : fadeTexture; }
    void UpdateCameraFade();
    void EndCameraFade();
    void DrawOverScreen(const engine::Texture* texture, float opacity) const;
    engine::Routine StartCrossfade(float duration, engine::Ref<_Camera> linkedCamera, engine::Curve curve);
    void DropCrossfade();
    static engine::Texture& CaptureScreen();

    void CreateBorderCamera();
    void LeaveBox();
    void StartSplitScreen(_Camera* camera, CameraSplitOrientation orientation, bool isTopLeft, float amountMain,
                          float amountOther);
};

} // namespace Vel
