#pragma once
#include "engine/math/Vector2.h"
#include "interaction/input/MouseState.h"

namespace Vel
{

/// What the player does with one finger or button, from the moment it goes down until it is up again. It has one
/// effect: whoever acts on it takes it, and then its end means nothing to anybody else.
class Press
{
public:
    /// What it lies on when it begins.
    enum class Target
    {
        Scene,
        Menu,
        Control ///< a part of a menu that does something
    };

    /// Nothing is pressed.
    Press() = default;
    /// A single, double or right click. The place is in pixels from the upper left.
    Press(MouseState kind, engine::Vector2 place, Target target);

    /// Whether another press there can make a double click with this one.
    bool IsNear(engine::Vector2 otherPlace) const;
    bool IsOnControl() const { return target == Target::Control; }

    void Take() { isTaken = true; }
    /// It goes on, and its end can still be a click on the scene.
    bool IsUndecided() const { return isGoingOn && !isTaken && target == Target::Scene; }

    /// Once a frame: an end counts only in the frame in which it happens.
    void StartFrame() { hasClicked = false; }
    /// What has dragged something, or what the system has taken away, is no click.
    void End(bool isClick);
    /// It has just ended as a click that nobody has taken.
    bool HasClicked() const { return hasClicked && !isTaken; }
    bool HasClickedScene() const { return HasClicked() && target == Target::Scene; }

private:
    MouseState kind = MouseState::Normal;
    engine::Vector2 place;
    Target target = Target::Scene;
    bool isGoingOn = false;
    bool isTaken = false;
    bool hasClicked = false;
};

} // namespace Vel
