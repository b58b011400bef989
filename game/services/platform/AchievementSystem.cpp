/*
 * Hands achievements to PlatformManager, which reports or queues them, and keeps the store's
 * answer in a global variable. The two methods don't call each other: the answer comes back later,
 * through the platform's callback.
 */
#include "game/services/platform/AchievementSystem.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "game/services/platform/PlatformManager.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Systems::Services::AchievementSystem)

namespace Systems::Services
{

void AchievementSystem::SetAchievement(const std::string& achievementName)
{
    Platforms::PlatformManager::Instance().ReportAchievement(achievementName);
}

void AchievementSystem::StoreAchievementInternal(const std::string& achievementName, bool isAchievementReady)
{
    if (Vel::GVar* variable = Vel::GlobalVariables::GetVariable(achievementName))
    {
        // A refusal is written too, as false, and replaces an earlier true.
        variable->SetBooleanValue(isAchievementReady);
        return;
    }
    engine::LogError("Save error: variable for achievement '" + achievementName + "' doesn't exists!");
}

} // namespace Systems::Services
