/*
 * Switches the tint map that a FollowTintMap uses, or changes its intensity over time.
 * AssignValues resolves the component and the new map, and Run or Skip applies the chosen method.
 * Run may return a wait, whereas Skip applies an intensity with a time of 0.
 */
#include "actions/object/ActionTintMap.h"
#include "characters/FollowTintMap.h"
#include "characters/Player.h"
#include "characters/TintMap.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionTintMap)

namespace Vel
{

std::shared_ptr<ActionTintMap> ActionTintMap::CreateNew_ChangeTintMap(FollowTintMap* followTintMap, TintMap* newTintMap)
{
    const auto step = Action::CreateNew<ActionTintMap>();
    step->followTintMap = followTintMap;
    step->newTintMap = newTintMap;
    return step;
}

std::shared_ptr<ActionTintMap> ActionTintMap::CreateNew_ChangeIntensity(FollowTintMap* followTintMap,
                                                                        float newIntensity, float transitionTime,
                                                                        bool waitUntilFinish)
{
    // The map is null because an intensity change doesn't read it; the method is then switched
    // over.
    const auto step = CreateNew_ChangeTintMap(followTintMap, nullptr);
    step->tintMapMethod = TintMapMethod::ChangeIntensity;
    step->newIntensity = newIntensity;
    step->timeToChange = transitionTime;
    // A time of 2 gives a gradual change, while 0 or less marks the change as instant.
    step->isInstant = transitionTime <= 0;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionTintMap::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeFollowTintMap, followTintMap, followTintMapConstantID, followTintMapParameterID);
    bind(runtimeNewTintMap, newTintMap, newTintMapConstantID, newTintMapParameterID);
    timeToChange = std::max(timeToChange, 0.0f);
    if (!isPlayer) return;

    const Player* player = AssignPlayer(playerID, parameters, playerParameterID);
    // For a player step this replaces the component bound above. It is looked for on the sprite
    // child, not on the player's own object, and stays null when any link is absent.
    runtimeFollowTintMap = player && player->spriteChild ? player->spriteChild->GetComponent<FollowTintMap>() : nullptr;
    if (!runtimeFollowTintMap)
    {
        LogWarning("Could not find a FollowTintMap component on the Player - be sure to place one on the sprite "
                   "child.");
    }
}

float ActionTintMap::GetWait() const
{
    // Only a gradual intensity change is worth waiting for. With willWait set and a time of 2 the
    // wait is 2, but it is 0 when isInstant is set or the map is changed.
    return willWait && !isInstant && tintMapMethod == TintMapMethod::ChangeIntensity ? timeToChange : 0;
}

float ActionTintMap::Run()
{
    // The first call flips the flag on and does the work; the call after it flips it off and
    // returns 0, so the change isn't started twice.
    isRunning = !isRunning;
    if (!isRunning || !runtimeFollowTintMap) return 0;

    if (tintMapMethod == TintMapMethod::ChangeTintMap) ChangeMap();
    else runtimeFollowTintMap->SetIntensity(newIntensity, isInstant ? 0 : timeToChange);
    return GetWait();
}

void ActionTintMap::Skip()
{
    if (!runtimeFollowTintMap) return;

    if (tintMapMethod == TintMapMethod::ChangeTintMap) ChangeMap();
    else runtimeFollowTintMap->SetIntensity(newIntensity, 0);
}

void ActionTintMap::ChangeMap() const
{
    // Going back to the default needs no new map. Otherwise a missing one leaves the component as
    // it was.
    if (!followDefault && !runtimeNewTintMap)
    {
        LogWarning("Could not change " + runtimeFollowTintMap->GetName() + " - no alternative provided!");
        return;
    }
    runtimeFollowTintMap->useDefaultTintMap = followDefault;
    if (!followDefault) runtimeFollowTintMap->tintMap = runtimeNewTintMap;
    // Called last, once the component's fields hold the new choice.
    runtimeFollowTintMap->ResetTintMap();
}

} // namespace Vel
