/*
 * Follows one press from its start until End decides whether it was a click.
 */
#include "interaction/input/Press.h"
#include "kernel/VelScreen.h"

namespace Vel
{

Press::Press(MouseState kind, engine::Vector2 place, Target target)
    : kind(kind), place(place), target(target), isGoingOn(true)
{
}

bool Press::IsNear(engine::Vector2 otherPlace) const
{
    // A twentieth of the screen's longer side, so 96 pixels when that is 1920.
    const float fingertip = static_cast<float>(VelScreen::LongestDimension()) / 20;
    return Distance(place, otherPlace) <= fingertip;
}

void Press::End(bool isClick)
{
    // The other kinds act when they begin.
    hasClicked = isGoingOn && isClick && kind == MouseState::SingleClick;
    isGoingOn = false;
}

} // namespace Vel
