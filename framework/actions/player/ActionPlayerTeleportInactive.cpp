/*
 * Moves a player who isn't the active one to the current scene or to another one. Run starts the
 * move once through Move, which hands the work to SaveSystem along with a callback. The callback
 * sets moveComplete, and until then Run keeps the step waiting. Scenes can be given by name or by
 * number, and Move converts them to the form that the saves use.
 */
#include "actions/player/ActionPlayerTeleportInactive.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "navigation/PlayerStart.h"
#include "persistence/SaveSystem.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionPlayerTeleportInactive)

namespace Vel
{

std::shared_ptr<ActionPlayerTeleportInactive>
ActionPlayerTeleportInactive::CreateNew(int playerID, PlayerStart* newPlayerStart, _Camera* newCamera)
{
    return CreateNew(playerID, TeleportPlayerStartMethod::EnteredHere, newPlayerStart, newCamera);
}

std::shared_ptr<ActionPlayerTeleportInactive> ActionPlayerTeleportInactive::CreateNew(int playerID,
                                                                                      TeleportPlayerStartMethod method,
                                                                                      PlayerStart* newPlayerStart,
                                                                                      _Camera* /*newCamera*/)
{
    // moveToCurrentScene keeps its default of true, so a step made here brings the player to the
    // current scene unless the caller changes that.
    const auto step = Action::CreateNew<ActionPlayerTeleportInactive>();
    step->playerID = playerID;
    step->teleportPlayerStartMethod = method;
    step->newTransform = newPlayerStart;
    return step;
}

void ActionPlayerTeleportInactive::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(playerID, playerIDParameterID);
    bind(runtimePlayerStart, newTransform, newTransformConstantID, newTransformParameterID);
}

float ActionPlayerTeleportInactive::Run()
{
    if (!isRunning)
    {
        // Cleared before Move, so that a callback that comes during the call isn't lost and the
        // step can end at once.
        moveComplete = false;
        Move();
    }
    isRunning = !moveComplete;
    return isRunning ? defaultPauseTime : 0;
}

void ActionPlayerTeleportInactive::Move()
{
    SaveSystem& saves = *KickStarter::saveSystem();
    const auto onComplete = [self = engine::Ref<ActionPlayerTeleportInactive>(this)]
    {
        // The step may be gone when the move ends, hence the check.
        if (self) self->moveComplete = true;
    };
    if (moveToCurrentScene)
    {
        saves.MoveInactivePlayerToCurrentScene(playerID, teleportPlayerStartMethod, runtimePlayerStart, onComplete);
        return;
    }
    const SceneChanger& scenes = *KickStarter::sceneChanger();
    const bool hasName = chooseSceneBy == ChooseSceneBy::Name;
    // With number 2 chosen and saves by name, IndexToName(2) is passed on; with a name chosen and
    // saves by number, NameToIndex supplies the index. The player start goes along as its constant
    // ID, not as the object resolved in AssignValues.
    if (KickStarter::settingsManager()->referenceScenesInSave == ChooseSceneBy::Name)
        saves.MoveInactivePlayer(playerID, hasName ? newSceneName : scenes.IndexToName(newSceneIndex),
                                 teleportPlayerStartMethod, newTransformConstantID, onComplete);
    else
        saves.MoveInactivePlayer(playerID, hasName ? scenes.NameToIndex(newSceneName) : newSceneIndex,
                                 teleportPlayerStartMethod, newTransformConstantID, onComplete);
}

} // namespace Vel
