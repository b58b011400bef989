#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace engine
{
class Button;
}

namespace Vel
{
class ActionListStarter;
}

/// Leads out of a puzzle, by the script of the `ActionListStarter` beside it. What moves in the puzzle comes to rest
/// first, so that the move which solves it counts.
class WayBack : public engine::Component
{
    REFLECT(WayBack, engine::Component, puzzle, timeForStars)
    NEEDS(button, starter)

public:
    std::string puzzle;     ///< the name of its object; there may be none
    float timeForStars = 1; ///< seconds, when the puzzle is solved on the way out

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> button;
    engine::Ref<Vel::ActionListStarter> starter;

    void OnClicked();
    engine::Routine Leave();
    bool IsPuzzleAtRest() const;
    static bool IsPuzzleSolved();
};
