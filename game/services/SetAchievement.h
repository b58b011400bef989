#pragma once
#include "scripting/Action.h"

class SetAchievement : public Vel::Action
{
    REFLECT(SetAchievement, Vel::Action, AchievementName)
    STEP(Custom, "Set Achievement", "Set achievement by name")

public:
    std::string AchievementName; ///< also that of the global variable that tells whether the player has it

    float Run() override;
};
