/*
 * Passes sign-in and achievements on to the current GamesService, without translating the names.
 * The answer goes to AchievementSystem's static method, so no instance has to exist by then.
 */
#include "game/services/platform/IOSPlatform.h"
#include "game/services/platform/AchievementSystem.h"
#include "game/services/platform/GamesService.h"

namespace Systems::Platforms
{

void IOSPlatform::Authenticate()
{
    GamesService::current->SignIn();
}

bool IOSPlatform::IsAuthenticated() const
{
    return GamesService::current->IsSignedIn();
}

void IOSPlatform::ReportAchievement(const std::string& achievementId, double progressValue)
{
    // The callback holds its own copy of the name, since the reference may be gone when the answer
    // comes.
    GamesService::current->ReportProgress(
        achievementId, progressValue,
        [achievementId](bool isAccepted)
        { Services::AchievementSystem::StoreAchievementInternal(achievementId, isAccepted); });
}

} // namespace Systems::Platforms
