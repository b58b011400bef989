/*
 * Works out which part of the screen the picture may fill when an aspect ratio is enforced, and
 * keeps the cursor and menus inside it. Update measures the borders within the device's safe area
 * and stores the area left between them. The other methods read that stored state, so Update has
 * to run again after the screen or the settings change. Screen places have y upwards, menu places
 * downwards, and InvertY converts between the two.
 */
#include "camera/PlayableScreen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/math/Numbers.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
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
    // On a screen 1000 high, a rect at y = 100 with a height of 300 moves to y = 600. Doing it
    // twice gives the first rect back.
    return {rect.x, static_cast<float>(VelScreen::height()) - rect.YMax(), rect.width, rect.height};
}

engine::Rect ToPartsOfScreen(const engine::Rect& rect)
{
    const auto width = static_cast<float>(VelScreen::width()), height = static_cast<float>(VelScreen::height());
    return {rect.x / width, rect.y / height, rect.width / width, rect.height / height};
}

} // namespace

bool PlayableScreen::Update()
{
    // Has to come before GetMargin, which uses the width and orientation set here.
    const bool hasShape = MeasureBorders();
    const engine::Vector2 margin = GetMargin();
    const engine::Rect safeArea = VelScreen::safeArea();
    // The margin is taken off at both ends of an axis, hence twice from the size.
    area = {safeArea.x + margin.x, safeArea.y + margin.y, safeArea.width - 2 * margin.x,
            safeArea.height - 2 * margin.y};
    return hasShape;
}

bool PlayableScreen::MeasureBorders()
{
    SettingsManager* settings = KickStarter::settingsManager();
    const AspectRatioEnforcement enforcement = settings->AspectRatioEnforcement();
    const engine::Rect safeArea = VelScreen::safeArea();
    const float ratio = safeArea.width / safeArea.height;

    // Reset first, so that the early return below leaves no margin from an earlier shape.
    borderWidth = 0;
    borderOrientation = MenuOrientation::Horizontal;
    if (enforcement == AspectRatioEnforcement::NoneEnforced ||
        engine::Approximately(ratio, settings->wantedAspectRatio))
        return false;

    const bool isRange = enforcement == AspectRatioEnforcement::Range;
    // For a range, the wanted ratio is the narrow end and the maximum the wide one. Otherwise both
    // are the same.
    const float widest = isRange ? settings->maxAspectRatio : settings->wantedAspectRatio;
    if (ratio > settings->wantedAspectRatio)
    {
        borderOrientation = MenuOrientation::Vertical;
        // The share of the safe area that one border takes. A ratio of 2 with a widest of 1.6
        // gives 0.1 on either side. Within a range the result would be negative, so it is held at
        // 0.
        borderWidth = std::max(1 - widest / ratio, 0.0f) / 2;
    }
    else borderWidth = (1 - ratio / settings->wantedAspectRatio) / 2;

    auto& [first, second] = borders;
    // The borders are kept with y downwards, as the GUI draws them. Both start as the whole safe
    // area and are then cut down to strips at its two ends.
    first = second = InvertY(safeArea);
    if (borderOrientation == MenuOrientation::Vertical)
    {
        first.width = second.width = borderWidth * safeArea.width;
        second.x += safeArea.width - second.width;
    }
    else
    {
        first.height = second.height = borderWidth * safeArea.height;
        second.y += safeArea.height - second.height;
    }
    // True also when a range leaves the borders without a width: it tells that a shape is
    // enforced, not that there is something to draw.
    return true;
}

engine::Rect PlayableScreen::GetArea(bool relativeToScreenSize, bool invertY) const
{
    // Before the first Update the area is empty, and the safe area stands in for it.
    engine::Rect rect = area.width > 0 ? area : VelScreen::safeArea();
    if (invertY) rect = InvertY(rect);
    return relativeToScreenSize ? ToPartsOfScreen(rect) : rect;
}

engine::Vector2 PlayableScreen::GetMargin() const
{
    const engine::Vector2 size = VelScreen::safeArea().Size() * borderWidth;
    // Borders that stand upright take from the width, lying ones from the height; the other axis
    // gets no margin.
    return borderOrientation == MenuOrientation::Vertical ? engine::Vector2(size.x, 0) : engine::Vector2(0, size.y);
}

engine::Vector2 PlayableScreen::ToMenuSpace(engine::Vector2 point)
{
    const engine::Rect safeArea = InvertY(VelScreen::safeArea());
    return {(point.x - safeArea.x) / safeArea.width, (point.y - safeArea.y) / safeArea.height};
}

engine::Vector2 PlayableScreen::ToCanvas(engine::Vector2 screenPosition) const
{
    const engine::Vector2 safeSize = VelScreen::safeArea().Size(), margin = GetMargin();
    // Squeezes the safe area's extent into the part between the borders. With a width of 1000 and
    // a margin of 100 the scale is 0.8, so 0 goes to 100, 500 stays and 1000 goes to 900.
    const engine::Vector2 scale = {1 - 2 * margin.x / safeSize.x, 1 - 2 * margin.y / safeSize.y};
    return screenPosition * scale + margin;
}

// --- Keeping things in the picture ---

engine::Vector2 PlayableScreen::LimitPoint(engine::Vector2 point) const
{
    const CursorManager* cursorManager = KickStarter::cursorManager();
    const PlayerCursor* cursor = KickStarter::playerCursor();
    const Menu* menu = cursor ? cursor->limitCursorToMenu.Get() : nullptr;
    // A menu that holds the cursor brings the screen's limit with it, even if the settings don't
    // ask for that.
    if (!cursorManager->keepCursorWithinScreen && !menu) return point;
    if (menu) point = LimitToMenu(point, *menu);

    const engine::Rect safeArea = VelScreen::safeArea();
    const engine::Vector2 margin = GetMargin();
    const auto keepInside = [](float value, float start, float length, float border)
    {
        const float low = start + std::trunc(border), high = start + length - std::trunc(border);
        // Ends one pixel inside the edge. For a length of 1000 from 0 and a border of 100.5, 50
        // becomes 101 and 950 becomes 899.
        if (value <= low) return low + 1;
        return value >= high ? high - 1 : value;
    };
    return {keepInside(point.x, safeArea.x, safeArea.width, margin.x),
            keepInside(point.y, safeArea.y, safeArea.height, margin.y)};
}

engine::Vector2 PlayableScreen::LimitToMenu(engine::Vector2 point, const Menu& menu)
{
    // The menu's rect has y downwards and the point upwards, so the rect is turned round first.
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
        // On an overlay canvas the corners are already in screen pixels with y upwards, so two
        // opposite ones give the place without InvertY.
        place = {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
    }
    return {std::max(place.x, std::min(point.x, place.XMax())), std::max(place.y, std::min(point.y, place.YMax()))};
}

engine::Rect PlayableScreen::LimitMenu(engine::Rect rect) const
{
    SettingsManager* settings = KickStarter::settingsManager();
    if (settings->AspectRatioEnforcement() == AspectRatioEnforcement::NoneEnforced) return rect;

    const engine::Rect safeArea = VelScreen::safeArea();
    // Moves the rect from the safe area's coordinates to those of the whole screen, against which
    // the borders are measured below.
    rect.x += safeArea.x;
    rect.y += safeArea.y;
    const auto keepOffBorders = [this](float& start, float& length, int screenLength)
    {
        const float border = std::trunc(borderWidth * static_cast<float>(screenLength));
        const float end = static_cast<float>(screenLength) - border;
        // A menu that starts in the near border is moved out and shortened if it wouldn't fit:
        // with a screen of 1000 and a border of 100, a start of 50 and a length of 850 become 100
        // and 800. One that overlaps the far border just moves, so 300 with a length of 700 starts
        // at 200.
        if (start < border)
        {
            start = border;
            length = std::min(length, end - border);
        }
        else if (start + length > end) start = end - length;
    };
    // Just the axis that has borders is limited; the other keeps its place.
    if (borderOrientation == MenuOrientation::Vertical) keepOffBorders(rect.x, rect.width, VelScreen::width());
    else keepOffBorders(rect.y, rect.height, VelScreen::height());
    return rect;
}

} // namespace Vel
