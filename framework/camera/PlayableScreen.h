#pragma once
#include "engine/math/Rect.h"
#include "menus/MenuOrientation.h"
#include <array>

namespace Vel
{

class Menu;

/// The part of the screen that the game uses: what the device leaves free, without the borders that give the picture
/// its shape. Places are in pixels.
class PlayableScreen
{
public:
    /// After the screen or the wanted shape has changed. Returns whether the picture has a shape of its own.
    bool Update();

    bool HasBorders() const { return borderWidth > 0; }
    /// From the upper left.
    const std::array<engine::Rect, 2>& Borders() const { return borders; }

    engine::Rect GetArea(bool relativeToScreenSize, bool invertY) const;
    /// What the borders take from the safe area.
    engine::Vector2 GetMargin() const;

    engine::Vector2 LimitPoint(engine::Vector2 point) const;
    engine::Rect LimitMenu(engine::Rect rect) const;
    /// As a part of the safe area.
    static engine::Vector2 ToMenuSpace(engine::Vector2 point);
    /// From the place in the picture to that on the whole safe area.
    engine::Vector2 ToCanvas(engine::Vector2 screenPosition) const;

private:
    float borderWidth = 0; ///< of each, as a part of the safe area
    MenuOrientation borderOrientation = MenuOrientation::Horizontal;
    std::array<engine::Rect, 2> borders;
    engine::Rect area; ///< from the lower left

    bool MeasureBorders();
    static engine::Vector2 LimitToMenu(engine::Vector2 point, const Menu& menu);
};

} // namespace Vel
