/*
 * Locks the active player to a path or releases it, with Direct or First Person movement.
 * AssignValues resolves the path and the start node, and Run hands them to the player.
 */
#include "actions/player/ActionPlayerLockPath.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "navigation/Paths.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionPlayerLockPath)

namespace Vel
{

std::shared_ptr<ActionPlayerLockPath> ActionPlayerLockPath::CreateNew(Paths* limitToPath)
{
    const auto step = Action::CreateNew<ActionPlayerLockPath>();
    // Run reads runtimeMovePath, so a step made here still needs AssignValues before it runs.
    step->movePath = limitToPath;
    return step;
}

void ActionPlayerLockPath::AssignValues(const ActionParameters& parameters)
{
    // Releasing needs neither path nor node, so nothing is resolved.
    if (unlock) return;

    const FieldBinder bind(parameters);
    bind(runtimeMovePath, movePath, movePathConstantID, movePathParameterID);
    bind(snapNodeIndex, snapNodeIndexParameterID);
}

float ActionPlayerLockPath::Run()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const MovementMethod method = settings->movementMethod;
    Player* player = KickStarter::player();
    // Checked before unlock is looked at, so with another movement method a release is turned down
    // too.
    if (method != MovementMethod::Direct && method != MovementMethod::FirstPerson)
        LogWarning("The Player can only be locked to a Path when using Direct or First Person movement.");
    else if (!player) LogWarning("No Player found!");
    else if (unlock)
    {
        // A path that the player follows without being locked to it goes on.
        if (player->IsLockedToPath()) player->EndPath();
    }
    else if (runtimeMovePath)
    {
        player->SetLockedPath(runtimeMovePath, lockedPathCanReverse, pathSnapping, snapNodeIndex);
        player->SetMoveDirectionAsForward();
    }
    return 0;
}

} // namespace Vel
