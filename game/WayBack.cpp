#include "game/WayBack.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Routines.h"
#include "engine/scene/Scenes.h"
#include "engine/tweens/Tweens.h"
#include "kernel/SceneChanger.h"
#include "scripting/ActionListStarter.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(WayBack)

void WayBack::OnEnabled()
{
    Listen(button->clicked, &WayBack::OnClicked);
}

void WayBack::OnClicked()
{
    if (!engine::Routines::HasAny(*this)) StartRoutine(Leave());
}

engine::Routine WayBack::Leave()
{
    if (!IsPuzzleAtRest())
    {
        button->isInteractable = false;
        const bool wasSolved = IsPuzzleSolved();
        co_await engine::Until([this] { return IsPuzzleAtRest(); });
        // The puzzle's script hears of it a little later.
        co_await engine::Seconds(0.1);
        if (!wasSolved && IsPuzzleSolved()) co_await engine::Seconds(timeForStars);
        button->isInteractable = true;
    }
    starter->RunActionList();
}

bool WayBack::IsPuzzleAtRest() const
{
    const engine::SceneObject* object = engine::scenes.FindObject(puzzle);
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
