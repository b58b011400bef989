/*
 * Changes the skin of one figure, either one bound directly or the player's. AssignValues picks
 * the figure and Run dresses it.
 */
#include "game/services/SetSkeletonSkin.h"
#include "characters/Player.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/skeletons/Skeleton.h"
#include "game/services/PlayerCustomData.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(SetSkeletonSkin)

void SetSkeletonSkin::AssignValues(const Vel::ActionParameters& parameters)
{
    const Vel::FieldBinder bind(parameters);
    if (!isPlayer)
        return bind(runtimeSkeletonWithSkin, skeletonWithSkin, skeletonWithSkinID, skeletonWithSkinParameterID);

    // A missing player or missing PlayerCustomData leaves null here, which also drops the figure
    // of an earlier run, so that Run only warns.
    const Vel::Player* player = AssignPlayer(playerID, parameters, playerParameterID);
    const auto* data = player ? player->GetComponent<PlayerCustomData>() : nullptr;
    runtimeSkeletonWithSkin = data ? data->playerSkeletonStateMachine : nullptr;
}

float SetSkeletonSkin::Run()
{
    // The slots are reset only after SetSkin has returned true; a refused skin gets the same
    // warning as a missing figure.
    if (runtimeSkeletonWithSkin && runtimeSkeletonWithSkin->SetSkin(skin)) runtimeSkeletonWithSkin->ResetSlots();
    else engine::LogWarning("There is no figure with a skin " + std::to_string(skin) + " to set.");
    return 0;
}
