/*
 * Declares a step that gives a FollowTintMap component another TintMap or changes its intensity,
 * as tintMapMethod tells. The reflected public fields hold the settings, while the two private
 * references are the step's own working copies and stay out of the field table. AssignValues takes
 * the parameters before Run or Skip act on the component.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

class FollowTintMap;
class TintMap;

enum class TintMapMethod
{
    ChangeTintMap,
    ChangeIntensity
};
// Lists the enumerators a second time, so a new one has to be added here too.
ENUM_NAMES(TintMapMethod, ChangeTintMap, ChangeIntensity)

class ActionTintMap : public Action
{
    REFLECT(ActionTintMap, Action, followTintMap, followTintMapConstantID, followTintMapParameterID, isPlayer, playerID,
            playerParameterID, tintMapMethod, followDefault, newTintMap, newTintMapConstantID, newTintMapParameterID,
            newIntensity, isInstant, timeToChange)
    STEP(Object, "Change Tint map",
         "Changes which Tint map a Follow Tint Map component uses, and the intensity of the effect.")

public:
    engine::Ref<FollowTintMap> followTintMap;
    int followTintMapConstantID = 0;
    int followTintMapParameterID = -1;
    bool isPlayer = false; ///< the one on the player's sprite, rather than the one above
    int playerID = -1;
    int playerParameterID = -1;
    TintMapMethod tintMapMethod = TintMapMethod::ChangeTintMap;

    bool followDefault = false; ///< the scene's map
    engine::Ref<TintMap> newTintMap;
    int newTintMapConstantID = 0;
    int newTintMapParameterID = -1;

    float newIntensity = 1; ///< from 0 to 1
    bool isInstant = true;
    float timeToChange = 0; ///< seconds, unless it is instant

    static std::shared_ptr<ActionTintMap> CreateNew_ChangeTintMap(FollowTintMap* followTintMap, TintMap* newTintMap);
    // Without the last two arguments, the change has a transition time of 0 and isn't waited for.
    static std::shared_ptr<ActionTintMap> CreateNew_ChangeIntensity(FollowTintMap* followTintMap, float newIntensity,
                                                                    float transitionTime = 0,
                                                                    bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    // This is the same GetWait value by design of the call, so a change to GetWait also changes
    // the time reported for a skipped step.
    float SkippedTime() const override { return GetWait(); }

private:
    engine::Ref<FollowTintMap> runtimeFollowTintMap;
    engine::Ref<TintMap> runtimeNewTintMap;

    float GetWait() const;
    void ChangeMap() const;
};

} // namespace Vel
