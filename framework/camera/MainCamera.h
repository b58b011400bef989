#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"
#include "engine/scene/Component.h"

namespace engine
{
struct Vector2;
}

namespace Vel
{

class _Camera;
struct PlayerData;

/// The one camera that draws the scene, as the game camera that it is attached to sees it.
class MainCamera : public engine::Component
{
    REFLECT(MainCamera, engine::Component)

public:
    _Camera* attachedCamera() const { return _attachedCamera; }
    void SetGameCamera(_Camera* newCamera);
    bool IsOrthographic() const;
    /// Whether a place on the screen, in pixels from the lower left, lies in the picture.
    bool IsPointInCamera(const engine::Vector2& point) const;

    void OnInitGameEngine(bool /*hideWhileLoading*/) {}
    void OnInitialiseScene() {}
    // Called by the frame driver
    void _LateUpdate();
    void DrawCameraFade() {}
    void DrawBorders() {}

    /// Covers the whole picture for so many frames.
    void ForceOverlayForFrames(int frames) { overlayFrames = frames; }
    bool IsShowingForcedOverlay() const { return overlayFrames > 0; }
    /// From the fade's texture to the scene.
    void FadeIn(float /*duration*/) { alpha = 0; }
    void FadeOut(float /*duration*/) { alpha = 1; }
    float GetFadeAlpha() const { return alpha; }
    /// What the player sees now stays until the next scene is there.
    void TakeOverlayScreenshot() {}

    /// Where the game is drawn, in pixels or as parts of the screen. From the lower left, or the upper left when
    /// inverted.
    engine::Rect GetPlayableScreenArea(bool relativeToScreenSize, bool invertY) const;
    float PlayableScreenDiagonalLength() const; ///< in pixels
    /// The nearest point where the game is drawn.
    engine::Vector2 LimitToAspect(engine::Vector2 position) const { return position; }

    void LoadData(const PlayerData& /*playerData*/, bool /*snapCamera*/) {}

    /// Its lines in the status window.
    void DrawStatus() {}

private:
    engine::Ref<_Camera> _attachedCamera;
    int overlayFrames = 0;
    float alpha = 0; ///< of the fade
};

} // namespace Vel
