// The picture's place on the screen, and what lies beside it
#include "camera/BackgroundCamera.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"

namespace Vel
{

// The measuring of the screen comes first, since SetCameraRect calls screen.Update before it
// places this camera. The second split-screen camera follows, and the event goes last so that
// listeners find the new places already set.
void MainCamera::RecalculateRects()
{
    SetCameraRect();
    if (split.Camera()) split.Camera()->SetSplitScreen();
    EventManager::Call_OnUpdatePlayableScreenArea();
}

// Measures the playable area anew and then places the viewport and the backgrounds from it, so it
// has to run after a change of the split or of the screen's shape.
void MainCamera::SetCameraRect()
{
    if (screen.Update()) CreateBorderCamera();
    else if (borderCam)
    {
        // The whole object goes, not just its camera component. The cleared pointer lets
        // CreateBorderCamera build a new one when borders are wanted again.
        engine::Destroy(&borderCam->Owner());
        borderCam = nullptr;
    }

    // Both branches ask for the area relative to the screen, as a viewport is given in parts from
    // 0 to 1 rather than in pixels.
    if (engine::Camera* camera = Camera())
        camera->viewport = IsSplitScreen() ? GetSplitScreenRect(true) : GetPlayableScreenArea(true, false);
    if (const StateHandler* stateHandler = KickStarter::stateHandler())
    {
        for (BackgroundCamera* background : stateHandler->BackgroundCameras())
            background->UpdateRect();
    }
}

void MainCamera::CreateBorderCamera()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // SetCameraRect comes here whenever a shape is enforced, so a border camera that exists is
    // kept.
    if (borderCam || !settings->renderBorderCamera) return;

    engine::SceneObject& object = engine::scenes.CreateObject("BorderCamera");
    object.SetParent(&Owner());
    borderCam = &object.AddComponent<engine::Camera>();
    // The lowest depth puts it beneath the other cameras. With no visible layers it draws no
    // objects and merely clears to black what their viewports leave free.
    borderCam->depth = static_cast<float>(std::numeric_limits<int>::min());
    borderCam->clearMode = engine::ClearMode::Color;
    borderCam->background = engine::Color::Black;
    borderCam->visibleLayers = 0;
}

void MainCamera::DrawBorders()
{
    if (!renderBorders) return;

    const engine::Rect safeArea = VelScreen::safeArea();
    const auto width = static_cast<float>(VelScreen::width()), height = static_cast<float>(VelScreen::height());
    // A box overlay lies on top of the other picture, so there is no gap between two halves to
    // fill.
    const bool isDivided = IsSplitScreen() && !split.IsBox();
    const bool isWhole = safeArea == engine::Rect{0, 0, width, height};
    if (!screen.HasBorders() && !isDivided && isWhole) return;

    if (!fadeTexture)
    {
        // Shared by the MainCameras, it remembers which was warned about last, so that a missing
        // texture isn't reported again on every draw. If the device's covered strips are the sole
        // reason to draw, there is no warning.
        static engine::Ref<MainCamera> told;
        if (told == this || (!screen.HasBorders() && !isDivided)) return;

        told = this;
        VelDebug::LogWarning("Cannot draw camera borders because no Fade texture is assigned in the MainCamera!", this);
        return;
    }
    const engine::Color previousColor = engine::gui.color;
    // Colour and depth belong to the shared GUI state, so both are saved here and put back at the
    // end. An early return added in between would leave them changed for whatever is drawn next.
    const int previousDepth = std::exchange(engine::gui.depth, 10);
    engine::gui.color.a = 1;
    const auto draw = [&](const engine::Rect& place)
    {
        // Strips without an extent are skipped, so the calls below needn't check whether the
        // device covers that side.
        if (place.width > 0 && place.height > 0) engine::gui.DrawTexture(place, fadeTexture);
    };
    if (!screen.HasBorders()) draw(split.GetGap(safeArea.Size()));
    else
    {
        for (const engine::Rect& border : screen.Borders())
            draw(border);
    }

    // What the device covers
    draw({0, 0, safeArea.x, height});
    // The GUI counts y from the top, the safe area from the bottom. With a height of 500 and a
    // safe area that starts at y = 20, this strip is 20 high and begins at 480.
    draw({0, height - safeArea.y, width, safeArea.y});
    draw({safeArea.XMax(), 0, width - safeArea.XMax(), height});
    draw({0, 0, width, height - safeArea.YMax()});

    engine::gui.color = previousColor;
    engine::gui.depth = previousDepth;
}

// Measured in pixels, as the area isn't relative: a playable area of 800 by 600 gives 1000.
float MainCamera::PlayableScreenDiagonalLength() const
{
    return GetPlayableScreenArea(false, false).Size().Length();
}

engine::Vector2 MainCamera::GetMainGameViewOffset() const
{
    return GetPlayableScreenArea(false, true).Position();
}

// Takes a point in parts of the playable area with y upwards and gives pixels with y downwards.
// For an area at (100, 50) of 800 by 400, the point (0.25, 0.75) becomes (300, 150).
engine::Vector2 MainCamera::ConvertRelativeScreenSpaceToUI(engine::Vector2 point) const
{
    const engine::Rect area = GetPlayableScreenArea(false, false);
    return {point.x * area.width + area.x, (1 - point.y) * area.height + area.y};
}

// --- Split screen ---

bool MainCamera::IsPointInCamera(const engine::Vector2& point) const
{
    // Without a split every point counts as inside, even one on a border.
    if (!IsSplitScreen()) return true;

    const engine::Camera* camera = Camera();
    return camera && camera->GetPixelRect().Contains(point);
}

engine::Rect MainCamera::GetSplitScreenRect(bool isMainCamera) const
{
    return split.GetRect(isMainCamera, GetPlayableScreenArea(true, false));
}

void MainCamera::SetSplitScreen(_Camera* camera1, _Camera* camera2, CameraSplitOrientation newSplitOrientation,
                                bool isTopLeft, float newSplitAmountMain, float newSplitAmountOther)
{
    // A null camera1 makes SetGameCamera return at once, so the split then starts beside the
    // camera that is attached already.
    SetGameCamera(camera1);
    StartSplitScreen(camera2, newSplitOrientation, isTopLeft, newSplitAmountMain, newSplitAmountOther);
}

void MainCamera::StartSplitScreen(_Camera* camera, CameraSplitOrientation orientation, bool isTopLeft, float amountMain,
                                  float amountOther)
{
    // Has to come before split changes, because it asks whether the split that is ending was a
    // box.
    LeaveBox();
    split.SetCamera(camera);
    // The split's camera is already null here, so the viewport is worked out again in case a split
    // was running before.
    if (!camera)
    {
        VelDebug::LogWarning("Cannot split the screen because there is no second camera.", this);
        SetCameraRect();
        return;
    }
    split.orientation = orientation;
    split.isTopLeft = isTopLeft;
    split.amountMain = amountMain;
    split.amountOther = amountOther;
    // The split's values are stored before either camera is placed, since GetSplitScreenRect works
    // from them.
    camera->SetSplitScreen();
    SetCameraRect();
    EventManager::Call_OnCameraSplitScreenStart(camera, orientation, amountMain, amountOther, isTopLeft);
}

void MainCamera::SwapSplitScreenMainCamera()
{
    SetSplitScreen(split.Camera(), _attachedCamera, split.orientation, !split.isTopLeft, split.amountMain,
                   split.amountOther);
}

void MainCamera::SetBoxOverlay(_Camera* underlayCamera, _Camera* overlayCamera, engine::Rect newOverlayRect,
                               bool useRectCentre)
{
    if (!underlayCamera || !overlayCamera)
    {
        const std::string missing = underlayCamera ? "overlay" : "underlay";
        VelDebug::LogWarning("Cannot set box overlay because no " + missing + " camera was set.", this);
        return;
    }
    engine::Camera* camera = Camera();
    const engine::Camera* underlay = underlayCamera->Camera();
    // Saved just on the way into a box. A second call during a box would otherwise store the
    // raised depth, and LeaveBox would bring back the wrong one.
    if (camera && !(IsSplitScreen() && split.IsBox())) split.depthBefore = camera->depth;

    split.SetCamera(underlayCamera);
    split.orientation = CameraSplitOrientation::Overlay;
    SetGameCamera(overlayCamera);
    // One above the underlay, so that this camera's picture is drawn over it: an underlay at depth
    // 0 puts this camera at 1.
    if (camera && underlay) camera->depth = underlay->depth + 1;

    split.box = newOverlayRect;
    // The given position is then the middle of the box: x = 0.5 with a width of 0.4 gives a left
    // edge of 0.3.
    if (useRectCentre)
    {
        split.box.x -= split.box.width / 2;
        split.box.y -= split.box.height / 2;
    }
    underlayCamera->SetSplitScreen();
    SetCameraRect();
}

/// Only there does it draw over the other camera.
void MainCamera::LeaveBox()
{
    engine::Camera* camera = Camera();
    if (camera && IsSplitScreen() && split.IsBox()) camera->depth = split.depthBefore;
}

void MainCamera::RemoveSplitScreen()
{
    if (!IsSplitScreen()) return;

    // The order matters: the depth is restored while the split still counts as one, and the camera
    // is remembered before SetCamera clears it.
    LeaveBox();
    const engine::Ref<_Camera> stopped = split.Camera();
    split.SetCamera(nullptr);
    SetCameraRect();
    // Empty if the camera has been destroyed, as when _LateUpdate finds it lost. The viewport is
    // restored by then, but there is no camera to switch to or to tell of.
    if (!stopped) return;

    // During a box the main camera looked through the overlay, so the camera beneath takes over.
    if (split.IsBox()) SetGameCamera(stopped);
    EventManager::Call_OnCameraSplitScreenStop(stopped);
}

} // namespace Vel
