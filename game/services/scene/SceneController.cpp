/*
 * Passes the number of the next scene straight to the engine's loader.
 */
#include "game/services/scene/SceneController.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(SceneController)

void SceneController::SwitchScene(int nextScene)
{
    engine::scenes.Load(nextScene);
}
