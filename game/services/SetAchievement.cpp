/*
 * Logs the achievement's name and hands it to the shared AchievementSystem, then returns 0 without
 * waiting for an outcome.
 */
#include "game/services/SetAchievement.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "game/services/platform/AchievementSystem.h"

REGISTER_TYPE(SetAchievement)

float SetAchievement::Run()
{
    engine::LogInfo("Achievement getted: " + AchievementName);
    Systems::Services::AchievementSystem::Instance().SetAchievement(AchievementName);
    return 0;
}
