#include "game/services/platform/PlatformManager.h"
#include "engine/reflect/Register.h"
#include "game/services/platform/AndroidPlatform.h"

REGISTER_TYPE(Systems::Platforms::PlatformManager)

namespace Systems::Platforms
{

void PlatformManager::OnStarted()
{
    _platform = std::make_unique<AndroidPlatform>();
    _platform->Authenticate();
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
    if (_platform) _platform->ReportAchievement(achievementId, 100);
}

} // namespace Systems::Platforms
