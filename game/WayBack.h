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
class Menu;
} // namespace Vel

/// Leads out of a puzzle, by the script of the `ActionListStarter` beside it. What moves in the puzzle comes to rest
/// first, so that the move which solves it counts. The pause menu, where one can save or leave, waits for that too.
class WayBack : public engine::Component
{
    REFLECT(WayBack, engine::Component, puzzle, nextStage, timeForStars)
    REFLECT_OPERATIONS(GoBack)
    NEEDS(button, starter)

public:
    std::string puzzle;     ///< the name of its object; there may be none
    std::string nextStage;  ///< the name of a button that shows when a stage is solved; it is pressed for the player
    float timeForStars = 1; ///< seconds, when the puzzle is solved on the way out

    /// As a tap on the button does.
    void GoBack();

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> button;
    engine::Ref<Vel::ActionListStarter> starter;

    bool isOpeningMenu = false;

    engine::Routine Leave();
    void OnMenuTurnOn(Vel::Menu* menu, bool isInstant);
    engine::Routine Open(engine::Ref<Vel::Menu> menu);

    engine::Routine FinishMove();
    void GoToNextStage() const;
    bool IsPuzzleAtRest() const;
    static bool IsPuzzleSolved();
};
