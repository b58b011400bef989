/*
 * Works out where a menu and its elements lie, for menus that the framework draws and for those on
 * a canvas. Recalculate sizes the elements, then the menu, and places it last; for a canvas it
 * stops after the elements, and SetCanvasCentre or SetCentre3D moves the canvas object instead. A
 * drawn menu's place is rect, in pixels from the upper left, plus dragOffset, which the point
 * tests and StartDisplay add. Canvas places and the safe area count y upwards, so code that
 * crosses over subtracts from the screen's height.
 */
#include "camera/MainCamera.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/gui/Gui.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"

namespace Vel
{
namespace
{

bool IsAspectRatioEnforced()
{
    SettingsManager* settings = KickStarter::settingsManager();
    return settings->AspectRatioEnforcement() != AspectRatioEnforcement::NoneEnforced;
}

engine::Vector2 ScreenSize()
{
    return {static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height())};
}

} // namespace

// Without a main camera the whole screen counts as the picture, so percentages still have an area
// to refer to.
engine::Rect Menu::GetPictureArea()
{
    const MainCamera* camera = KickStarter::mainCamera();
    if (camera) return camera->GetPlayableScreenArea(false, true);

    const engine::Vector2 size = ScreenSize();
    return {0, 0, size.x, size.y};
}

// --- Layout ---

void Menu::Recalculate()
{
    for (const auto& element : elements)
        element->RecalculateSize(menuSource);
    // A loop of its own, because sizing a later element can still change the source of an earlier
    // one. A source kept too soon would look new to FollowSources and cause another layout.
    for (const auto& element : elements)
        element->KeepSource(); // it may lie in another element
    needsLayout = false;
    // Sizing can change whether an element shows, so the list is rebuilt after it and before
    // anything is placed.
    ResetVisibleElements();
    if (IsEngineUI()) return;

    const engine::Rect area = GetPictureArea();
    engine::Vector2 size = manualSize;
    // For Manual, manualSize is in percent: 50 by 40 on a picture of 1920 by 1080 gives 960 by 432
    // pixels. For Automatic, FitElements replaces this first size.
    if (sizeType == Vel_SizeType::Manual) size = manualSize / 100 * area.Size();
    rect.width = size.x;
    rect.height = size.y;
    PositionElements();
    if (sizeType == Vel_SizeType::Automatic) FitElements();

    switch (positionType)
    {
    case Vel_PositionType::Centred: SetCentre({0.5f, 0.5f}); break;
    case Vel_PositionType::Aligned: Align(alignment); break;
    case Vel_PositionType::Manual: SetCentre(manualPosition / 100, true); break;
    default: break; // it follows something
    }
}

// One changed source is enough to lay out the whole menu, since aligned elements are placed one
// after another.
void Menu::FollowSources()
{
    if (std::ranges::any_of(elements, [](const auto& element) { return element->HasNewSource(); })) Recalculate();
}

// However many changes set needsLayout before this call, they cost one layout, as Recalculate
// clears the flag.
void Menu::LayOutIfRequested()
{
    if (needsLayout) Recalculate();
}

// Changed sources are followed first, so the element answers for its slots as they are now.
bool Menu::IsAsShown(const MenuElement& element, int slot)
{
    FollowSources();
    return element.IsAsShown(slot);
}

void Menu::ResetVisibleElements()
{
    visibleElements.clear();
    for (const auto& element : elements)
    {
        if (element->IsVisible()) visibleElements.emplace_back(element.get());
    }
}

// The gap is a share of the picture's width in both directions. In a column with a gap of 10 and
// heights of 50 and 30, the elements start at y 10 and 70. An AbsolutePixels element isn't moved
// here, but its size still pushes on those after it; a relative one takes no room.
void Menu::PositionElements()
{
    const float gap = GetPictureArea().width * spacing / 100;
    float place = 0;
    for (MenuElement* element : visibleElements)
    {
        if (element->positionType == Vel_PositionType2::RelativeToMenuSize)
        {
            if (sizeType == Vel_SizeType::Automatic)
            {
                // An automatic size comes from the elements' places, so a place that comes from
                // the size can't be resolved. The elements after this one are not placed either.
                return VelDebug::LogWarning("Menu " + title +
                                                " cannot display because its size is Automatic, while "
                                                "its Element " +
                                                element->title + "'s Position is set to Relative",
                                            this);
            }
            element->SetRelativePosition(rect.Size() / 100);
            continue;
        }
        const bool isRow = orientation == MenuOrientation::Horizontal;
        if (element->positionType == Vel_PositionType2::Aligned)
            element->SetPosition(isRow ? engine::Vector2(place + gap, gap) : engine::Vector2(gap, place + gap));
        place += gap + (isRow ? element->GetSize().x : element->GetSize().y);
    }
}

// Takes the farthest right and lower edges of the visible elements and adds one gap, to match the
// one before the first aligned element. With nothing visible, just the gap remains.
void Menu::FitElements()
{
    const engine::Rect area = GetPictureArea();
    engine::Vector2 size;
    for (const MenuElement* element : visibleElements)
    {
        const engine::Vector2 corner = element->GetSizeFromCorner();
        size = {std::max(size.x, corner.x), std::max(size.y, corner.y)};
    }
    const float gap = area.width * spacing / 100;
    rect.width = size.x + gap;
    rect.height = size.y + gap;
    // Kept in percent, so that Manual would give the same size: 480 by 270 on a picture of 1920 by
    // 1080 becomes 25 by 25.
    manualSize = {rect.width * 100 / area.width, rect.height * 100 / area.height};
}

// --- Place ---

void Menu::Align(engine::TextAnchor anchor)
{
    // The anchor's share divides the free space: with 1520 pixels left over, a share of 0.5 puts
    // 760 before the menu.
    const engine::Rect area = GetPictureArea();
    const engine::Vector2 corner = area.Position() + (area.Size() - rect.Size()) * engine::ShareOf(anchor);
    rect.x = corner.x;
    rect.y = corner.y;
}

// For a drawn menu the position is in parts of the area: 0.5 of 1920 with a width of 400 puts the
// left edge at 760. A canvas takes it in screen pixels or, in World mode, in world units.
void Menu::SetCentre(engine::Vector2 position, bool useAspectRatio)
{
    position += positionOffset;
    useAspectRatio = useAspectRatio && IsAspectRatioEnforced();
    if (IsEngineUI()) return SetCanvasCentre(position, useAspectRatio);

    engine::Rect area = GetPictureArea();
    if (!useAspectRatio)
    {
        area = VelScreen::safeArea();
        // The safe area counts y from the bottom: from 100 to 1000 on a screen 1080 high, its
        // upper edge is at 80 here.
        area.y = ScreenSize().y - area.YMax();
    }
    const engine::Vector2 corner = area.Position() + position * area.Size() - rect.Size() / 2;
    rect.x = corner.x;
    rect.y = corner.y;
    FitMenuInsideScreen();
    hasMoved = true;
}

void Menu::FitMenuInsideScreen()
{
    // Relies on the order of Vel_PositionType: kinds before Manual are left where they are.
    if (positionType < Vel_PositionType::Manual || !fitWithinScreen) return;

    const engine::Rect area = GetPictureArea();
    const auto keepWithin = [](float place, float length, float from, float to)
    { return place < from ? from : std::min(place, to - length); };
    rect.x = keepWithin(rect.x, rect.width, area.x, area.XMax());
    rect.y = keepWithin(rect.y, rect.height, area.y, area.YMax());
}

void Menu::SetCanvasCentre(engine::Vector2 position, bool useAspectRatio)
{
    if (!runtimeCanvas || !rectTransform) return;

    const engine::Transform& transform = rectTransform->GetTransform();
    if (runtimeCanvas->mode == engine::CanvasMode::World)
        return MoveCanvas({position.x, position.y, transform.GetPosition().z});

    // The correction comes before the limit, so that the limit has the last word on the place.
    if (useAspectRatio) position = KickStarter::mainCamera()->CorrectScreenPositionForEngineUI(position);
    if (fitWithinScreen) position = KeepCanvasOnScreen(position);

    // The middle of the screen is that of the canvas.
    const engine::Vector2 fromMiddle = (position - ScreenSize() / 2) / runtimeCanvas->GetScaleFactor();
    // The canvas object keeps its depth within the canvas; only x and y are new.
    const engine::Transform& canvasTransform = runtimeCanvas->GetTransform();
    const float depth = canvasTransform.ToLocal(transform.GetPosition()).z;
    MoveCanvas(canvasTransform.ToWorld({fromMiddle.x, fromMiddle.y, depth}));
}

// The caller must have checked rectTransform and runtimeCanvas. The position is that of the pivot,
// so the size is split around it: 400 pixels wide with a pivot of 0.5, a place of 1900 on a safe
// width of 1920 becomes 1720. If the menu is too large, the lower bound wins.
engine::Vector2 Menu::KeepCanvasOnScreen(engine::Vector2 position) const
{
    const engine::Vector2 scale = engine::Vector2(rectTransform->GetTransform().GetLocalScale());
    const engine::Vector2 size = rectTransform->GetSize() * scale * runtimeCanvas->GetScaleFactor();
    const engine::Vector2 pivot = rectTransform->GetPivot();
    const MainCamera* camera = KickStarter::mainCamera();
    const engine::Vector2 border =
        camera && IsAspectRatioEnforced() ? camera->GetWindowViewportDifference() : engine::Vector2();

    const auto keepWithin = [](float place, float before, float after, float from, float length)
    { return from + std::max(before, std::min(place - from, length - after)); };
    const engine::Rect safe = VelScreen::safeArea();
    return {
        keepWithin(position.x, size.x * pivot.x + border.x, size.x * (1 - pivot.x) + border.x, safe.x, safe.width),
        keepWithin(position.y, size.y * pivot.y + border.y, size.y * (1 - pivot.y) + border.y, safe.y, safe.height)};
}

void Menu::SetCentre3D(const engine::Vector3& position)
{
    if (!IsEngineUI()) return SetCentre(engine::Vector2(position));

    // MoveCanvas doesn't add positionOffset, so it is added here. Canvases in other modes don't
    // move.
    if (runtimeCanvas && rectTransform && runtimeCanvas->mode == engine::CanvasMode::World)
        MoveCanvas(position + engine::Vector3(positionOffset.x, positionOffset.y, 0));
}

void Menu::MoveCanvas(const engine::Vector3& position)
{
    engine::Transform& transform = rectTransform->GetTransform();
    // When it comes, it is there at once.
    const bool isSmooth = canDoSmoothing && isEnabled && !isFading;
    // Covers a part of the remaining way per call: a fifth at 60 frames a second, all of it from a
    // twelfth of a second on. A smooth move therefore needs repeated calls to arrive.
    const float part = isSmooth ? engine::Clamp01(12 * engine::clock.GetRealFrameTime()) : 1;
    transform.SetPosition(engine::Lerp(transform.GetPosition(), position, part));
    hasMoved = true;
}

// The rectangle limits the offset from the menu's resting place, less the menu's own size: from 0
// to 500 with a width of 200 allows 0 to 300.
void Menu::SetDragOffset(engine::Vector2 position, const engine::Rect& dragRect)
{
    const auto keepWithin = [](float value, float from, float to) { return value < from ? from : std::min(value, to); };
    dragOffset = {keepWithin(position.x, dragRect.x, dragRect.XMax() - rect.width),
                  keepWithin(position.y, dragRect.y, dragRect.YMax() - rect.height)};
}

// --- Where things are ---

engine::Rect Menu::GetRectAbsolute(const engine::Rect& relativeRect) const
{
    const engine::Vector2 corner = relativeRect.Position() + dragOffset + rect.Position();
    return {corner.x, corner.y, relativeRect.width, relativeRect.height};
}

// From the upper left. Without a canvas or a transform for the slot the result is zero, which
// looks like the screen's corner.
engine::Vector2 Menu::GetSlotCentre(const MenuElement& element, int slot) const
{
    if (!IsEngineUI()) return element.GetSlotRectAbsolute(*this, slot).Center();

    const engine::RectTransform* slotTransform = element.GetRectTransform(slot);
    if (!slotTransform || !runtimeCanvas) return {};

    engine::Vector3 place = slotTransform->GetTransform().GetPosition();
    // Without a camera the canvas's places are taken as screen pixels already.
    if (const engine::Camera* camera = runtimeCanvas->GetCamera()) place = camera->WorldToScreen(place);
    return {place.x, ScreenSize().y - place.y};
}

// The point counts y downwards, and is turned over for the canvas. A canvas group that isn't
// interactable contains no point.
bool Menu::IsPointInside(engine::Vector2 point) const
{
    if (!IsEngineUI())
    {
        const engine::Rect shown = {rect.x + dragOffset.x, rect.y + dragOffset.y, rect.width, rect.height};
        return shown.Contains(point);
    }
    if (!runtimeCanvas || !rectTransform || (canvasGroup && !canvasGroup->isInteractable)) return false;

    // While it is off, nobody else keeps its place up to date.
    if (!runtimeCanvas->Owner().IsActive()) runtimeCanvas->Arrange();
    return rectTransform->ContainsScreenPoint({point.x, ScreenSize().y - point.y}, runtimeCanvas->GetCamera());
}

bool Menu::IsPointerOverSlot(const MenuElement& element, int slot, engine::Vector2 point) const
{
    if (!IsEngineUI()) return element.GetSlotRectAbsolute(*this, slot).Contains(point);

    const engine::RectTransform* slotTransform = element.GetRectTransform(slot);
    return slotTransform && runtimeCanvas &&
           slotTransform->ContainsScreenPoint({point.x, ScreenSize().y - point.y}, runtimeCanvas->GetCamera());
}

// --- The GUI pass ---

void Menu::StartDisplay()
{
    // Moves the GUI's origin to the menu's corner, so that what follows can draw in menu
    // coordinates. The pan shifts the drawing, but not the area that IsPointInside tests.
    const engine::Vector2 corner = rect.Position() + dragOffset + panOffset;
    engine::gui.transform = engine::Matrix4::TRS({corner.x, corner.y, 0}, {}, engine::Vector3::One);

    // Zoom scales the drawn size rather than the matrix, which keeps a scale of one.
    const float zoom = transitionType == MenuTransition::Zoom ? zoomAmount : 1;
    if (backgroundTexture) engine::gui.DrawTexture({0, 0, rect.width * zoom, rect.height * zoom}, backgroundTexture);
}

void Menu::EndDisplay()
{
    // Undoes StartDisplay; otherwise later GUI drawing would stay shifted by this menu's corner.
    engine::gui.transform = {};
}

} // namespace Vel
