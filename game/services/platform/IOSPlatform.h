#pragma once
#include "game/services/platform/IPlatform.h"

namespace Systems::Platforms
{

/// Achievements have the same names in this store as in the game.
class IOSPlatform : public IPlatform
{
public:
    void Authenticate() override;
    bool IsAuthenticated() const override;
    void ReportAchievement(const std::string& achievementId, double progressValue) override;
    PlatformType GetPlatformType() const override { return PlatformType::IOS; }
};

} // namespace Systems::Platforms
