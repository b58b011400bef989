#pragma once
#include "game/services/GenericSingleton.h"

class BackgroundActionListStarter;

/// Names the list that would save the game when the player leaves it. Nothing runs it: the framework saves by itself.
class TouchOnCloseSaveController : public ::Base::GenericSingleton<TouchOnCloseSaveController>
{
    REFLECT(TouchOnCloseSaveController, engine::Component, actionListStarter)
    REFLECT_OPERATIONS(SaveGame)

public:
    engine::Ref<BackgroundActionListStarter> actionListStarter;

    void SaveGame() {}
};
