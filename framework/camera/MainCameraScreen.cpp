// Which part of the screen the game uses
#include "camera/BackgroundCamera.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "menus/Menu.h"

namespace Vel
{
namespace
{

/// From the other end of the y axis.
engine::Rect InvertY(const engine::Rect& rect)
{
    return {rect.x, static_cast<float>(VelScreen::height()) - rect.YMax(), rect.width, rect.height};
}

engine::Rect ToPartsOfScreen(const engine::Rect& rect)
{
    const auto width = static_cast<float>(VelScreen::width()), height = static_cast<float>(VelScreen::height());
    return {rect.x / width, rect.y / height, rect.width / width, rect.height / height};
}

} // namespace

void MainCamera::RecalculateRects()
{
    SetCameraRect();
    CalculateEngineUIAspectRatioCorrection();
    if (isSplitScreen && splitCamera) splitCamera->SetSplitScreen();
    if (isSplitScreen) SetMidBorder();
    EventManager::Call_OnUpdatePlayableScreenArea();
}

// --- Borders ---

bool MainCamera::SetAspectRatio()
{
    SettingsManager* settings = KickStarter::settingsManager();
    const AspectRatioEnforcement enforcement = settings->AspectRatioEnforcement();
    const engine::Rect safeArea = VelScreen::safeArea();
    const float ratio = safeArea.width / safeArea.height;

    borderWidth = 0;
    borderOrientation = MenuOrientation::Horizontal;
    if (enforcement == AspectRatioEnforcement::NoneEnforced ||
        engine::Approximately(ratio, settings->wantedAspectRatio))
    {
        if (borderCam) engine::Destroy(&borderCam->Owner());
        borderCam = nullptr;
        return false;
    }

    const bool isRange = enforcement == AspectRatioEnforcement::Range;
    const float widest = isRange ? settings->maxAspectRatio : settings->wantedAspectRatio;
    if (ratio > settings->wantedAspectRatio)
    {
        borderOrientation = MenuOrientation::Vertical;
        borderWidth = std::max(1 - widest / ratio, 0.0f) / 2;
    }
    else borderWidth = (1 - ratio / settings->wantedAspectRatio) / 2;

    borderRect1 = borderRect2 = InvertY(safeArea);
    if (borderOrientation == MenuOrientation::Vertical)
    {
        borderRect1.width = borderRect2.width = borderWidth * safeArea.width;
        borderRect2.x += safeArea.width - borderRect2.width;
    }
    else
    {
        borderRect1.height = borderRect2.height = borderWidth * safeArea.height;
        borderRect2.y += safeArea.height - borderRect2.height;
    }
    return true;
}

void MainCamera::CreateBorderCamera()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (borderCam || !settings->renderBorderCamera) return;

    engine::SceneObject& object = engine::scenes.CreateObject("BorderCamera");
    object.SetParent(&Owner());
    borderCam = &object.AddComponent<engine::Camera>();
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
    const bool hasMidBorder = isSplitScreen && splitOrientation != CameraSplitOrientation::Overlay;
    const bool isWhole = safeArea == engine::Rect{0, 0, width, height};
    if (borderWidth <= 0 && !hasMidBorder && isWhole) return;

    if (!fadeTexture)
    {
        if (borderWidth > 0 || hasMidBorder)
            VelDebug::LogWarning("Cannot draw camera borders because no Fade texture is assigned in the MainCamera!",
                                 this);
        return;
    }
    const engine::Color previousColor = engine::gui.color;
    const int previousDepth = std::exchange(engine::gui.depth, 10);
    engine::gui.color.a = 1;
    const auto draw = [&](const engine::Rect& place)
    {
        if (place.width > 0 && place.height > 0) engine::gui.DrawTexture(place, fadeTexture);
    };
    if (borderWidth > 0)
    {
        draw(borderRect1);
        draw(borderRect2);
    }
    else if (hasMidBorder) draw(midBorderRect);

    // What the device covers
    draw({0, 0, safeArea.x, height});
    draw({0, height - safeArea.y, width, safeArea.y});
    draw({safeArea.XMax(), 0, width - safeArea.XMax(), height});
    draw({0, 0, width, height - safeArea.YMax()});

    engine::gui.color = previousColor;
    engine::gui.depth = previousDepth;
}

// --- The picture ---

void MainCamera::CalculatePlayableScreenArea()
{
    playableScreenRect = VelScreen::safeArea();
    const float x = borderOrientation == MenuOrientation::Vertical ? borderWidth * playableScreenRect.width : 0;
    const float y = borderOrientation == MenuOrientation::Horizontal ? borderWidth * playableScreenRect.height : 0;
    playableScreenRect = {playableScreenRect.x + x, playableScreenRect.y + y, playableScreenRect.width - 2 * x,
                          playableScreenRect.height - 2 * y};
}

void MainCamera::SetCameraRect()
{
    if (SetAspectRatio()) CreateBorderCamera();
    CalculatePlayableScreenArea();

    if (engine::Camera* camera = Camera())
        camera->viewport = isSplitScreen ? GetSplitScreenRect(true) : ToPartsOfScreen(playableScreenRect);
    if (const StateHandler* stateHandler = KickStarter::stateHandler())
    {
        for (BackgroundCamera* background : stateHandler->BackgroundCameras())
            background->UpdateRect();
    }
}

void MainCamera::CalculateEngineUIAspectRatioCorrection()
{
    const engine::Vector2 safeSize = VelScreen::safeArea().Size(), size = playableScreenRect.Size();
    aspectRatioScaleCorrection = {size.x / safeSize.x, size.y / safeSize.y};
    aspectRatioOffsetCorrection = (safeSize - size) / 2;
}

engine::Rect MainCamera::GetPlayableScreenArea(bool relativeToScreenSize, bool invertY) const
{
    engine::Rect area = playableScreenRect.width > 0 ? playableScreenRect : VelScreen::safeArea();
    if (invertY) area = InvertY(area);
    return relativeToScreenSize ? ToPartsOfScreen(area) : area;
}

float MainCamera::PlayableScreenDiagonalLength() const
{
    return GetPlayableScreenArea(false, false).Size().Length();
}

engine::Vector2 MainCamera::GetMainGameViewOffset() const
{
    return GetPlayableScreenArea(false, true).Position();
}

engine::Vector2 MainCamera::ConvertToMenuSpace(engine::Vector2 point) const
{
    const engine::Rect safeArea = InvertY(VelScreen::safeArea());
    return {(point.x - safeArea.x) / safeArea.width, (point.y - safeArea.y) / safeArea.height};
}

engine::Vector2 MainCamera::ConvertRelativeScreenSpaceToUI(engine::Vector2 point) const
{
    const engine::Rect area = GetPlayableScreenArea(false, false);
    return {point.x * area.width + area.x, (1 - point.y) * area.height + area.y};
}

engine::Vector2 MainCamera::CorrectScreenPositionForEngineUI(engine::Vector2 screenPosition) const
{
    return screenPosition * aspectRatioScaleCorrection + aspectRatioOffsetCorrection;
}

bool MainCamera::IsPointInCamera(const engine::Vector2& point) const
{
    if (!isSplitScreen) return true;

    const engine::Camera* camera = Camera();
    return camera && camera->GetPixelRect().Contains(point);
}

// --- Keeping things in the picture ---

engine::Vector2 MainCamera::LimitToAspect(engine::Vector2 position) const
{
    const CursorManager* cursorManager = KickStarter::cursorManager();
    const PlayerCursor* cursor = KickStarter::playerCursor();
    const bool isKept = cursorManager->keepCursorWithinScreen;
    if (!isKept && (!cursor || !cursor->limitCursorToMenu)) return position;

    if (borderOrientation == MenuOrientation::Vertical) return LimitVector(position, borderWidth, 0);
    return LimitVector(position, 0, borderWidth);
}

engine::Vector2 MainCamera::LimitVector(engine::Vector2 point, float xBorder, float yBorder) const
{
    const PlayerCursor* cursor = KickStarter::playerCursor();
    if (cursor && cursor->limitCursorToMenu) point = LimitToMenu(point, *cursor->limitCursorToMenu);

    const engine::Rect safeArea = VelScreen::safeArea();
    const auto keepInside = [](float value, float start, float length, float border)
    {
        const auto borderPixels = static_cast<float>(engine::TruncateToInt(length * border));
        const float low = start + borderPixels, high = start + length - borderPixels;
        if (value <= low) return low + 1;
        return value >= high ? high - 1 : value;
    };
    return {keepInside(point.x, safeArea.x, safeArea.width, xBorder),
            keepInside(point.y, safeArea.y, safeArea.height, yBorder)};
}

engine::Vector2 MainCamera::LimitToMenu(engine::Vector2 point, const Menu& menu)
{
    engine::Rect place = InvertY(menu.GetRect());
    if (menu.IsEngineUI())
    {
        const engine::Canvas* canvas = menu.RuntimeCanvas();
        if (!canvas || !menu.GetRectTransform()) return point;
        if (!canvas->IsOverlay())
        {
            VelDebug::LogWarning("Cannot limit the cursor's position within the boundary of Menu " + canvas->GetName() +
                                     " as it is not set to the 'Screen Space Overlay' render mode!",
                                 canvas);
            return point;
        }
        const auto corners = menu.GetRectTransform()->GetWorldCorners();
        place = {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
    }
    return {std::max(place.x, std::min(point.x, place.XMax())), std::max(place.y, std::min(point.y, place.YMax()))};
}

engine::Rect MainCamera::LimitMenuToAspect(engine::Rect rect) const
{
    SettingsManager* settings = KickStarter::settingsManager();
    if (settings->AspectRatioEnforcement() == AspectRatioEnforcement::NoneEnforced) return rect;

    const engine::Rect safeArea = VelScreen::safeArea();
    rect.x += safeArea.x;
    rect.y += safeArea.y;
    const auto keepOffBorders = [this](float& start, float& length, int screenLength)
    {
        const auto border = static_cast<float>(engine::TruncateToInt(borderWidth * static_cast<float>(screenLength)));
        const float end = static_cast<float>(screenLength) - border;
        if (start < border)
        {
            start = border;
            length = std::min(length, end - border);
        }
        else if (start + length > end) start = end - length;
    };
    if (borderOrientation == MenuOrientation::Vertical) keepOffBorders(rect.x, rect.width, VelScreen::width());
    else keepOffBorders(rect.y, rect.height, VelScreen::height());
    return rect;
}

// --- Split screen ---

void MainCamera::SetSplitScreen(_Camera* camera1, _Camera* camera2, CameraSplitOrientation newSplitOrientation,
                                bool isTopLeft, float newSplitAmountMain, float newSplitAmountOther)
{
    SetSplitCamera(camera2);
    splitOrientation = newSplitOrientation;
    isTopLeftSplit = isTopLeft;
    SetGameCamera(camera1);
    StartSplitScreen(newSplitAmountMain, newSplitAmountOther);
}

/// The one that it replaces draws no more.
void MainCamera::SetSplitCamera(_Camera* camera)
{
    if (splitCamera && splitCamera != camera) splitCamera->RemoveSplitScreen();
    splitCamera = camera;
}

void MainCamera::StartSplitScreen(float amountMain, float amountOther)
{
    isSplitScreen = splitCamera != nullptr;
    if (!splitCamera)
    {
        VelDebug::LogWarning("Cannot split the screen because there is no second camera.", this);
        SetCameraRect();
        return;
    }
    splitAmountMain = amountMain;
    splitAmountOther = amountOther;
    splitCamera->SetSplitScreen();
    SetCameraRect();
    SetMidBorder();
    EventManager::Call_OnCameraSplitScreenStart(splitCamera, splitOrientation, amountMain, amountOther, isTopLeftSplit);
}

void MainCamera::SwapSplitScreenMainCamera()
{
    SetSplitScreen(splitCamera, _attachedCamera, splitOrientation, !isTopLeftSplit, splitAmountMain, splitAmountOther);
}

void MainCamera::SetMidBorder()
{
    midBorderRect = {};
    const float gap = 1 - splitAmountOther - splitAmountMain;
    if (borderWidth > 0 || gap <= 0) return;

    const engine::Vector2 size = VelScreen::safeArea().Size();
    const float firstAmount = isTopLeftSplit ? splitAmountMain : splitAmountOther;
    if (splitOrientation == CameraSplitOrientation::Horizontal)
        midBorderRect = {0, size.y * firstAmount, size.x, size.y * gap};
    else midBorderRect = {size.x * firstAmount, 0, size.x * gap, size.y};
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
    const bool isOverlayAlready = isSplitScreen && splitOrientation == CameraSplitOrientation::Overlay;
    if (camera && !isOverlayAlready) overlayDepthBackup = camera->depth;

    SetSplitCamera(underlayCamera);
    isSplitScreen = true;
    splitOrientation = CameraSplitOrientation::Overlay;
    midBorderRect = {};
    SetGameCamera(overlayCamera);
    if (camera && underlay) camera->depth = underlay->depth + 1;

    overlayRect = newOverlayRect;
    if (useRectCentre)
    {
        overlayRect.x -= overlayRect.width / 2;
        overlayRect.y -= overlayRect.height / 2;
    }
    underlayCamera->SetSplitScreen();
    SetCameraRect();
}

void MainCamera::RemoveSplitScreen()
{
    const engine::Ref<_Camera> stopped = isSplitScreen ? splitCamera : nullptr;
    const bool isOverlay = splitOrientation == CameraSplitOrientation::Overlay;
    engine::Camera* camera = Camera();
    if (isSplitScreen && isOverlay && camera) camera->depth = overlayDepthBackup;

    isSplitScreen = false;
    SetCameraRect();
    if (splitCamera)
    {
        splitCamera->RemoveSplitScreen();
        if (isOverlay) SetGameCamera(splitCamera);
        splitCamera = nullptr;
    }
    if (stopped) EventManager::Call_OnCameraSplitScreenStop(stopped);
}

engine::Rect MainCamera::GetSplitScreenRect(bool isMainCamera) const
{
    engine::Rect rect = GetPlayableScreenArea(true, false);
    if (splitOrientation == CameraSplitOrientation::Overlay)
    {
        if (!isMainCamera) return rect;
        return {rect.x + rect.width * overlayRect.x, rect.y + rect.height * overlayRect.y,
                rect.width * overlayRect.width, rect.height * overlayRect.height};
    }
    const float amount = isMainCamera ? splitAmountMain : splitAmountOther;
    const bool isTopLeft = isMainCamera == isTopLeftSplit;
    if (splitOrientation == CameraSplitOrientation::Horizontal)
    {
        if (isTopLeft) rect.y += rect.height * (1 - amount);
        rect.height *= amount;
    }
    else
    {
        if (!isTopLeft) rect.x += rect.width * (1 - amount);
        rect.width *= amount;
    }
    return rect;
}

} // namespace Vel
