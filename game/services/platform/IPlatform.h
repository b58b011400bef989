#pragma once
#include "game/services/platform/PlatformType.h"
#include <string>

namespace Systems::Platforms
{

/// What the game asks of the store that it came from, and of the device.
class IPlatform
{
public:
    virtual ~IPlatform() = default;

    virtual void Authenticate() {}
    virtual bool IsAuthenticated() const { return false; }
    /// 100 completes the achievement.
    virtual void ReportAchievement(const std::string& /*achievementId*/, double /*progressValue*/) {}
    virtual void LoadAchievements() {}
    virtual void LoadAchievementDescriptions() {}
    virtual void ResetAchievements() {}
    virtual PlatformType GetPlatformType() const = 0;
    virtual void Save() {}
    virtual void Load() {}
    virtual void Quit() {}
};

} // namespace Systems::Platforms
