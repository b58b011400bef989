/*
 * Holds back the way out of a puzzle, by the button or by a menu that pauses play, until nothing
 * in the puzzle moves. Both routines wait in FinishMove, and neither starts while this component
 * has a routine running.
 */
#include "game/WayBack.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Routines.h"
#include "engine/scene/Scenes.h"
#include "engine/tweens/Tweens.h"
#include "events/EventManager.h"
#include "kernel/GameState.h"
#include "kernel/SceneChanger.h"
#include "menus/Menu.h"
#include "scripting/ActionListStarter.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(WayBack)

void WayBack::OnEnabled()
{
    Listen(button->clicked, &WayBack::GoBack);
    Listen(Vel::EventManager::OnMenuTurnOn, &WayBack::OnMenuTurnOn);
}

void WayBack::GoBack()
{
    if (!engine::Routines::HasAny(*this)) StartRoutine(Leave());
}

engine::Routine WayBack::Leave()
{
    co_await FinishMove();
    starter->RunActionList();
}

void WayBack::OnMenuTurnOn(Vel::Menu* menu, bool)
{
    const bool endsPlay = menu->pauseWhenEnabled && menu->GetGameStateWhenTurnedOn() == Vel::GameState::Normal;
    if (!endsPlay || isOpeningMenu) return;

    // The menu is turned off at once, and Open turns it on after the wait; a second request
    // meanwhile only closes it.
    menu->ForceOff(true);
    if (!engine::Routines::HasAny(*this)) StartRoutine(Open(menu));
}

engine::Routine WayBack::Open(engine::Ref<Vel::Menu> menu)
{
    co_await FinishMove();
    // OnMenuTurnOn would force the menu off again if the flag were not set around this call.
    isOpeningMenu = true;
    if (menu) menu->TurnOn();
    isOpeningMenu = false;
}

engine::Routine WayBack::FinishMove()
{
    // Taken before the wait, so that a puzzle solved earlier brings no pause for the stars.
    const bool wasSolved = IsPuzzleSolved();
    button->isInteractable = IsPuzzleAtRest();
    // Pressing the next stage's button can start new moves, so the loop goes round until the
    // puzzle is still at rest after the 0.1 seconds.
    do
    {
        co_await engine::Until([this] { return IsPuzzleAtRest(); });
        GoToNextStage();
        // One thing follows another, and the puzzle's script hears of it a little later.
        co_await engine::Seconds(0.1);
    } while (!IsPuzzleAtRest());
    if (!wasSolved && IsPuzzleSolved()) co_await engine::Seconds(timeForStars);
    button->isInteractable = true;
}

void WayBack::GoToNextStage() const
{
    const engine::SceneObject* next = engine::scenes.FindObject(nextStage);
    auto* nextButton = next ? next->GetComponent<engine::Button>() : nullptr;
    if (nextButton && nextButton->isInteractable) nextButton->Click();
}

bool WayBack::IsPuzzleAtRest() const
{
    const engine::SceneObject* object = engine::scenes.FindObject(puzzle);
    // A puzzle that cannot be found counts as at rest, so it holds nothing up.
    if (!object) return true;

    return !engine::tweens.IsAnyAwaitedIn(*object) &&
           std::ranges::none_of(object->GetComponentsInChildren<engine::Component>(),
                                [](const engine::Component* part) { return engine::Routines::HasAny(*part); });
}

bool WayBack::IsPuzzleSolved()
{
    const Vel::GVar* isSolved = Vel::GlobalVariables::GetVariable(Vel::SceneChanger::CurrentSceneName());
    return isSolved && isSolved->BooleanValue();
}
