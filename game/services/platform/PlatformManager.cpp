/*
 * Creates the platform, signs the player in and reports achievements as complete. What is earned
 * before sign-in waits in GamesService, and OnFrame sends it once the player is authenticated.
 */
#include "game/services/platform/PlatformManager.h"
#include "engine/reflect/Register.h"
#include "game/services/platform/AndroidPlatform.h"
#include "game/services/platform/GamesService.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Systems::Platforms::PlatformManager)

namespace Systems::Platforms
{

void PlatformManager::OnStarted()
{
    _platform = std::make_unique<AndroidPlatform>();
    _platform->Authenticate();
}

void PlatformManager::OnFrame()
{
    auto& waiting = GamesService::current->waitingAchievements;
    if (waiting.empty() || !IsAuthenticated()) return;

    // The list is emptied before the loop, because ReportAchievement puts a name back if the
    // sign-in is lost meanwhile. Adding to the list being walked could invalidate the iteration.
    for (const std::string& achievementId : std::exchange(waiting, {}))
        ReportAchievement(achievementId);
}

void PlatformManager::OnDestroyed()
{
    if (_platform) _platform->Quit();
}

void PlatformManager::Save()
{
    if (_platform) _platform->Save();
}

void PlatformManager::Load()
{
    if (_platform) _platform->Load();
}

void PlatformManager::ReportAchievement(const std::string& achievementId)
{
    // IsAuthenticated is true only when there is a platform, so the pointer needs no test of its
    // own.
    if (IsAuthenticated()) return _platform->ReportAchievement(achievementId, 100);

    auto& waiting = GamesService::current->waitingAchievements;
    if (std::ranges::count(waiting, achievementId) == 0) waiting.push_back(achievementId);
}

} // namespace Systems::Platforms
